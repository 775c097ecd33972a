namespace Eightfold;

/// <summary>What the player sees of the session: waiting, and the questions when it doesn't go on.</summary>
internal static class SessionNotices
{
    /// <summary>Seconds that an answer may take.</summary>
    private const float LongestWait = 10;

    private static PopupManager_uGUI Popups => PopupManager_uGUI.Instance;

    [AliveOrNull]
    private static PanelUGUIControl? Panels => MainMenuCanvas.Instance?.ControllerPanel;

    /// <summary>Says what is wrong; the one button tries again.</summary>
    public static void Retry(string textKey, Action retry) => Popups.OpenNotification(textKey.Localize(), retry);

    public static void RetryOrQuit(string textKey, Action retry, Action quit) => Popups.OpenNotification(
        textKey.Localize(), retry, isYesNo: true, actionClose: quit, keepOnclickBg: true,
        localizeYes: Keys.RETRY, localizeNo: Keys.QUIT, layer: "Tutorial");

    /// <summary>Covers the screen until this code is answered.</summary>
    public static void WaitForAnswer(OpCode opCode, Action tooLate) =>
        Panels?.GetIgnorePanel<WaitingOpCode>(IgnoreSystemPanelType.WaitingOpCode)?.Show(opCode, null, tooLate, LongestWait);

    /// <summary>Covers the screen until somebody is logged in again.</summary>
    public static void WaitForLogin(Action loggedIn, Action tooLate) =>
        Panels?.GetIgnorePanel<WaitingReLogin>(IgnoreSystemPanelType.WaitingReLogin)?.Show(loggedIn, tooLate, LongestWait);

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
}
