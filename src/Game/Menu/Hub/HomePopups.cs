namespace Eightfold;

/// <summary>What opens by itself on the home screen: one thing at a time, the first that is due.</summary>
internal static class HomePopups
{
    /// <summary>When the game has begun: what is going on.</summary>
    private static readonly (Func<bool> IsDue, Action Open)[] AtFirst =
    [
        (() => Times.IsInTime(GameEventType.EVENT_BOSS_TRIAL) && Loaders.EventTrialBossUnlockData.Get()!.IsOpen, () => OpenOver(MainMenuPanelType.EventTrialBossBannerPopup)),
        (() => Times.IsInTime(GameEventType.EVENT_FROZEN_LAND) && DataAccountPlayer.PlayerEvents.PlayerEventFrozenLand is not null, () => OpenOver(MainMenuPanelType.FrozenLandBannerPopup)),
    ];

    /// <summary>Whenever the player comes back.</summary>
    private static readonly (Func<bool> IsDue, Action Open)[] Later =
    [
        (() => Local.CanShowRating(), () =>
        {
            Ask(RatingType.Store);
            Local.LastTimeShowRating = GameManager.GetCurrentTime();
        }),
        (() => Local.CanShowFacebookRating(), () =>
        {
            Ask(RatingType.Facebook);
            Local.LastTimeShowFacebookRating = GameManager.GetCurrentTime();
        }),
    ];

    private static PlayerLocalData Local => DataAccountPlayer.PlayerLocalData;

    private static PanelUGUIControl? Panels => MainMenuCanvas.Instance?.ControllerPanel;

    private static PlayerEventTimes Times => DataAccountPlayer.PlayerEventTimes;

    /// <summary>To be called when the home screen has been seen for a moment, for the first time since the game began.</summary>
    public static void ShowFirst() => OpenDue(AtFirst);

    /// <summary>The same whenever it is seen again.</summary>
    public static void Show() => OpenDue(Later);

    private static void OpenDue((Func<bool> IsDue, Action Open)[] popups)
    {
        if (!TutorialManager.IsAllTutorialCompleted || Panels.OrNull()?.CurrentWindow != MainMenuPanelType.MainScreen) return;
        Array.Find(popups, popup => popup.IsDue()).Open?.Invoke();
    }

    private static void Ask(RatingType type) => ((ModuleUIRating)OpenOver(MainMenuPanelType.Rating)!).Init(type);

    private static MainMenuUGUIBase? OpenOver(MainMenuPanelType panel) => Panels!.OpenPopupAndKeepParent(panel);
}
