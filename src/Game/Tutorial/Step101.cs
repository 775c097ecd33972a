namespace Eightfold;

/// <summary>Tutorial step: win the second stage.</summary>
public sealed class Step101 : TutorialStepNew
{
    private const int SecondStage = 110102;

    public override int Step => TutorialManagerNew.STEP_CAMPAIGN12;

    public override void CompleteStep()
    {
        // Checks the stage itself, as the account's progress is updated only after this call.
        if (BattleParameters.Instance.FullStageId == SecondStage)
            TutorialManagerNew.Instance.ChangeStep(TutorialManagerNew.STEP_EQUIP, tracking: 10);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        BattleSignals.StageWon.Listen(this, () => TutorialManagerNew.Instance.CompleteStep(Step));
    }
}
