namespace Eightfold;

/// <summary>Last tutorial step: return to the campaign and start a stage.</summary>
public sealed class StartNextStageStep : SceneTutorialStep
{
    public override int StepNumber => TutorialManagerNew.NextStageStep;

    public override void CompleteStep() => TutorialManagerNew.Instance.ChangeStep(TutorialManagerNew.CompletedStep, trackingId: 40);
}
