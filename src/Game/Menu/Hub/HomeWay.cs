using static Eightfold.MainMenuPanelType;

namespace Eightfold;

/// <summary>Special rules of a button on the home screen, in addition to the settings in its template.</summary>
/// <param name="Name">Name of the button for analytics, logged when it is pressed; null for no event.</param>
/// <param name="Id">Id of the button for analytics.</param>
/// <param name="Season">Event that has to be scheduled. Before that, a press tells that the feature is coming soon.</param>
/// <param name="IsThere">Condition for the button to be visible; null for always.</param>
/// <param name="Absent">Text key of the message if the feature is opened from elsewhere while its button is hidden.</param>
/// <param name="Enter">
/// Called when the button is pressed, with the action that opens the screen. It can prepare something first, or open
/// another screen instead.
/// </param>
internal sealed record HomeWay(
    string? Name = null, int Id = 0, GameEventType? Season = null, Func<bool>? IsThere = null, string Absent = "not_have_any_event_active",
    Action<Action>? Enter = null)
{
    private static readonly HomeWay Plain = new();

    private static readonly Dictionary<MainMenuPanelType, HomeWay> All = new()
    {
        [CampaignScreen] = new("story", 8, Enter: open =>
        {
            // If there is a second world, the player first chooses one.
            if (DataAccountPlayer.ServerFeatureManager.IsOpen(FeatureType.WORLD_2))
                MainMenuCanvas.Open(WorldMapScreen);
            else open();
            MenuSignals.OpenCampaign.Post();
        }),
        [CharacterSelectScreen] = new("hero", 5),
        [EquipmentScreen] = new("inventory", 6),
        [ShopScreen] = new("shop", 4, Enter: open =>
        {
            open();
            (MainMenuCanvas.Instance!.ControllerPanel.GetCurrentPanel() as ModuleUIShop).OrNull()?.ClickFirstTab();
        }),
        [GachaPanel] = new("gacha", 3, Enter: open =>
        {
            open();
            (MainMenuCanvas.Instance!.ControllerPanel.GetCurrentPanel() as ModuleUIGacha).OrNull()?.ClickFirstTab();
        }),
        [HomeAds] = new("ads", 17),
        [DailyReward] = new("daily_reward"),
        [QuestScreen] = new("quest", 7, Enter: open =>
        {
            if (DataAccountPlayer.PlayerQuest is not { IsOutdated: true }) open();
            else ModuleUIWaiting.WaitFor(answered => AccountDataHandler.GetPlayerData(answered, PlayerDataType.QUEST), open);
        }),
        [DailyDungeonScreen] = new("daily_dungeon", 10, Enter: open =>
        {
            MenuSignals.OpenDailyDungeon.Post();
            open();
        }),
        [SurvivalScreen] = new("survival", 11),
        [TowerScreen] = new(Season: GameEventType.TOWER),
        [ArenaScreen] = new(Season: GameEventType.ARENA, Enter: open => ModuleUIBindingPopupBlock.Pass(() =>
        {
            Note("arena", 9);
            open();
            MenuSignals.OpenArenaScreen.Post();
        })),
        [GuildScene] = new(Enter: open =>
        {
            if (DataAccountPlayer.PlayerGuild is not { } guild) AndroidUtils.ShowToast("not_available".Localize());
            else if (!guild.IsNeedUpdate) open();
            else ModuleUIWaiting.WaitFor(answered => AccountDataHandler.GetPlayerData(answered, PlayerDataType.GUILD_BASIC_INFO), open);
        }),
        // In some weeks, all running events have their own screens, and the common event screen would be empty.
        [EventScreen] = new(IsThere: () => Times.IsActiveAnyEvent() && OwnEvents.On(EventScreen).Any(live => live.Now is not null), Enter: open =>
        {
            Note("event", 2);
            open();
        }),
        [CustomPack] = new("flash_sale"),
        [WeeklyShop] = new(IsThere: () => GameLoaders.WeeklyShopUnlockData.Get()!.IsOpen),
        // The following events and offers start at a different time for each player.
        [EventPetScreen] = new(IsThere: () => LiveEvents.PetBingo.Now is not null),
        [StarterPack] = new("starter_pack", IsThere: () => PurchaseFamily.StarterPacks.IsOffered(PlayerContext.Local)),
        [FlashSale] = new("flash_sale", IsThere: () => PurchaseFamily.FlashSales.IsOffered(PlayerContext.Local)),
        [FirstPurchasePack] = new("first_purchase", 21, IsThere: () => DataAccountPlayer.PlayerSpecialOffer?.IsClaimFirstPurchase == false),
        [FlashSale3] = new("flash_sale", IsThere: () => PurchaseFamily.FlashSales3.IsOffered(PlayerContext.Local)),
        [StarterPack2] = new("starter_pack_2", IsThere: () => PurchaseFamily.StarterPacks2.IsOffered(PlayerContext.Local)),
        [StarterWeapon] = new(IsThere: () => PurchaseFamily.StarterWeapons.IsOffered(PlayerContext.Local)
            || DataAccountPlayer.PlayerStarterWeapon?.HasRewardsLeft(DataAccountPlayer.Rules) == true),
        [StarterAccumulation] = new(IsThere: () => LiveEvents.StarterAccumulation is { Player.TimeOpenPack: > 0 and var planted, Now: { } now }
            && now.Now < planted + (now.Get(Loaders.StarterAccumulationConditionData)?.Content.Duration ?? 0)),
        [FullSetOffer] = new(IsThere: () => PurchaseFamily.FullSets.IsOffered(PlayerContext.Local)),
        [SkinPackAfterStarterPack] = new(IsThere: () => PurchaseFamily.StarterSkins.IsOffered(PlayerContext.Local)),
        [HeroWeaponOffer] = new(IsThere: () => PurchaseFamily.HeroWeapons.IsOffered(PlayerContext.Local)),
        [DailyEnhanceOffer] = new(IsThere: () => PurchaseFamily.DailyEnhance.IsOffered(PlayerContext.Local)),
        [EventPiggyBank] = new(IsThere: () => PiggyBank.Gem.Next(PlayerContext.Local) is not null),
        [EventPiggyBankGold] = new(IsThere: () => PiggyBank.Gold.Next(PlayerContext.Local) is not null),
        [EventDeraZududedPassScreen] = new(IsThere: () => DataAccountPlayer.PlayerDeraZududedPass is not null
            && DataAccountPlayer.ServerFeatureManager.IsOpen(FeatureType.DERA_ZUDUDED_PASS)),
        [EventBossTrialMenuScreen] = new(IsThere: () => GameLoaders.EventTrialBossUnlockData.Get()!.IsOpen, Absent: Keys.TRIAL_BOSS_UNLOCK, Enter: open =>
        {
            if (Times.GetEventTime(GameEventType.EVENT_BOSS_TRIAL) is { } trial) EventBossTrialHandler.RequestQuestBossTrial(trial.Season);
            open();
        }),
    };

    private static PlayerEventTimes Times => DataAccountPlayer.PlayerEventTimes;

    public static HomeWay To(MainMenuPanelType panel) => All.GetValueOrDefault(panel, Plain);

    public static void Note(string name, int id) => AnalyticsEvents.ButtonClick.Note("main_menu", name, id);
}
