namespace Eightfold;

/// <summary>What opens by itself on the home screen.</summary>
internal static class HomePopups
{
    private const float SecondsToOffer = 2;

    /// <summary>When the game has begun: what is going on, the first that is due.</summary>
    private static readonly (Func<bool> IsDue, Action Open)[] AtFirst =
    [
        (() => DataAccountPlayer.PlayerBasicInfo?.IsCanClaimWelcomeBackReward == true, () => OpenOver(MainMenuPanelType.WelcomeBackPopUp)),
        (() => Times.IsInTime(GameEventType.EVENT_BOSS_TRIAL) && Loaders.EventTrialBossUnlockData.Get()!.IsOpen, () => OpenOver(MainMenuPanelType.EventTrialBossBannerPopup)),
        (() => Times.IsInTime(GameEventType.EVENT_FROZEN_LAND) && LiveEvents.FrozenLand.Player is not null, () => OpenOver(MainMenuPanelType.FrozenLandBannerPopup)),
        (() => LiveEvents.VidevuShop.Player is not null, OpenEvents),
        (() => LiveEvents.SuitUp.Player?.CanBuyOrNot() == true, OpenEvents),
    ];

    /// <summary>Whenever the player comes back: all that is due, one over the other.</summary>
    private static readonly (Func<bool> IsDue, Action Open)[] Later =
    [
        (() => Local.CanShowRating(), () =>
        {
            Ask(RatingType.Store);
            Local.LastTimeShowRating = GameManager.GetCurrentTime();
        }),
        // Both are asked on the same board.
        (() => Local.CanShowFacebookRating() && Panels!.CurrentWindow != MainMenuPanelType.Rating, () =>
        {
            Ask(RatingType.Facebook);
            Local.LastTimeShowFacebookRating = GameManager.GetCurrentTime();
        }),
        (() => DataAccountPlayer.PlayerHeroWeaponOffer?.ShowPopup == true, () => Offer(PlayerDataType.HERO_WEAPON_OFFER, MainMenuPanelType.HeroWeaponOffer)),
        (() => DataAccountPlayer.PlayerDailyEnhanceOffer?.ShowPopup == true, () => Offer(PlayerDataType.DAILY_ENHANCE_PACK, MainMenuPanelType.DailyEnhanceOffer)),
    ];

    private static PlayerLocalData Local => DataAccountPlayer.PlayerLocalData;

    private static PanelUGUIControl? Panels => MainMenuCanvas.Instance?.ControllerPanel;

    private static PlayerEventTimes Times => DataAccountPlayer.PlayerEventTimes;

    private static bool IsHome => TutorialManager.IsAllTutorialCompleted && Panels.OrNull()?.CurrentWindow == MainMenuPanelType.MainScreen;

    /// <summary>To be called when the home screen has been seen for a moment, for the first time since the game began.</summary>
    public static void FirstActiveAction()
    {
        if (IsHome) Array.Find(AtFirst, popup => popup.IsDue()).Open?.Invoke();
    }

    /// <summary>The same whenever it is seen again.</summary>
    public static void ShowAllFeaturePopup()
    {
        if (!IsHome) return;
        foreach (var (isDue, open) in Later)
            if (isDue())
                open();
    }

    private static void Ask(RatingType type) => ((ModuleUIRating)OpenOver(MainMenuPanelType.Rating)!).Init(type);

    /// <summary>What is offered is fetched first. Who has left the home screen by then isn't disturbed.</summary>
    private static void Offer(PlayerDataType data, MainMenuPanelType panel)
    {
        AccountDataHandler.GetPlayerData(data);
        Panels!.GetPanelPopup(MainMenuPanelType.MainScreen)!.After(Wait.Seconds(SecondsToOffer), () => OpenOver(panel));
    }

    private static void OpenEvents() => MainMenuCanvas.Instance!.OpenPopupWithTopBar(MainMenuPanelType.EventScreen);

    private static MainMenuUGUIBase? OpenOver(MainMenuPanelType panel) => Panels!.OpenPopupAndKeepParent(panel);
}
