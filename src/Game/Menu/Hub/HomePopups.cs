namespace Eightfold;

/// <summary>What opens by itself on the home screen. What one does there goes first.</summary>
internal static class HomePopups
{
    /// <summary>After what one did oneself, one sees where one is.</summary>
    private const float Breath = 0.5f;

    private static readonly Popup WelcomeBack = new(MainMenuPanelType.WelcomeBackPopUp, () => DataAccountPlayer.Own.Info.CanClaimWelcomeBackReward);

    /// <summary>When the game has begun: what is going on, the first that is due and wasn't seen today.</summary>
    private static readonly Popup[] AtFirst =
    [
        WelcomeBack,
        new(MainMenuPanelType.EventTrialBossBannerPopup,
            () => Times.IsInTime(GameEventType.EVENT_BOSS_TRIAL) && GameLoaders.EventTrialBossUnlockData.Get()!.IsOpen),
        new(MainMenuPanelType.FrozenLandBannerPopup, () => IsOn(LiveEvents.FrozenLand)),
        new(MainMenuPanelType.RudevavLandBannerPopup, () => IsNew(hero: 6, FeatureType.HERO_LAND_RUDEVAV)),
        new(MainMenuPanelType.DeraZududedLandBannerPopup, () => IsNew(hero: 7, FeatureType.HERO_LAND_DERA_ZUDUDED)),
        new(MainMenuPanelType.RareduLandBannerPopup, () => IsOn(LiveEvents.RareduLand) && IsLandOpen(hero: 5, FeatureType.HERO_LAND_RAREDU)),
        new(MainMenuPanelType.EventScreen, () => AreEventsOpen && LiveEvents.VidevuShop.Now is not null, panel => Select(panel, LiveEvents.VidevuShop)),
        new(MainMenuPanelType.EventScreen,
            () => AreEventsOpen && LiveEvents.SuitUp is { Player: not null, Shop: { } suits } && suits.IsOffered(PlayerContext.Local),
            panel => Select(panel, LiveEvents.SuitUp)),
    ];

    /// <summary>Whenever the player comes back: the first that is due. The next one waits for another time, so that nobody has to press his way home.</summary>
    private static readonly Popup[] Later =
    [
        WelcomeBack,
        new(MainMenuPanelType.Rating, () => Local.CanShowRating(), panel =>
        {
            ((ModuleUIRating)panel).Init(RatingType.Store);
            Local.LastTimeShowRating = GameManager.GetCurrentTime();
        }),
        new(MainMenuPanelType.Rating, () => Local.CanShowFacebookRating(), panel =>
        {
            ((ModuleUIRating)panel).Init(RatingType.Facebook);
            Local.LastTimeShowFacebookRating = GameManager.GetCurrentTime();
        }),
    ];

    /// <summary>What is for sale, if nothing else is due: one of these each time that the player comes to the camp.</summary>
    private static readonly Popup[] Offers =
    [
        new(MainMenuPanelType.SkinPackAfterStarterPack, () => !DataAccountPlayer.Own.Get<PlayerStarterPackSkin>().IsShown),
        new(MainMenuPanelType.HeroWeaponOffer, () => DataAccountPlayer.PlayerHeroWeaponOffer?.ShowPopup == true),
        new(MainMenuPanelType.DailyEnhanceOffer, () => DataAccountPlayer.PlayerDailyEnhanceOffer?.ShowPopup == true),
        new(MainMenuPanelType.StarterPack, () => IsAfterBattle && DataAccountPlayer.PlayerStarterPack is { HadShow: false }),
        new(MainMenuPanelType.FlashSale, () => DataAccountPlayer.PlayerFlashSale is { HadShow: false }),
        new(MainMenuPanelType.FlashSale3, () => DataAccountPlayer.PlayerFlashSale3 is { HadShown: false }),
        new(MainMenuPanelType.StarterPack2, () => IsAfterBattle && DataAccountPlayer.PlayerStarterPack2 is { HadShow: false }),
        new(MainMenuPanelType.EventPiggyBank, () => IsFullAndNew(PiggyBank.Gem), _ => PiggyBank.Gem.Of(PlayerContext.Local).IsAnnounced = true),
        new(MainMenuPanelType.EventPiggyBankGold, () => IsFullAndNew(PiggyBank.Gold), _ => PiggyBank.Gold.Of(PlayerContext.Local).IsAnnounced = true),
    ];

