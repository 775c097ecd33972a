namespace Eightfold;

/// <summary>The pause of a battle: back into it, from the beginning, or home.</summary>
public sealed class ModuleUISetting : AnimatorUGUIPanel
{
    [FromTemplate] private SceneObject HomeButton { get; set; } = null!;

    [FromTemplate] private SceneObject RetryButton { get; set; } = null!;

    public void OnClickHome() => ManagerModeBase.Instance?.BackMenu();

    public void OnClickRetry() => ManagerModeBase.Instance?.ReplayGame();

    public void OnClickLayout() => ManagerModeBase.Instance?.MainCanvas.ControllerPanel.OpenPopupAndCloseParent(MainMenuPanelType.ControlConfiguration);

    /// <summary>Beginners fight their first battles to the end.</summary>
    protected override void OnShow()
    {
        HomeButton.ActiveSelf = RetryButton.ActiveSelf = TutorialManager.IsEndTutorialLogic;
        UtilityGame.PauseGame();
    }

    protected override void OnHide() => UtilityGame.UnPauseGame();
}
