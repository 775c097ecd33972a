namespace Eightfold;

/// <summary>One step of the tutorial, as a component of the scene in which it takes place. Does nothing unless it is the current step.</summary>
public abstract class SceneTutorialStep : SceneComponent
{
    /// <summary>Number of the step, as saved in the account.</summary>
    public abstract int StepNumber { get; }

    protected bool IsCurrent => TutorialManagerNew.CurrentStep == StepNumber;

    /// <summary>Called one frame after the activation, if this is the current step.</summary>
    protected virtual void OnStepStarted() { }

    /// <summary>Saves the progress and starts the next step. Called when the player has done what this step requires.</summary>
    public abstract void CompleteStep();

    protected override void OnCreated() => TutorialManagerNew.Instance.AddStep(this);

    protected override void OnActivated()
    {
        if (IsCurrent) After(Wait.NextFrame, OnStepStarted);
    }

    protected override void OnTeardown()
    {
        if (TutorialManagerNew.Instance != null) TutorialManagerNew.Instance.RemoveStep(this);
    }
}
