namespace Eightfold;

/// <summary>Tutorial step: win the second stage.</summary>
public sealed class WinSecondStageStep : SceneTutorialStep
{
    public override int StepNumber => TutorialManagerNew.SecondStageStep;

    public override void CompleteStep()
    {
        // Checks the stage itself, as the account's progress isn't updated yet if the game is being closed.
        if (BattleParameters.Instance.FullStageId == TutorialManagerNew.SecondStageId)
            TutorialManagerNew.Instance.ChangeStep(TutorialManagerNew.EquipStep, trackingId: 10);
    }

    protected override void OnCreated()
    {
        base.OnCreated();
        BattleSignals.StageWon.Listen(this, () => TutorialManagerNew.Instance.CompleteStep(StepNumber));
    }
}
