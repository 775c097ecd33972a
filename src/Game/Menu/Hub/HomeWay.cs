using static Eightfold.MainMenuPanelType;

namespace Eightfold;

/// <summary>What a way from the home screen has of its own, beside what its template says.</summary>
/// <param name="Name">What is noted when it is pressed; null for nothing.</param>
/// <param name="Id">The same as a number.</param>
/// <param name="Season">Until this is in the calendar, the feature is yet to come.</param>
/// <param name="IsThere">Who doesn't fulfil this doesn't see it.</param>
/// <param name="Absent">The key of what he is told when something else leads there.</param>
/// <param name="Enter">What comes first. It gets what opens the screen, and may lead elsewhere instead.</param>
internal sealed record HomeWay(
    string? Name = null, int Id = 0, GameEventType? Season = null, Func<bool>? IsThere = null, string Absent = "not_have_any_event_active",
    Action<Action>? Enter = null)
{
    private static readonly HomeWay Plain = new();

    private static readonly Dictionary<MainMenuPanelType, HomeWay> All = new()
    {
        [CampaignScreen] = new("story", 8, Enter: open =>
        {
            // With a second world one chooses first.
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
        // Some weeks bring only events with screens of their own.
        [EventScreen] = new(IsThere: () => Times.IsActiveAnyEvent() && OwnEvents.On(EventScreen).Any(live => live.Now is not null), Enter: open =>
        {
            Note("event", 2);
            open();
        }),
        [CustomPack] = new("flash_sale"),
        [WeeklyShop] = new(IsThere: () => GameLoaders.WeeklyShopUnlockData.Get()!.IsOpen),
        // These begin for each player at his own time.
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
