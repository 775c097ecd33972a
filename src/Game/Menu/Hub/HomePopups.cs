namespace Eightfold;

/// <summary>Popups that open automatically on the home screen. They wait while the player has another panel open.</summary>
internal static class HomePopups
{
    /// <summary>Delay of a popup that had to wait until the player has returned to the home screen.</summary>
    private const float PopupDelaySeconds = 0.5f;

    private static readonly Popup WelcomeBack = new(PanelType.WelcomeBackPopUp, () => DataAccountPlayer.Account.Info.CanClaimWelcomeBackReward);

    /// <summary>Popups for the start of the game. Only the first one opens that is due and hasn't been shown today.</summary>
    private static readonly Popup[] StartPopups =
    [
        WelcomeBack,
        new(PanelType.EventTrialBossBannerPopup,
            () => Times.IsRunning(GameEventType.EVENT_BOSS_TRIAL) && GameAssetPaths.EventTrialBossUnlockData.Get()!.IsOpen),
        new(PanelType.FrozenLandBannerPopup, () => IsLandEventRunning(LiveEvents.FrozenLand)),
        new(PanelType.RudevavLandBannerPopup, () => IsTrainingHeroLand(heroId: 6, FeatureType.HERO_LAND_RUDEVAV)),
        new(PanelType.DeraZududedLandBannerPopup, () => IsTrainingHeroLand(heroId: 7, FeatureType.HERO_LAND_DERA_ZUDUDED)),
        new(PanelType.RareduLandBannerPopup, () => IsLandEventRunning(LiveEvents.RareduLand) && IsLandOpen(heroId: 5, FeatureType.HERO_LAND_RAREDU)),
        new(PanelType.EventScreen, () => AreEventsOpen && LiveEvents.VidevuShop.ActiveContext is not null,
            panel => Select(panel, LiveEvents.VidevuShop)),
        new(PanelType.EventScreen,
            () => AreEventsOpen && LiveEvents.SuitUp is { TypedProgress: not null, Shop: { } suits } && suits.IsOffered(PlayerContext.Local),
            panel => Select(panel, LiveEvents.SuitUp)),
    ];

    /// <summary>
    /// Popups for later visits to the home screen. Only the first one that is due opens, so that the player never has
    /// to close several.
    /// </summary>
    private static readonly Popup[] VisitPopups =
    [
        WelcomeBack,
        new(PanelType.RatingRequest, () => Local.ShouldAskForRating(), panel =>
        {
            ((ModuleUIRating)panel).Init(RatingType.Store);
            Local.LastRatingPromptTime = GameManager.GetCurrentTime();
        }),
        new(PanelType.RatingRequest, () => Local.ShouldAskForFacebookRating(), panel =>
        {
            ((ModuleUIRating)panel).Init(RatingType.Facebook);
            Local.LastFacebookRatingPromptTime = GameManager.GetCurrentTime();
        }),
    ];

    /// <summary>Sale offers, shown if no other popup is due. At most one opens per visit to the hub.</summary>
    private static readonly Popup[] OfferPopups =
    [
        new(PanelType.SkinPackAfterStarterPack, () => !DataAccountPlayer.Account.Get<PlayerStarterPackSkin>().IsSeen),
        new(PanelType.HeroWeaponOffer, () => DataAccountPlayer.PlayerHeroWeaponOffer?.IsPopupPending == true),
        new(PanelType.DailyEnhanceOffer, () => DataAccountPlayer.PlayerDailyEnhanceOffer?.IsPopupPending == true),
        new(PanelType.StarterPack, () => IsAfterBattle && DataAccountPlayer.PlayerStarterPack is { IsSeen: false }),
        new(PanelType.FlashSale, () => DataAccountPlayer.PlayerFlashSale is { IsSeen: false }),
        new(PanelType.FlashSale3, () => DataAccountPlayer.PlayerFlashSale3 is { IsSeen: false }),
        new(PanelType.StarterPack2, () => IsAfterBattle && DataAccountPlayer.PlayerStarterPack2 is { IsSeen: false }),
        new(PanelType.GemPiggyBank, () => IsFullAndNew(PiggyBank.Gem), _ => PiggyBank.Gem.RecordOf(PlayerContext.Local).IsFullAnnounced = true),
        new(PanelType.GoldPiggyBank, () => IsFullAndNew(PiggyBank.Gold), _ => PiggyBank.Gold.RecordOf(PlayerContext.Local).IsFullAnnounced = true),
    ];

