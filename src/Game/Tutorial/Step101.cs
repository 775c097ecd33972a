namespace Eightfold;

/// <summary>The second stage is to be won.</summary>
public sealed class Step101 : TutorialStepNew
{
    private const int SecondStage = 110102;

    public override int Step => TutorialManagerNew.STEP_CAMPAIGN12;

    public override void CompleteStep()
    {
        // The account learns of the victory only after the step does.
        if (DataSceneManager.Instance.FullStageId == SecondStage)
            TutorialManagerNew.Instance.ChangeStep(TutorialManagerNew.STEP_EQUIP, tracking: 10);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        BattleSignals.StageWon.Listen(this, () => TutorialManagerNew.Instance.CompleteStep(Step));
    }
}
