using static Eightfold.PanelType;

namespace Eightfold;

/// <summary>Special rules of a button on the home screen, in addition to the settings in its template.</summary>
/// <param name="AnalyticsName">Name of the button for analytics, logged when it is pressed; null for no event.</param>
/// <param name="AnalyticsId">Id of the button for analytics.</param>
/// <param name="RequiredSeason">Event that has to be scheduled. Before that, a press tells that the feature is coming soon.</param>
/// <param name="IsVisible">Condition for the button to be visible; null for always.</param>
/// <param name="HiddenMessageKey">Text key of the message if the feature is opened from elsewhere while its button is hidden.</param>
/// <param name="OnPressed">
/// Called when the button is pressed, with the action that opens the screen. It can prepare something first, or open
/// another screen instead.
/// </param>
internal sealed record FeatureButtonRules(
    string? AnalyticsName = null, int AnalyticsId = 0, GameEventType? RequiredSeason = null, Func<bool>? IsVisible = null,
        string HiddenMessageKey = "not_have_any_event_active",
    Action<Action>? OnPressed = null)
{
    private static readonly FeatureButtonRules Default = new();

    private static readonly Dictionary<PanelType, FeatureButtonRules> All = new()
    {
        [CampaignScreen] = new("story", 8, OnPressed: open =>
        {
            // If there is a second world, the player first chooses one.
            if (DataAccountPlayer.ServerFeatureManager.IsOpen(FeatureType.WORLD_2))
                MainMenuCanvas.Open(WorldMapScreen);
            else open();
            MenuSignals.CampaignOpened.Post();
        }),
        [CharacterSelectScreen] = new("hero", 5),
        [EquipmentScreen] = new("inventory", 6),
        [ShopScreen] = new("shop", 4, OnPressed: open =>
        {
            open();
            (MainMenuCanvas.Instance!.Panels.GetCurrentPanel() as ModuleUIShop).OrNull()?.ClickFirstTab();
        }),
        [GachaPanel] = new("gacha", 3, OnPressed: open =>
        {
            open();
            (MainMenuCanvas.Instance!.Panels.GetCurrentPanel() as ModuleUIGacha).OrNull()?.ClickFirstTab();
        }),
        [AdRewardSeries] = new("ads", 17),
        [DailyReward] = new("daily_reward"),
        [QuestScreen] = new("quest", 7, OnPressed: open =>
        {
            if (DataAccountPlayer.PlayerQuest is not { IsOutdated: true }) open();
            else ModuleUIWaiting.WaitFor(answered => AccountDataHandler.RequestParts(answered, PlayerDataType.QUEST), open);
        }),
        [DailyDungeonScreen] = new("daily_dungeon", 10, OnPressed: open =>
        {
            MenuSignals.DailyDungeonOpened.Post();
            open();
        }),
        [SurvivalScreen] = new("survival", 11),
        [TowerScreen] = new(RequiredSeason: GameEventType.TOWER),
        [ArenaScreen] = new(RequiredSeason: GameEventType.ARENA, OnPressed: open => ModuleUIBindingPopupBlock.RequireBoundAccount(() =>
        {
            LogPress("arena", 9);
            open();
        })),
        [GuildScreen] = new(OnPressed: open =>
        {
            if (DataAccountPlayer.PlayerGuild is not { } guild) Toasts.Show("not_available".Localize());
            else if (!guild.NeedsUpdate) open();
            else ModuleUIWaiting.WaitFor(answered => AccountDataHandler.RequestParts(answered, PlayerDataType.GUILD_BASIC_INFO), open);
        }),
        // In some weeks, all running events have their own screens, and the common event screen would be empty.
        [EventScreen] = new(IsVisible: () =>
            Times.IsAnyEventRunning() && LiveEventExtensions.WithPageOn(EventScreen).Any(liveEvent => liveEvent.ActiveContext is not null), OnPressed: open =>
        {
            LogPress("event", 2);
            open();
        }),
        [CustomPack] = new("flash_sale"),
        [WeeklyShop] = new(IsVisible: () => GameAssetPaths.WeeklyShopUnlockData.Get()!.IsOpen),
        // The following events and offers start at a different time for each player.
        [EventPetScreen] = new(IsVisible: () => LiveEvents.PetBingo.ActiveContext is not null),
        [StarterPack] = new("starter_pack", IsVisible: () => PackFamily.StarterPacks.IsOffered(PlayerContext.Local)),
        [FlashSale] = new("flash_sale", IsVisible: () => PackFamily.FlashSales.IsOffered(PlayerContext.Local)),
        [FirstPurchasePack] = new("first_purchase", 21, IsVisible: () => DataAccountPlayer.PlayerSpecialOffer?.IsFirstPurchaseGiftSent == false),
        [FlashSale3] = new("flash_sale", IsVisible: () => PackFamily.GroupedFlashSales.IsOffered(PlayerContext.Local)),
        [StarterPack2] = new("starter_pack_2", IsVisible: () => PackFamily.SelectableStarterPacks.IsOffered(PlayerContext.Local)),
        [StarterWeaponOffer] = new(IsVisible: () => PackFamily.StarterWeapons.IsOffered(PlayerContext.Local)
            || DataAccountPlayer.PlayerStarterWeapon?.HasRewardsLeft(DataAccountPlayer.Rules) == true),
        [StarterPurchaseRewards] = new(IsVisible: () =>
            LiveEvents.StarterAccumulation is { TypedProgress.StartTime: > 0 and var startTime, ActiveContext: { } run }
            && run.Now < startTime + (run.Get(AssetPaths.StarterAccumulationStart)?.Content.Duration ?? 0)),
        [FullSetOffer] = new(IsVisible: () => PackFamily.FullSets.IsOffered(PlayerContext.Local)),
        [SkinPackAfterStarterPack] = new(IsVisible: () => PackFamily.StarterCostumes.IsOffered(PlayerContext.Local)),
        [HeroWeaponOffer] = new(IsVisible: () => PackFamily.HeroWeapons.IsOffered(PlayerContext.Local)),
        [DailyEnhanceOffer] = new(IsVisible: () => PackFamily.EnhanceOffers.IsOffered(PlayerContext.Local)),
        [GemPiggyBank] = new(IsVisible: () => PiggyBank.Gem.NextPack(PlayerContext.Local) is not null),
        [GoldPiggyBank] = new(IsVisible: () => PiggyBank.Gold.NextPack(PlayerContext.Local) is not null),
        [EventDeraZududedPassScreen] = new(IsVisible: () => DataAccountPlayer.PlayerDeraZududedPass is not null
            && DataAccountPlayer.ServerFeatureManager.IsOpen(FeatureType.DERA_ZUDUDED_PASS)),
        [EventBossTrialMenuScreen] = new(IsVisible: () => GameAssetPaths.EventTrialBossUnlockData.Get()!.IsOpen, HiddenMessageKey: TextKeys.TRIAL_BOSS_UNLOCK,
            OnPressed: open =>
        {
            if (Times.GetRun(GameEventType.EVENT_BOSS_TRIAL) is { } trial) EventBossTrialHandler.RequestQuests(trial.Season);
            open();
        }),
    };

    private static PlayerEventTimes Times => DataAccountPlayer.PlayerEventTimes;

    public static FeatureButtonRules For(PanelType panel) => All.GetValueOrDefault(panel, Default);

    public static void LogPress(string name, int id) => AnalyticsEvents.ButtonClick.LogEvent("main_menu", name, id);
}
