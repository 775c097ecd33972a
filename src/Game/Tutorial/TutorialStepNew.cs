namespace Eightfold;

/// <summary>One thing that beginners learn. It stands in the scene where that happens, and is silent unless it is its turn.</summary>
public abstract class TutorialStepNew : SceneComponent
{
    /// <summary>The saved step at which it has its turn.</summary>
    public abstract int Step { get; }

    protected bool IsCanRun => TutorialManagerNew.Step == Step;

    /// <summary>Called a frame after it has come on.</summary>
    protected virtual void PlayStepAuto() { }

    /// <summary>The player has done it.</summary>
    public abstract void CompleteStep();

    protected override void OnCreated() => TutorialManagerNew.Instance.AddStep(this);

    protected override void OnActivated()
    {
        if (IsCanRun) After(Wait.NextFrame, PlayStepAuto);
    }

    protected override void OnTeardown()
    {
        if (TutorialManagerNew.Instance != null) TutorialManagerNew.Instance.RemoveStep(this);
    }
}
