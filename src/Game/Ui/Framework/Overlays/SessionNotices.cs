namespace Eightfold;

/// <summary>Popups and toasts about the connection to the server: waiting, errors, reconnecting, and the end of the session.</summary>
internal sealed class SessionNotices : SceneComponent
{
    private const float ResponseTimeoutSeconds = 10;

    private const float ToastSeconds = 5;

    /// <summary>Duration of the toast with a web address. Long enough to write the address down.</summary>
    private const float AddressToastSeconds = 10;

    /// <summary>
    /// Reason for which the server ended the last session; null if it has never ended one. While automatic login is
    /// off, the player sees this reason instead of a timeout message.
    /// </summary>
    private static DisconnectReason? _disconnectReason;

    private static PopupManager Popups => PopupManager.Instance;

    [AliveOrNull]
    private static PanelManager? Panels => MainMenuCanvas.Instance?.Panels;

    private static bool IsLoggedIn => NetworkController.ConnectionHandler is { IsLoggedIn: true };

    private static bool HasPendingRequests => NetworkController.Instance.Requests.IsBlockingInput;

    private static ReconnectController Connection => NetworkController.Instance.ReconnectController;

    /// <summary>Asks the player to retry or quit. The popup closes only with an answer.</summary>
    public static void AskToRetryOrQuit(string text, Action retry, Action quit) => Popups.OpenNotification(
        text, retry, isYesNo: true, onNo: quit, ignoresBackgroundPress: true,
        yesKey: TextKeys.RETRY, noKey: TextKeys.QUIT, layer: "Tutorial", canClose: false);

    /// <summary>Closes the popup that offers this retry action, because retrying is no longer necessary.</summary>
    public static void CloseRetryQuestion(Action retry)
    {
        if (Panels?.FindCreatedPanel(PanelType.Dialog) is ModuleUINotification question && question.IsAskingFor(retry)) question.ForceClose();
    }

    protected override void OnCreated()
    {
        SessionSignals.InputBlocked.ListenDespiteErrors(this, isWaiting =>
        {
            if (isWaiting) BlockInput();
            else UnblockInput();
        });
        SessionSignals.RequestRefused.ListenDespiteErrors(this, refusal => Popups.ShowLogicCode(refusal.Reason, refusal.OnClosed, retry: refusal.Retry));
        SessionSignals.ConnectionFailed.ListenDespiteErrors(this, error => Popups.OpenNotification(error.Text, error.OnConfirmed));
        SessionSignals.BrowserMissing.ListenDespiteErrors(this,
            address => Popups.OpenToast(UtilityGame.Format("no_browser".Localize(), address), AddressToastSeconds));
        SessionSignals.ConnectionLost.ListenDespiteErrors(this, ShowReconnecting);
        SessionSignals.ServerResponded.ListenDespiteErrors(this, CloseReconnecting);
        SessionSignals.DisconnectedByServer.ListenDespiteErrors(this, reason =>
        {
            _disconnectReason = reason;
            if (Panels is not null) ShowDisconnectReason(reason);
            // While a scene is loading, there is no canvas for the popup.
            else After(Wait.For(static () => Panels is not null), () => ShowDisconnectReason(reason));
        });
        SessionSignals.HandshakeAnswered.ListenDespiteErrors(this, code =>
        {
            // The title screen explains why the server refuses the login, and what the player can do.
            if (code != LogicCode.SUCCESS && DataAccountPlayer.PlayerBasicInfo is not null) SceneHelper.ReturnToTitle();
        });
        SessionSignals.MaintenanceAnnounced.ListenDespiteErrors(this, minutes =>
            Popups.OpenToastOnTop(UtilityGame.Format(TextKeys.MAINTENANCE_IN_MINUTES_FORMAT.Localize(), minutes), ToastSeconds));
    }

    /// <summary>Blocks the screen until <see cref="UnblockInput"/>, or until the timeout asks the player to retry.</summary>
    private static void BlockInput() => Panels?.RequestBlocker.Show(OnResponseTimeout, ResponseTimeoutSeconds);

    /// <summary>Called when the response has arrived. Also closes the question whether to retry.</summary>
    private static void UnblockInput()
    {
        if (Panels is not { } panels) return;
        panels.RequestBlocker.Close();
        CloseRetryQuestion(Reconnect);
    }

    private static void OnResponseTimeout()
    {
        if (!ConnectionHandler.LogsInAutomatically && _disconnectReason is { } reason) ShowDisconnectReason(reason);
        else if (IsLoggedIn) AskToRetryOrQuit(TextKeys.SLOW_CONNECTION.Localize(), Reconnect, SceneHelper.ReturnToTitle);
        else AskToRetryOrQuit("not_kept_yet".Localize(), Reconnect, GameApp.QuitGame);
    }

    /// <summary>
    /// Replaces the connection, which may be broken without having reported it. Pending requests are sent again on the
    /// new connection.
    /// </summary>
    private static void Reconnect()
    {
        if (HasPendingRequests) BlockInput();
        NetworkController.Instance.Connector?.Disconnect();
        Connection.StartReconnect();
        ShowReconnecting();
    }

    /// <summary>
    /// Covers the hub while the client reconnects. In other scenes, the player can continue. During a request, the
    /// screen is already blocked, so that the player can't send the request twice.
    /// </summary>
    private static void ShowReconnecting()
    {
        if (HasPendingRequests || SceneManager.Instance.CurrentScene != SceneName.SceneDemo
            || Panels is null or { CurrentPanel: PanelType.Reconnecting })
            return;
        MainMenuCanvas.Open<ModuleUIReconnecting>(PanelType.Reconnecting)?.Show(StopReconnecting);
    }

    private static void CloseReconnecting()
    {
        if (Panels?.GetOpenPanel(PanelType.Reconnecting) is not { } cover) return;
        SessionSignals.Reconnected.Post();
        Panels.Close(cover);
    }

    private static void StopReconnecting()
    {
        if (Connection.StopReconnectIfDisconnected()) AskToRetryOrQuit(TextKeys.CANT_CONNECT_TO_SERVER.Localize(), Reconnect, GameApp.QuitGame);
    }

    /// <summary>Tells the player why the session has ended. The only choices are the support page and quitting.</summary>
    private static void ShowDisconnectReason(DisconnectReason reason)
    {
        var hasSupportPage = reason != DisconnectReason.ANOTHER_DEVICE_LOGIN && WebPages.Has("support");
        Popups.OpenNotification(
            reason.ToString().ToLowerInvariant().Localize(),
            onYes: hasSupportPage ? ReadSupportPage : GameApp.QuitGame,
            isYesNo: hasSupportPage,
            onNo: GameApp.QuitGame,
            ignoresBackgroundPress: true,
            yesKey: hasSupportPage ? TextKeys.FAN_PAGE : TextKeys.YES,
            noKey: hasSupportPage ? TextKeys.QUIT : TextKeys.NO,
            layer: "Tutorial",
            canClose: false);

        void ReadSupportPage()
        {
            WebPages.OpenSupportForm();
            ShowDisconnectReason(reason);
        }
    }
}
