namespace Eightfold;

/// <summary>The bar along the top of the hub: the player, the currencies, the way back.</summary>
public sealed class TopBarControl : BaseSceneBehaviour
{
    /// <summary>What is seen on the home screen only.</summary>
    [FromTemplate] private SceneObject[] HomeParts { get; set; } = [];

    /// <summary>What is seen on all other screens.</summary>
    [FromTemplate] private SceneObject[] AwayParts { get; set; } = [];

    /// <summary>Lets it come in, over the panel that was opened last.</summary>
    public void Show()
    {
        Transform.SetAsLastSibling();
        Object.ActiveSelf = true;
    }

    public void Hide() => Object.ActiveSelf = false;

    /// <summary>The home screen shows who plays; the others show the way back.</summary>
    public void TurnOnBarsAtHomeScreen(bool isOn)
    {
        foreach (var part in HomeParts) part.ActiveSelf = isOn;
        foreach (var part in AwayParts) part.ActiveSelf = !isOn;
    }

    public void GoBack() => MainMenuCanvas.Instance?.ControllerPanel.BackGlobalWindow();

    public void OpenSettings() => OpenOver(MainMenuPanelType.SettingOnMain);

    public void OpenMail() => MainMenuCanvas.Instance?.OpenPopupWithTopBar(MainMenuPanelType.MailScreen);

    public void OpenFriends() => MainMenuCanvas.Instance?.OpenPopupWithTopBar(MainMenuPanelType.FriendScreen);

    public void OpenChat() => OpenOver(MainMenuPanelType.ChatScreen);

    private static void OpenOver(MainMenuPanelType panel) => MainMenuCanvas.Instance?.ControllerPanel.OpenPopupAndKeepParent(panel);
}
