namespace Eightfold;

/// <summary>
/// Reads one part of the account from a message and installs it in <see cref="DataAccountPlayer"/>. A new part needs an
/// entry here; parts without one are skipped.
/// </summary>
internal sealed record PlayerDataBlock(Func<ByteBuf, object> Read, Action<object> Install)
{
    /// <summary>Seconds until these parts count as outdated.</summary>
    private const int GoodFor = 60;

    private static readonly Dictionary<PlayerDataType, PlayerDataBlock> All = new()
    {
        [PlayerDataType.BASIC_INFO] = For<PlayerBasicInfo>(InstallBasicInfo),
        [PlayerDataType.HERO_COLLECTION] = Keep<PlayerHeroes>(heroes => heroes.Init()),
        [PlayerDataType.INVENTORY] = Keep<PlayerInventory>(),
        [PlayerDataType.CAMPAIGN] = Keep<PlayerCampaign>(_ => AccountSignals.ChangeTrainingInfo.Post()),
        [PlayerDataType.MAIL] = Keep<PlayerMailbox>(),
        [PlayerDataType.FRIEND] = Keep<PlayerFriendBox>(friends => friends.LastTimeGetData = GameManager.GetCurrentTime()),
        [PlayerDataType.CHAT_PUBLIC] = Keep<PlayerChatPublic>(),
        [PlayerDataType.CHAT_PRIVATE] = Keep<PlayerChatPrivate>(),
        [PlayerDataType.QUEST] = Keep<PlayerQuest>(),
        [PlayerDataType.ACHIEVEMENT] = Keep<PlayerAchievement>(),
        [PlayerDataType.STATISTICS] = Keep<PlayerStatistics>(statistics => statistics.ReceivedTime = GameManager.GetCurrentTime()),
        [PlayerDataType.SHOP] = Keep<PlayerShop>(),
        [PlayerDataType.DAILY_LOGIN] = Keep<PlayerDailyLogin>(),
        [PlayerDataType.DAILY_DUNGEON] = Keep<PlayerDailyDungeon>(),
        [PlayerDataType.SURVIVAL] = Keep<PlayerSurvival>(run => run.SetTimeGetData(GoodFor)),
        [PlayerDataType.SPECIAL_OFFER] = Keep<PlayerSpecialOffer>(),
        [PlayerDataType.STARTER_PACK] = Keep<PlayerStarterPack>(offer => offer.HadShow = HasSeen(MainMenuPanelType.StarterPack, offer.TimeStartPack)),
        [PlayerDataType.FLASH_SALE] =
            Keep<PlayerFlashSale>(offer => offer.HadShow = HasSeen(MainMenuPanelType.FlashSale, offer.PackIds.Values.DefaultIfEmpty().Max())),
        [PlayerDataType.STARTER_PACK_SKIN] =
            Keep<PlayerStarterPackSkin>(offer => offer.IsShown = HasSeen(MainMenuPanelType.SkinPackAfterStarterPack, offer.TimeStart)),
        [PlayerDataType.ARENA] = For<PlayerArena>(record =>
        {
            // This flag was set by a separate notification and isn't part of the message.
            record.IsAttacked = DataAccountPlayer.PlayerArena?.IsAttacked == true;
            DataAccountPlayer.PlayerArena = record;
        }),
        [PlayerDataType.ADS_MAIN] = Keep<PlayerAds>(),
        [PlayerDataType.TOWER] = Keep<PlayerTower>(),
        [PlayerDataType.SURVIVAL2] = Keep<PlayerSurvival2>(run => run.SetTimeGetData(GoodFor)),
        [PlayerDataType.PET_COLLECTION] = Keep<PlayerPets>(),
        [PlayerDataType.GUILD_BASIC_INFO] = new(PlayerGuild.Read, record => DataAccountPlayer.PlayerGuild = (PlayerGuild)record),
        [PlayerDataType.GUILD_APPLICATION] = new(PlayerGuildApplication.Read,
            record => DataAccountPlayer.PlayerGuildApplication = (PlayerGuildApplication)record),
        [PlayerDataType.PET_BINGO] = For<PlayerPetBingoEvent>(record => DataAccountPlayer.PlayerPetBingoEvent = record),
        [PlayerDataType.EVENT_TIME] = For<PlayerEventTimes>(record => DataAccountPlayer.PlayerEventTimes = record),
        [PlayerDataType.SERVER_FEATURE] = For<List<ServerFeature>>(record => DataAccountPlayer.ServerFeatureManager.ServerFeatures = record),
        [PlayerDataType.DERA_ZUDUDED_PASS] = For<PlayerDeraZududedPass>(record => LiveEvents.DeraZududedPass.Player = record),
        [PlayerDataType.LIFETIME_PACK] = Keep<PlayerLifetimePack>(),
        [PlayerDataType.STARTER_WEAPON] = Keep<PlayerStarterWeapon>(),
        [PlayerDataType.FLASH_SALE_3] = Keep<PlayerFlashSale3>(),
        [PlayerDataType.STARTER_PACK_2] = Keep<PlayerStarterPack2>(offer => offer.HadShow = HasSeen(MainMenuPanelType.StarterPack2, offer.TimeStart)),
        [PlayerDataType.SKIP_AD] = Keep<PlayerSkipAdOffer>(),
        [PlayerDataType.FULL_SET_OFFER] = Keep<PlayerFullSetOffer>(),
        [PlayerDataType.HERO_WEAPON_OFFER] = Keep<PlayerHeroWeaponOffer>(offer =>
            offer.ShowPopup = !HasSeen(MainMenuPanelType.HeroWeaponOffer, offer.PacksTimeStart.Values.DefaultIfEmpty().Max())),
        [PlayerDataType.DAILY_ENHANCE_PACK] =
            Keep<PlayerDailyEnhanceOffer>(offer => offer.ShowPopup = !HasSeen(MainMenuPanelType.DailyEnhanceOffer, offer.TimeStart)),
    };

    static PlayerDataBlock()
    {
        foreach (var land in Land.HeroLands) All.Add(land.Part, For<PlayerLand>(record => DataAccountPlayer.PlayerHeroBoosts[land.Part] = record));
    }

    /// <summary>Null for parts that the client doesn't store.</summary>
    public static PlayerDataBlock? Of(PlayerDataType type) => All.GetValueOrDefault(type);

    private static bool HasSeen(MainMenuPanelType offer, long began) => PlayerLocalData.Instance.HasSeenToday(offer, began);

    private static PlayerDataBlock For<T>(Action<T> install) where T : class => new(buffer => buffer.GetJson<T>(), record => install((T)record));

    /// <param name="then">Called after the part was stored.</param>
    private static PlayerDataBlock Keep<T>(Action<T>? then = null) where T : class => For<T>(record =>
    {
        DataAccountPlayer.Put(record);
        then?.Invoke(record);
    });

    private static void InstallBasicInfo(PlayerBasicInfo record)
    {
        var view = DataAccountPlayer.Own.Info.ReactivePlayerInfo;
        DataAccountPlayer.PlayerBasicInfo = record;
        record.ReactivePlayerInfo = view ?? new ReactivePlayerInfo(record);
        view?.SetValue(record);
        World.Device.Settings.Set("player_server", record.Server);
    }
}
