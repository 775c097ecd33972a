namespace Eightfold;

/// <summary>
/// Where the player chooses how to sign in. The choice is only written down on this device; whoever shows this screen
/// logs in with it.
/// </summary>
public sealed class ModuleUILogin : BaseSceneBehaviour
{
    /// <summary>The server finds a home for a new account.</summary>
    private const int NoServer = -1;

    private Action? _onSuccess;

    /// <summary>The ways to sign in.</summary>
    [FromTemplate] private SceneObject LoginObject { get; set; } = null!;

    /// <summary>What can be changed before the game begins.</summary>
    [FromTemplate] private SceneObject Choices { get; set; } = null!;

    [FromTemplate] private Button SelectServerButton { get; set; } = null!;

    [FromTemplate] private Text ServerName { get; set; } = null!;

    [FromTemplate] private Text LanguageName { get; set; } = null!;

    [FromTemplate] private SceneObject ButtonLogout { get; set; } = null!;

    /// <summary>Others may have played here last.</summary>
    [FromTemplate] private Text Player { get; set; } = null!;

    [FromTemplate] private SceneObject ButtonPolicy { get; set; } = null!;

    /// <summary>Asks how to sign in.</summary>
    /// <param name="onSuccess">Called once a way is chosen.</param>
    public void Show(Action onSuccess)
    {
        _onSuccess = onSuccess;
        LoginObject.ActiveSelf = true;
        ShowChoices(isKnown: false);
    }

    /// <summary>It is known who plays.</summary>
    public void Hide()
    {
        LoginObject.ActiveSelf = false;
        ShowChoices(isKnown: true);
    }

    /// <summary>There is nothing to choose any more.</summary>
    public void HideAll() => LoginObject.ActiveSelf = Choices.ActiveSelf = false;

    public void GuestOnClick()
    {
        var local = PlayerLocalData.Instance;
        (local.AuthProvider, local.AuthToken) = (AuthProvider.DEVICE_INFO, Edition.CalculateGuestId());
        (local.IsNewAccount, local.Server) = (true, NoServer);
        OnSuccess();
    }

    public void AccountOnClick() => SocialManager.Instance.Login(
        id =>
        {
            var local = PlayerLocalData.Instance;
            (local.AuthProvider, local.AuthToken) = (SocialManager.Provider, id);
            if (local.AuthProvider == AuthProvider.FACEBOOK) AnalyticsEvents.FacebookLogin.Note();
            OnSuccess();
        },
        refused: reason => PopupManager_uGUI.Instance.OpenNotification($"{Keys.ERROR.Localize()}: {reason}"));

    public void SelectServerOnclick()
    {
        if (MainMenuCanvas.Open<ModuleUISelectServer>(MainMenuPanelType.SelectServer) is { } servers)
            servers.WhenConfirmed = ShowServer;
    }

    public void LanguageOnClick() => MainMenuCanvas.Open(MainMenuPanelType.SelectLanguage);

    public void LogoutOnClick()
    {
        DataAccountPlayer.ClearDataLocal();
        SessionSignals.LogOut.Post();
    }

    public void PolicyOnClick() => Pages.Open("policy");

    protected override void OnCreated()
    {
        HideAll();
        ButtonPolicy.ActiveSelf = Pages.Has("policy");
        SessionSignals.GetServerList.Listen(this, ShowServer);
    }

    private void OnSuccess()
    {
        Hide();
        _onSuccess?.Invoke();
    }

    private void ShowChoices(bool isKnown)
    {
        Choices.ActiveSelf = true;
        ButtonLogout.ActiveSelf = isKnown;
        Player.Key = PlayerLocalData.Instance.AuthProvider == AuthProvider.DEVICE_INFO ? "guest" : "game_account";
        LanguageName.Content = LanguageManager.Instance.GetNameLanguage(LanguageManager.Instance.SelectedLanguage);
        ShowServer();
    }

    /// <summary>With a single server there is none to choose, and who signs in comes to his own.</summary>
    private void ShowServer()
    {
        SelectServerButton.Object.ActiveSelf = !LoginObject.ActiveSelf && NetworkController.ConnectionHandler is { ServerDict.Count: > 1 };
        var server = PlayerLocalData.Instance.Server;
        ServerName.Content = server == NoServer ? "choose_server".Localize() : Localize.GetLocalizedString($"cluster_{server}");
    }
}
