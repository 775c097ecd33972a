namespace Eightfold;

/// <summary>Leads over several screens: each has its own way on. What comes over them is read in peace.</summary>
public abstract class StepWithWay : TutorialStepNew
{
    private UiTransform? _shown;

    private static TutorialManager Teacher => TutorialManager.Instance;

    /// <summary>What is to be pressed there; null when the player may look around.</summary>
    protected abstract UiTransform? WayOn(MainMenuUGUIBase? panel);

    protected override void OnEveryFrame()
    {
        if (!IsCanRun || MainMenuCanvas.Instance is not { } canvas) return;
        var next = WayOn(canvas.ControllerPanel.GetCurrentPanel()).OrNull();
        // What has yet to come in can't be pointed at.
        if (next != null && !next!.Object.IsActive) next = null;
        if (next == _shown) return;
        _shown = next;
        if (next != null) Teacher.ShowFocusPoint(next!);
        else Teacher.HideFocusPoint();
    }

    /// <summary>The next step begins without what this one pointed at.</summary>
    protected void Leave()
    {
        _shown = null;
        Teacher.HideFocusPoint();
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        if (Teacher != null) Teacher.HideFocusPoint();
    }
}
