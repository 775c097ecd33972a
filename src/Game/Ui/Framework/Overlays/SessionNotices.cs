namespace Eightfold;

/// <summary>Popups and toasts about the connection to the server: waiting, errors, reconnecting, and the end of the session.</summary>
internal sealed class SessionNotices : SceneComponent
{
    private const float LongestWait = 10;

    private const float SecondsOfToast = 5;

    /// <summary>Long enough to write the address down.</summary>
    private const float SecondsOfAddress = 10;

    /// <summary>Why the server has ended the session. Until the next login, it answers no request.</summary>
    private static DisconnectReason? _end;

    private static PopupManager_uGUI Popups => PopupManager_uGUI.Instance;

    [AliveOrNull]
    private static PanelUGUIControl? Panels => MainMenuCanvas.Instance?.ControllerPanel;

    private static bool IsLogon => NetworkController.ConnectionHandler is { IsLogon: true };

    private static bool IsAwaiting => NetworkController.Instance.Requests.IsAwaited;

    private static ReconnectController Connection => NetworkController.Instance.ReconnectController;

    /// <summary>Asks the player to retry or quit. The popup closes only with an answer.</summary>
    public static void RetryOrQuit(string text, Action retry, Action quit) => Popups.OpenNotification(
        text, retry, isYesNo: true, actionClose: quit, keepOnclickBg: true,
        localizeYes: Keys.RETRY, localizeNo: Keys.QUIT, layer: "Tutorial", canClose: false);

    /// <summary>Closes the popup that offers this retry action, because retrying is no longer necessary.</summary>
    public static void Withdraw(Action retry)
    {
        if (Panels?.GetPanelPopupActive(MainMenuPanelType.Notification) is ModuleUINotification question && question.IsAbout(retry)) question.Dismiss();
    }

    protected override void OnCreated()
    {
        SessionSignals.Await.ListenAlways(this, isWaiting =>
        {
            if (isWaiting) WaitForAnswer();
            else StopWaiting();
        });
        SessionSignals.Refused.ListenAlways(this, refusal => Popups.ShowLogicCode(refusal.Reason, refusal.Read, again: refusal.AskAgain));
        SessionSignals.Stuck.ListenAlways(this, trouble => Popups.OpenNotification(trouble.Text, trouble.Answer));
        SessionSignals.NoBrowser.ListenAlways(this, address => Popups.OpenToast(UtilityGame.Format("no_browser".Localize(), address), SecondsOfAddress));
        SessionSignals.ConnectionLost.ListenAlways(this, ShowReconnecting);
        SessionSignals.GetRemoteDataWithCurrentServer.ListenAlways(this, CloseReconnecting);
        SessionSignals.SentAway.ListenAlways(this, reason =>
        {
            _end = reason;
            if (Panels is not null) SayGoodbye(reason);
            // While a scene is loading, there is no canvas for the popup.
            else After(Wait.For(static () => Panels is not null), () => SayGoodbye(reason));
        });
        SessionSignals.OnHandshakeResult.ListenAlways(this, code =>
        {
            // The title screen explains why the server refuses the login, and what the player can do.
            if (code != LogicCode.SUCCESS && DataAccountPlayer.PlayerBasicInfo is not null) SceneHelper.ToSceneLoading();
        });
        SessionSignals.MaintenanceNears.ListenAlways(this, minutes =>
            Popups.OpenToastOnTop(UtilityGame.Format(Keys.MAINTAIN_REMAIN_MINUTE.Localize(), minutes), SecondsOfToast));
    }

    /// <summary>Blocks the screen until <see cref="StopWaiting"/>, or until the timeout asks the player to retry.</summary>
    private static void WaitForAnswer() => Panels?.Cover.Show(AskToRetry, LongestWait);

    /// <summary>Called when the response has arrived. Also closes the question whether to retry.</summary>
    private static void StopWaiting()
    {
        if (Panels is not { } panels) return;
        panels.Cover.Close();
        Withdraw(WaitOn);
    }

    private static void AskToRetry()
    {
        if (!ConnectionHandler.IsAutoReLogin && _end is { } reason) SayGoodbye(reason);
        else if (IsLogon) RetryOrQuit(Keys.SLOW_CONNECTION.Localize(), WaitOn, SceneHelper.ToSceneLoading);
        else RetryOrQuit("not_kept_yet".Localize(), WaitOn, GameApp.QuitGame);
    }

    /// <summary>
    /// Reconnects and keeps waiting. A connection without traffic may be broken without having reported it. Pending
    /// requests are sent again on the new one.
    /// </summary>
    private static void WaitOn()
    {
        if (IsAwaiting) WaitForAnswer();
        NetworkController.Instance.Connector?.Disconnect();
        Connection.TryReconnect();
        ShowReconnecting();
    }

    /// <summary>
    /// Covers the hub while the client reconnects. In other scenes, the player can continue. During a request, the
    /// screen is already blocked, so that the player can't send the request twice.
    /// </summary>
    private static void ShowReconnecting()
    {
        if (IsAwaiting || SceneManager.Instance.CurrentScene != NameScene.SceneDemo || Panels is null or { CurrentWindow: MainMenuPanelType.Reconnecting }) return;
        MainMenuCanvas.Open<ModuleUIReconnecting>(MainMenuPanelType.Reconnecting)?.Show(GiveUp);
    }

    private static void CloseReconnecting()
    {
        if (Panels?.GetOpenPanel(MainMenuPanelType.Reconnecting) is not { } cover) return;
        SessionSignals.ConnectedSuccess.Post();
        Panels.Close(cover);
    }

    private static void GiveUp()
    {
        if (Connection.StopReconnectIfOnDisconnected()) RetryOrQuit(Keys.CANT_CONNECT_TO_SERVER.Localize(), WaitOn, GameApp.QuitGame);
    }

    /// <summary>Tells the player why the session has ended. The only choices are the support page and quitting.</summary>
    private static void SayGoodbye(DisconnectReason reason)
    {
        var hasSupportPage = reason != DisconnectReason.ANOTHER_DEVICE_LOGIN && Pages.Has("support");
        Popups.OpenNotification(
            reason.ToString().ToLowerInvariant().Localize(),
            action: hasSupportPage ? ReadSupportPage : GameApp.QuitGame,
            isYesNo: hasSupportPage,
            actionClose: GameApp.QuitGame,
            keepOnclickBg: true,
            localizeYes: hasSupportPage ? Keys.FAN_PAGE : Keys.YES,
            localizeNo: hasSupportPage ? Keys.QUIT : Keys.NO,
            layer: "Tutorial",
            canClose: false);

        void ReadSupportPage()
        {
            Pages.OpenFormSupport();
            SayGoodbye(reason);
        }
    }
}
