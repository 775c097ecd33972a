namespace Eightfold;

/// <summary>What the player sees of the session: waiting, and the questions when it doesn't go on.</summary>
internal static class SessionNotices
{
    /// <summary>Seconds that an answer may take.</summary>
    private const float LongestWait = 10;

    private static PopupManager_uGUI Popups => PopupManager_uGUI.Instance;

    [AliveOrNull]
    private static PanelUGUIControl? Panels => MainMenuCanvas.Instance?.ControllerPanel;

    private static bool IsLogon => NetworkController.ConnectionHandler is { IsLogon: true };

    /// <summary>Says what is wrong; the one button tries again.</summary>
    public static void Retry(string textKey, Action retry) => Popups.OpenNotification(textKey.Localize(), retry);

    /// <summary>Covers the screen until <see cref="StopWaiting"/>.</summary>
    public static void WaitForAnswer() => Panels?.Cover.Show(AskToRetry, LongestWait);

    /// <summary>The answer is there, perhaps after all.</summary>
    public static void StopWaiting()
    {
        if (Panels is not { } panels) return;
        panels.Cover.Close();
        Withdraw(WaitOn);
    }

    /// <summary>What was to be retried has happened: nobody has to answer any more.</summary>
    public static void Withdraw(Action retry)
    {
        if (Panels?.GetPanelPopupActive(MainMenuPanelType.Notification) is ModuleUINotification question && question.IsAbout(retry)) question.Close();
    }

    /// <summary>Covers the hub while the connection is lost, for as long as a new one may take.</summary>
    public static void ShowReconnecting(Action closed)
    {
        if (Panels is null or { CurrentWindow: MainMenuPanelType.Reconnecting }) return;
        MainMenuCanvas.Open<ModuleUIReconnecting>(MainMenuPanelType.Reconnecting)?.Show(closed);
    }

    public static void CloseReconnecting()
    {
        if (Panels is not { CurrentWindow: MainMenuPanelType.Reconnecting } panels) return;
        SessionSignals.ConnectedSuccess.Post();
        panels.CloseCurrentPopupAndOpenOrigin();
    }

    public static void RetryOrQuit(string textKey, Action retry, Action quit) => Popups.OpenNotification(
        textKey.Localize(), retry, isYesNo: true, actionClose: quit, keepOnclickBg: true,
        localizeYes: Keys.RETRY, localizeNo: Keys.QUIT, layer: "Tutorial");

    private static void AskToRetry()
    {
        if (IsLogon) RetryOrQuit(Keys.SLOW_CONNECTION, WaitOn, SceneHelper.ToSceneLoading);
        else RetryOrQuit(Keys.CANT_CONNECT_TO_SERVER, WaitOn, UtilityGame.QuitGame);
    }

    /// <summary>A line that was silent for so long may be dead without knowing it: what is still open goes out on the next one.</summary>
    private static void WaitOn()
    {
        WaitForAnswer();
        NetworkController.Instance.Connector?.Disconnect();
        NetworkController.Instance.ReconnectController.TryReconnect();
    }
}