    private static bool _hasOffered;

    private static PlayerLocalData Local => PlayerLocalData.Instance;

    private static PanelManager? Panels => MainMenuCanvas.Instance?.Panels;

    private static PlayerEventTimes Times => DataAccountPlayer.PlayerEventTimes;

    private static bool IsAfterBattle => SceneManager.Instance.LastScene == SceneName.gameplayPVEMode;

    private static bool IsHome => TutorialManager.IsCompleted && Panels.OrNull()?.CurrentPanel == PanelType.MainScreen;

    /// <summary>Allows the next offer. Called when the hub is entered.</summary>
    public static void BeginVisit() => _hasOffered = false;

    /// <summary>Shows the popups for the start of the game. Called once, shortly after the home screen was first shown.</summary>
    public static void ShowStartPopups()
    {
        foreach (var pendingPopup in Local.PendingPopups.ToArray()) pendingPopup.Queue();
        if (Local.RunningBattleStamina > 0) ShowInterruptedBattle();
        else if (Local.PendingPopups.Count == 0 && IsHome
            && Array.Find(StartPopups, popup => popup.IsDueNow && !Local.HasSeenOfferToday(popup.Panel, startTime: 0)) is { } due)
        {
            Local.MarkOfferSeen(due.Panel);
            due.Open();
        }
    }

    /// <summary>Shows at most one popup on a later visit. The routine ends when the home screen is closed.</summary>
    public static IEnumerator<Wait> ShowVisitPopup()
    {
        if (!TutorialManager.IsCompleted) yield break;
        var due = Array.Find(VisitPopups, popup => popup.IsDueNow);
        if (due is null && !_hasOffered)
        {
            due = Array.Find(OfferPopups, popup => popup.IsDueNow);
            _hasOffered = due is not null;
        }
        if (due is null) yield break;
        while (!IsHome)
        {
            yield return Wait.For(() => IsHome);
            yield return Wait.Seconds(PopupDelaySeconds);
        }
        if (due.IsDueNow) due.Open();
    }

    /// <summary>Tells that the game was closed during a battle, which has cost its stamina.</summary>
    private static void ShowInterruptedBattle()
    {
        Toasts.Show(UtilityGame.Format("battle_torn".Localize(), CurrencyTexts.FormatAmount((int)MoneyType.Stamina, Local.RunningBattleStamina)),
            isLong: true);
        Local.SaveRunningBattleStamina(0);
    }

    private static void Select(MenuPanel panel, LiveEvent liveEvent) => ((ModuleUIEvent)panel).SelectEvent(liveEvent.Type);

    /// <summary>Whether the player has unlocked the events.</summary>
    private static bool AreEventsOpen => AssetPaths.FeatureRequirements.Get()!.IsUnlocked(FeatureType.EVENT, DataAccountPlayer.Account);

    private static bool IsLandEventRunning(LiveEvent land) => AreEventsOpen && land is { ActiveContext: not null, Progress: not null };

    /// <summary>Whether the current training event is about this hero, and the hero's land is open.</summary>
    private static bool IsTrainingHeroLand(int heroId, FeatureType land) =>
        NewHeroBonus.GetNewHeroId(PlayerContext.Local) == heroId && IsLandOpen(heroId, land);

    private static bool IsLandOpen(int heroId, FeatureType land) =>
        HeroPacks.Find(heroId, DataAccountPlayer.Rules)?.IsUnlockedFor(DataAccountPlayer.Account) == true
            && DataAccountPlayer.ServerFeatureManager.IsOpen(land);

    /// <summary>Whether the piggy bank is full and this hasn't been announced yet. False unless the player returns from a battle.</summary>
    private static bool IsFullAndNew(PiggyBank bank) =>
        IsAfterBattle && !bank.RecordOf(PlayerContext.Local).IsFullAnnounced && bank.IsFull(PlayerContext.Local);

    /// <param name="Prepare">Called with the opened panel.</param>
    private sealed record Popup(PanelType Panel, Func<bool> IsDue, Action<MenuPanel>? Prepare = null)
    {
        /// <summary>Whether the popup can open now. False if its panel has no template yet, or its button on the home screen is hidden.</summary>
        public bool IsDueNow => PanelManager.HasTemplate(Panel) && IsDue() && FeatureButtonRules.For(Panel).IsVisible?.Invoke() != false;

        public void Open()
        {
            if (MainMenuCanvas.Open<MenuPanel>(Panel) is { } panel) Prepare?.Invoke(panel);
        }
    }
}
