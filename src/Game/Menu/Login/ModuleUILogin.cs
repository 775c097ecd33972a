namespace Eightfold;

/// <summary>Screen on which the player chooses how to sign in. It only stores the choice on this device; the caller logs in with it.</summary>
public sealed class ModuleUILogin : BaseSceneBehaviour
{
    /// <summary>Server id of a new account, to which the backend assigns a server.</summary>
    private const int NoServer = -1;

    private Action? _onSuccess;

    /// <summary>Buttons for the sign-in methods.</summary>
    [FromTemplate] private SceneObject SignInButtons { get; set; } = null!;

    /// <summary>Options before the game begins, such as server and language.</summary>
    [FromTemplate] private SceneObject StartOptions { get; set; } = null!;

    [FromTemplate] private Button SelectServerButton { get; set; } = null!;

    [FromTemplate] private Text ServerName { get; set; } = null!;

    [FromTemplate] private Text LanguageName { get; set; } = null!;

    [FromTemplate] private SceneObject ButtonLogout { get; set; } = null!;

    /// <summary>Kind of account that is signed in. It is shown because several players may share the device.</summary>
    [FromTemplate] private Text AccountKind { get; set; } = null!;

    [FromTemplate] private SceneObject ButtonPolicy { get; set; } = null!;

    /// <summary>Shows the sign-in methods.</summary>
    /// <param name="onSuccess">Called when the player has chosen one.</param>
    public void ShowSignInMethods(Action onSuccess)
    {
        _onSuccess = onSuccess;
        SignInButtons.ActiveSelf = true;
        ShowStartOptions(isAccountKnown: false);
    }

    /// <summary>Hides the sign-in methods, because the account is known already.</summary>
    public void HideSignInMethods()
    {
        SignInButtons.ActiveSelf = false;
        ShowStartOptions(isAccountKnown: true);
    }

    /// <summary>Hides all controls, because the login has begun.</summary>
    public void HideAll() => SignInButtons.ActiveSelf = StartOptions.ActiveSelf = false;

    public void GuestOnClick()
    {
        var local = PlayerLocalData.Instance;
        (local.AuthProvider, local.AuthToken) = (AuthProvider.DEVICE_INFO, Edition.GetGuestId());
        (local.NeedsRegistration, local.ServerId) = (true, NoServer);
        OnSignInChosen();
    }

    public void AccountOnClick() => SocialManager.Instance.SignIn(
        id =>
        {
            var local = PlayerLocalData.Instance;
            (local.AuthProvider, local.AuthToken) = (SocialManager.Provider, id);
            if (local.AuthProvider == AuthProvider.FACEBOOK) AnalyticsEvents.FacebookLogin.LogEvent();
            OnSignInChosen();
        },
        onError: reason => PopupManager.Instance.OpenNotification($"{TextKeys.ERROR.Localize()}: {reason}"));

    public void SelectServerOnclick()
    {
        if (MainMenuCanvas.Open<ServerChoicePopup>(PanelType.SelectServer) is { } servers)
            servers.Confirmed = ShowServer;
    }

    public void LanguageOnClick() => MainMenuCanvas.Open(PanelType.SelectLanguage);

    public void LogoutOnClick()
    {
        DataAccountPlayer.SignOut();
        SessionSignals.LoginRequired.Post();
    }

    public void PolicyOnClick() => WebPages.Open("policy");

    protected override void OnCreated()
    {
        HideAll();
        ButtonPolicy.ActiveSelf = WebPages.Has("policy");
        SessionSignals.ServerListReceived.Listen(this, ShowServer);
    }

    private void OnSignInChosen()
    {
        HideSignInMethods();
        _onSuccess?.Invoke();
    }

    private void ShowStartOptions(bool isAccountKnown)
    {
        StartOptions.ActiveSelf = true;
        ButtonLogout.ActiveSelf = isAccountKnown;
        AccountKind.Key = PlayerLocalData.Instance.AuthProvider == AuthProvider.DEVICE_INFO ? "guest" : "game_account";
        LanguageName.Content = LanguageManager.Instance.GetLanguageName(LanguageManager.Instance.SelectedLanguage);
        ShowServer();
    }

    /// <summary>
    /// Updates the server button. It is hidden if there is only one server, or while the player chooses a sign-in
    /// method, since an existing account has its own server.
    /// </summary>
    private void ShowServer()
    {
        SelectServerButton.Object.ActiveSelf = !SignInButtons.ActiveSelf && NetworkController.ConnectionHandler is { Servers.Count: > 1 };
        var serverId = PlayerLocalData.Instance.ServerId;
        ServerName.Content = serverId == NoServer ? "choose_server".Localize() : Localize.GetLocalizedString($"cluster_{serverId}");
    }
}
