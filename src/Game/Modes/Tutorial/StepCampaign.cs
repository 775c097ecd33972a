namespace Eightfold;

/// <summary>Leads into the campaign: from the home screen over the map into the fight.</summary>
public abstract class StepCampaign : TutorialStepNew
{
    private MainMenuPanelType _window;

    private static TutorialManager Teacher => TutorialManager.Instance;

    /// <summary>Each screen has its own way on; what comes over them is read in peace.</summary>
    protected override void OnEveryFrame()
    {
        if (!IsCanRun || MainMenuCanvas.Instance is not { } canvas || canvas.ControllerPanel.CurrentWindow == _window) return;
        _window = canvas.ControllerPanel.CurrentWindow;
        ShowWay(canvas);
    }

    protected override void OnTeardown()
    {
        base.OnTeardown();
        if (Teacher != null) Teacher.HideFocusPoint();
    }

    private static void ShowWay(MainMenuCanvas canvas)
    {
        var next = canvas.ControllerPanel.GetCurrentPanel() switch
        {
            ModuleUIMain home => home.Campaign,
            ModuleUICampaign map => map.NodeHighest?.Rect,
            ModuleItemStageInfo stage => stage.FightRect,
            _ => null,
        };
        if (next != null) Teacher.ShowFocusPoint(next!);
        else Teacher.HideFocusPoint();
    }
}
