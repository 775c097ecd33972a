namespace Eightfold;

/// <summary>Leads over several screens: each has its own way on, and a word about it. What comes over them is read in peace.</summary>
public abstract class StepWithWay : TutorialStepNew
{
    private static TutorialManager Teacher => TutorialManager.Instance;

    protected override void OnEveryFrame()
    {
        if (!IsCanRun || MainMenuCanvas.Instance is not { } canvas) return;
        var panel = canvas.ControllerPanel.GetCurrentPanel();
        if (panel != null && Loaders.TutorialData.Get()!.FindWay(Step, panel.WindowType) is { } lesson && lesson.FindTarget(panel).OrNull() is { } target)
            Teacher.ShowFocusPoint(target, lesson);
        else Teacher.HideFocusPoint();
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        if (Teacher != null) Teacher.HideFocusPoint();
    }
}
