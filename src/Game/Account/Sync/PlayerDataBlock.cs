namespace Eightfold;

/// <summary>
/// How a part of the account is read and taken over. A feature that keeps a part adds its line; what has none is read
/// past.
/// </summary>
internal sealed record PlayerDataBlock(Func<ByteBuf, object> Read, Action<object> Install)
{
    private const int FirstTutorialStep = 1000;
    private const int TutorialTracking = 200;

    /// <summary>Seconds until a screen wants these anew.</summary>
    private const int GoodFor = 60;

    private static readonly Dictionary<PlayerDataType, PlayerDataBlock> All = new()
    {
        [PlayerDataType.BASIC_INFO] = For<PlayerBasicInfo>(InstallBasicInfo),
        [PlayerDataType.HERO_COLLECTION] = For<PlayerHeroes>(InstallHeroes),
        [PlayerDataType.INVENTORY] = For<PlayerInventory>(InstallInventory),
        [PlayerDataType.CAMPAIGN] = For<PlayerCampaign>(InstallCampaign),
        [PlayerDataType.MAIL] = For<PlayerMailbox>(record => DataAccountPlayer.PlayerMailbox = record),
        [PlayerDataType.FRIEND] = For<PlayerFriendBox>(record =>
        {
            record.LastTimeGetData = GameManager.GetCurrentTime();
            DataAccountPlayer.PlayerFriendBox = record;
        }),
        [PlayerDataType.QUEST] = For<PlayerQuest>(record => DataAccountPlayer.PlayerQuest = record),
        [PlayerDataType.ACHIEVEMENT] = For<PlayerAchievement>(record => DataAccountPlayer.PlayerAchievement = record),
        [PlayerDataType.STATISTICS] = For<PlayerStatistics>(record =>
        {
            record.TimeGetStatistic = GameManager.GetCurrentTime();
            DataAccountPlayer.PlayerStatistics = record;
        }),
        [PlayerDataType.SHOP] = For<PlayerShop>(record => DataAccountPlayer.PlayerShop = record),
        [PlayerDataType.DAILY_LOGIN] = For<PlayerDailyLogin>(record => DataAccountPlayer.PlayerDailyLogin = record),
        [PlayerDataType.DAILY_DUNGEON] = For<PlayerDailyDungeon>(record => DataAccountPlayer.PlayerDailyDungeon = record),
        [PlayerDataType.SURVIVAL] = For<PlayerSurvival>(record =>
        {
            record.SetTimeGetData(GoodFor);
            DataAccountPlayer.PlayerSurvival = record;
        }),
        [PlayerDataType.SPECIAL_OFFER] = For<PlayerSpecialOffer>(record => DataAccountPlayer.PlayerSpecialOffer = record),
        [PlayerDataType.ARENA] = For<PlayerArena>(record => DataAccountPlayer.PlayerArena = record),
        [PlayerDataType.ADS_MAIN] = For<PlayerAds>(record => DataAccountPlayer.PlayerAds = record),
        [PlayerDataType.TOWER] = For<PlayerTower>(record => DataAccountPlayer.PlayerTower = record),
        [PlayerDataType.SURVIVAL2] = For<PlayerSurvival2>(record =>
        {
            record.SetTimeGetData(GoodFor);
            DataAccountPlayer.PlayerSurvival2 = record;
        }),
        [PlayerDataType.PET_COLLECTION] = For<PlayerPets>(InstallPets),
        [PlayerDataType.GUILD_BASIC_INFO] = new(PlayerGuild.Read, record => DataAccountPlayer.PlayerGuild = (PlayerGuild)record),
        [PlayerDataType.GUILD_APPLICATION] = new(PlayerGuildApplication.Read, record => DataAccountPlayer.PlayerGuildApplication = (PlayerGuildApplication)record),
        [PlayerDataType.PET_BINGO] = For<PlayerPetBingoEvent>(record =>
        {
            DataAccountPlayer.PlayerPetBingoEvent = record;
            LiveEventSignals.SyncEventPetBingoCompleted.Post();
        }),
        [PlayerDataType.EVENT_TIME] = For<PlayerEventTimes>(InstallCalendar),
        [PlayerDataType.SERVER_FEATURE] = For<List<ServerFeature>>(record => DataAccountPlayer.ServerFeatureManager.ServerFeatures = record),
        [PlayerDataType.DERA_ZUDUDED_PASS] = For<PlayerDeraZududedPass>(record => DataAccountPlayer.PlayerDeraZududedPass = record),
        [PlayerDataType.VIDEVU_BOOST] = ForLand<PlayerHeroBoostVidevu>(PlayerDataType.VIDEVU_BOOST),
        [PlayerDataType.RUZIRO_BOOST] = ForLand<PlayerHeroBoostRuziro>(PlayerDataType.RUZIRO_BOOST),
        [PlayerDataType.RAREDU_BOOST] = ForLand<PlayerHeroBoostRaredu>(PlayerDataType.RAREDU_BOOST),
        [PlayerDataType.ZEZOZIR_BOOST] = ForLand<PlayerHeroBoostZezozir>(PlayerDataType.ZEZOZIR_BOOST),
        [PlayerDataType.RUDEVAV_BOOST] = ForLand<PlayerHeroBoostRudevav>(PlayerDataType.RUDEVAV_BOOST),
        [PlayerDataType.DERA_ZUDUDED_BOOST] = ForLand<PlayerHeroBoostDeraZududed>(PlayerDataType.DERA_ZUDUDED_BOOST),
        [PlayerDataType.STARTER_WEAPON] = For<PlayerStarterWeapon>(record => DataAccountPlayer.PlayerStarterWeapon = record),
        [PlayerDataType.FULL_SET_OFFER] = For<PlayerFullSetOffer>(record => DataAccountPlayer.PlayerFullSetOffer = record),
        [PlayerDataType.HERO_WEAPON_OFFER] = For<PlayerHeroWeaponOffer>(record => DataAccountPlayer.PlayerHeroWeaponOffer = record),
        [PlayerDataType.DAILY_ENHANCE_PACK] = For<PlayerDailyEnhanceOffer>(record => DataAccountPlayer.PlayerDailyEnhanceOffer = record),
    };

