namespace Eightfold;

/// <summary>Last tutorial step: return to the campaign and start a stage.</summary>
public sealed class Step104 : TutorialStepNew
{
    public override int Step => TutorialManagerNew.STEP_CAMPAIGN_FOCUS_LAST_STEP;

    public override void CompleteStep() => TutorialManagerNew.Instance.ChangeStep(TutorialManagerNew.STEP_COMPLETE, tracking: 40);
}
