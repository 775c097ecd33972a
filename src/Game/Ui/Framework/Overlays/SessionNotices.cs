namespace Eightfold;

/// <summary>What the player sees of the session: waiting, refusals, and the questions when it doesn't go on.</summary>
internal sealed class SessionNotices : SceneComponent
{
    /// <summary>Seconds that an answer may take.</summary>
    private const float LongestWait = 10;

    private const float SecondsOfToast = 5;

    /// <summary>Long enough to be written down.</summary>
    private const float SecondsOfAddress = 10;

    /// <summary>Why the server has ended it: until somebody logs in again, nothing more is answered.</summary>
    private static DisconnectReason? _end;

    private static PopupManager_uGUI Popups => PopupManager_uGUI.Instance;

    [AliveOrNull]
    private static PanelUGUIControl? Panels => MainMenuCanvas.Instance?.ControllerPanel;

    private static bool IsLogon => NetworkController.ConnectionHandler is { IsLogon: true };

    private static bool IsAwaiting => NetworkController.Instance.Requests.IsAwaited;

    private static ReconnectController Connection => NetworkController.Instance.ReconnectController;

    /// <summary>Two ways to go on, where nothing else is left: one of them has to be chosen.</summary>
    public static void RetryOrQuit(string text, Action retry, Action quit) => Popups.OpenNotification(
        text, retry, isYesNo: true, actionClose: quit, keepOnclickBg: true,
        localizeYes: Keys.RETRY, localizeNo: Keys.QUIT, layer: "Tutorial", canClose: false);

    /// <summary>What was to be retried has happened: nobody has to answer any more.</summary>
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
            // On the way from scene to scene there is nothing to read it on.
            else After(Wait.For(static () => Panels is not null), () => SayGoodbye(reason));
        });
        SessionSignals.OnHandshakeResult.ListenAlways(this, code =>
        {
            // The title says why the server doesn't take him back, and what he can do.
            if (code != LogicCode.SUCCESS && DataAccountPlayer.PlayerBasicInfo is not null) SceneHelper.ToSceneLoading();
        });
        SessionSignals.MaintenanceNears.ListenAlways(this, minutes =>
            Popups.OpenToastOnTop(UtilityGame.Format(Keys.MAINTAIN_REMAIN_MINUTE.Localize(), minutes), SecondsOfToast));
    }

    /// <summary>Covers the screen until <see cref="StopWaiting"/>.</summary>
    private static void WaitForAnswer() => Panels?.Cover.Show(AskToRetry, LongestWait);

    /// <summary>The answer is there, perhaps after all.</summary>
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

    /// <summary>A line that was silent for so long may be dead without knowing it: what is still open goes out on the next one.</summary>
    private static void WaitOn()
    {
        if (IsAwaiting) WaitForAnswer();
        NetworkController.Instance.Connector?.Disconnect();
        Connection.TryReconnect();
        ShowReconnecting();
    }

    /// <summary>
    /// Covers the hub for as long as a new connection may take; elsewhere the player may not even notice. Whoever waits for an answer
    /// goes on with that: he mustn't ask for it twice.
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

    /// <summary>Nothing goes on after this: the player reads why, may open the support page, and leaves.</summary>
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
