namespace Eightfold;

/// <summary>Handles the back key: ends the tutorial's current line of dialogue, or else closes the current panel.</summary>
public sealed class BackKeyHandler : SceneComponent
{
    [FromTemplate] private PanelManager Panels { get; set; } = null!;

    /// <summary>Runs late in the frame, so that an open drop-down list has handled the key first.</summary>
    protected override void OnLateFrame()
    {
        if (!World.Input["back"].WentDown || TutorialManager.CloseDialogLine() || AdsManager.Instance.IsShowing) return;
        // During the tutorial the menus can't be closed, but battles can be paused.
        if (TutorialManager.CanLeaveScreens || SceneManager.Instance.CurrentScene != SceneName.SceneDemo) Panels.GoBack();
        else Toasts.Show(TextKeys.FINISH_THIS_FIRST.Localize());
    }
}