    private static ResourcesUtil Routes => ResourcesUtil.Instance;

    /// <summary>Null for a part that the client doesn't keep.</summary>
    public static PlayerDataBlock? Of(PlayerDataType type) => All.GetValueOrDefault(type);

    private static PlayerDataBlock For<T>(Action<T> install) where T : class => new(buffer => buffer.GetJson<T>(), record => install((T)record));

    private static PlayerDataBlock ForLand<T>(PlayerDataType type) where T : PlayerLand => For<T>(record => DataAccountPlayer.PlayerHeroBoosts[type] = record);

    private static void InstallBasicInfo(PlayerBasicInfo record)
    {
        record.ReactivePlayerInfo = DataAccountPlayer.PlayerBasicInfo?.ReactivePlayerInfo;
        DataAccountPlayer.PlayerBasicInfo = record;
        Routes.InitRewardReceiver(record, TypeResources.Money, TypeResources.Avatar);
        Routes.InitCostDeduct(record, TypeResources.Money);
        record.InitReactiveMoney();
        if (record.TutorialStep < FirstTutorialStep)
        {
            NetworkController.PlayerDataHandler!.ChangeTutorialStep(FirstTutorialStep, isSkip: false, TutorialTracking, callback: null);
            record.TutorialStep = FirstTutorialStep;
        }
        TutorialManager.Instance.LoadLastStep(record.TutorialStep);
        World.Device.Settings.Set("player_server", record.Server);
    }

    private static void InstallHeroes(PlayerHeroes record)
    {
        DataAccountPlayer.PlayerHeroes = record;
        record.Init();
        Routes.InitRewardReceiver(record, TypeResources.Hero, TypeResources.HeroExp);
        Routes.InitCostDeduct(record, TypeResources.Hero);
    }

    private static void InstallInventory(PlayerInventory record)
    {
        DataAccountPlayer.PlayerInventory = record;
        record.InitInventoryCapacity();
        Routes.InitRewardReceiver(record, PlayerInventory.Kept);
        Routes.InitCostDeduct(record, PlayerInventory.Kept);
    }

    private static void InstallPets(PlayerPets record)
    {
        DataAccountPlayer.PlayerPets = record;
        Routes.InitRewardReceiver(record, TypeResources.Pet, TypeResources.PetEgg, TypeResources.FoodPet);
        Routes.InitCostDeduct(record, TypeResources.PetEgg, TypeResources.FoodPet);
    }

    private static void InstallCalendar(PlayerEventTimes record)
    {
        DataAccountPlayer.PlayerEventTimes = record;
        NetworkController.GameEventHandler?.RefreshAllActiveDataEvent();
    }

    private static void InstallCampaign(PlayerCampaign record)
    {
        DataAccountPlayer.PlayerCampaign = record;
        AccountSignals.ChangeTrainingInfo.Post();
    }
}