    private static bool _hasOffered;

    private static PlayerLocalData Local => PlayerLocalData.Instance;

    private static PanelUGUIControl? Panels => MainMenuCanvas.Instance?.ControllerPanel;

    private static PlayerEventTimes Times => DataAccountPlayer.PlayerEventTimes;

    private static bool IsAfterBattle => SceneManager.Instance.LastScene == NameScene.gameplayPVEMode;

    private static bool IsHome => TutorialManager.IsAllTutorialCompleted && Panels.OrNull()?.CurrentWindow == MainMenuPanelType.MainScreen;

    /// <summary>He has come from elsewhere, not from another screen.</summary>
    public static void BeginVisit() => _hasOffered = false;

    /// <summary>To be called when the home screen has been seen for a moment, for the first time since the game began.</summary>
    public static void FirstActiveAction()
    {
        foreach (var news in Local.PendingPopups.ToArray()) news.Queue();
        if (Local.FightStamina > 0) TellOfTornFight();
        else if (Local.PendingPopups.Count == 0 && IsHome
            && Array.Find(AtFirst, popup => popup.IsDueNow && !Local.HasSeenToday(popup.Panel, startTime: 0)) is { } due)
        {
            Local.MarkOfferSeen(due.Panel);
            due.Open();
        }
    }

    /// <summary>The same whenever it is seen again. It ends when the home screen is left.</summary>
    public static IEnumerator<Wait> ShowAllFeaturePopup()
    {
        if (!TutorialManager.IsAllTutorialCompleted) yield break;
        var due = Array.Find(Later, popup => popup.IsDueNow);
        if (due is null && !_hasOffered)
        {
            due = Array.Find(Offers, popup => popup.IsDueNow);
            _hasOffered = due is not null;
        }
        if (due is null) yield break;
        while (!IsHome)
        {
            yield return Wait.For(() => IsHome);
            yield return Wait.Seconds(Breath);
        }
        if (due.IsDueNow) due.Open();
    }

    /// <summary>The game was closed in the middle of it: nobody has to wonder where his stamina went.</summary>
    private static void TellOfTornFight()
    {
        AndroidUtils.ShowToast(UtilityGame.Format("battle_torn".Localize(), CurrencyTexts.Count((int)MoneyType.Stamina, Local.FightStamina)), isLong: true);
        Local.SaveFightStamina(0);
    }

    private static void Select(MainMenuUGUIBase panel, LiveEvent live) => ((ModuleUIEvent)panel).SelectEvent(live.Type);

    /// <summary>A newcomer has his own way to go first.</summary>
    private static bool AreEventsOpen => Loaders.FeatureRequiredConfigAsset.Get()!.IsUnlocked(FeatureType.EVENT, DataAccountPlayer.Own);

    private static bool IsOn(LiveEvent land) => AreEventsOpen && land is { Now: not null, Standing: not null };

    /// <summary>These are his days, and one can go to his land.</summary>
    private static bool IsNew(int hero, FeatureType land) => HeroTraining.NewHero(PlayerContext.Local) == hero && IsLandOpen(hero, land);

    private static bool IsLandOpen(int hero, FeatureType land) =>
        HeroPacks.Of(hero, DataAccountPlayer.Rules)?.IsOpen(DataAccountPlayer.Own) == true && DataAccountPlayer.ServerFeatureManager.IsOpen(land);

    /// <summary>The last fight has filled it.</summary>
    private static bool IsFullAndNew(PiggyBank bank) =>
        IsAfterBattle && !bank.Of(PlayerContext.Local).IsAnnounced && bank.IsFull(PlayerContext.Local);

    /// <param name="Prepare">Gets the panel that was opened.</param>
    private sealed record Popup(MainMenuPanelType Panel, Func<bool> IsDue, Action<MainMenuUGUIBase>? Prepare = null)
    {
        /// <summary>Nobody is interrupted for a screen that isn't built yet, or to which nothing leads at home.</summary>
        public bool IsDueNow => PanelUGUIControl.IsBuilt(Panel) && IsDue() && HomeWay.To(Panel).IsThere?.Invoke() != false;

        public void Open()
        {
            if (MainMenuCanvas.Open<MainMenuUGUIBase>(Panel) is { } panel) Prepare?.Invoke(panel);
        }
    }
}
