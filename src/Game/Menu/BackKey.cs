namespace Eightfold;

/// <summary>What the back key does: as the back button, unless somebody speaks or a beginner is led.</summary>
public sealed class BackKey : SceneComponent
{
    [FromTemplate] private PanelUGUIControl Panels { get; set; } = null!;

    /// <summary>What lies open on a screen, as a list, has closed by then.</summary>
    protected override void OnLateFrame()
    {
        if (!World.Input["back"].WentDown || TutorialManager.EndLine() || AdsManager.Instance.IsShowing) return;
        // A beginner is led through the menus; his battles he can pause like everybody else.
        if (TutorialManager.IsEndTutorialLogic || SceneManager.Instance.CurrentScene != NameScene.SceneDemo) Panels.BackGlobalWindow();
        else AndroidUtils.ShowToast(Keys.CAN_NOT_BACK.Localize());
    }
}
