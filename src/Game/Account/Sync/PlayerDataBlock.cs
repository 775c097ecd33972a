/*
 * Maps each stored part of the account to a pair of functions: one parses the part out of the
 * message, the other puts the result into the account. The two run at different times.
 * PlayerDataInbound looks up the entry with Of and calls Read while it goes through the buffer,
 * and the parsed objects are installed after that, once the answer is known to be a success. Most
 * entries come from Create or CreateStored, and the guild entries bring their own readers. The
 * table is complete once the static constructor has added the lands.
 */
namespace Eightfold;

/// <summary>
/// Reads one part of the account from a message and installs it in <see cref="DataAccountPlayer"/>. A new part needs an
/// entry here; parts without one are skipped.
/// </summary>
internal sealed record PlayerDataBlock(Func<ByteBuf, object> Read, Action<object> Install)
{
    /// <summary>Seconds until the data of Survival and Survival 2 counts as outdated.</summary>
    private const int SurvivalCacheSeconds = 60;

    /// <summary>
    /// The functions run when a part arrives, not when the table is built, so times and old records
    /// are those of that moment. Survival data installed at second 1000 expires at 1060 and needs a
    /// reload from 1061, unless a refresh is demanded earlier.
    /// </summary>
    private static readonly Dictionary<PlayerDataType, PlayerDataBlock> All = new()
    {
        [PlayerDataType.BASIC_INFO] = Create<PlayerBasicInfo>(InstallBasicInfo),
        [PlayerDataType.HERO_COLLECTION] = CreateStored<PlayerHeroes>(heroes => heroes.Init()),
        [PlayerDataType.INVENTORY] = CreateStored<PlayerInventory>(),
        [PlayerDataType.CAMPAIGN] = CreateStored<PlayerCampaign>(_ => AccountSignals.TrainingChanged.Post()),
        [PlayerDataType.MAIL] = CreateStored<PlayerMailbox>(),
        [PlayerDataType.FRIEND] = CreateStored<PlayerFriendBox>(friends => friends.ReceivedTime = GameManager.GetCurrentTime()),
        [PlayerDataType.CHAT_PUBLIC] = CreateStored<PlayerChatPublic>(),
        [PlayerDataType.CHAT_PRIVATE] = CreateStored<PlayerChatPrivate>(),
        [PlayerDataType.QUEST] = CreateStored<PlayerQuest>(),
        [PlayerDataType.ACHIEVEMENT] = CreateStored<PlayerAchievement>(),
        [PlayerDataType.STATISTICS] = CreateStored<PlayerStatistics>(statistics => statistics.ReceivedTime = GameManager.GetCurrentTime()),
        [PlayerDataType.SHOP] = CreateStored<PlayerShop>(),
        [PlayerDataType.DAILY_LOGIN] = CreateStored<PlayerDailyLogin>(),
        [PlayerDataType.DAILY_DUNGEON] = CreateStored<PlayerDailyDungeon>(),
        [PlayerDataType.SURVIVAL] = CreateStored<PlayerSurvival>(run => run.ExpireAfter(SurvivalCacheSeconds)),
        [PlayerDataType.SPECIAL_OFFER] = CreateStored<PlayerSpecialOffer>(),
        [PlayerDataType.STARTER_PACK] = CreateStored<PlayerStarterPack>(offer => offer.IsSeen = HasSeen(PanelType.StarterPack, offer.StartTime)),
        [PlayerDataType.FLASH_SALE] =
            CreateStored<PlayerFlashSale>(offer => offer.IsSeen = HasSeen(PanelType.FlashSale, offer.StartTimes.Values.DefaultIfEmpty().Max())),
        [PlayerDataType.STARTER_PACK_SKIN] =
            CreateStored<PlayerStarterPackSkin>(offer => offer.IsSeen = HasSeen(PanelType.SkinPackAfterStarterPack, offer.StartTime)),
        [PlayerDataType.ARENA] = Create<PlayerArena>(record =>
        {
            // This flag was set by a separate notification and isn't part of the message.
            record.WasAttacked = DataAccountPlayer.PlayerArena?.WasAttacked == true;
            // The old record may be replaced only after its flag was copied. If there was none,
            // the flag becomes false.
            DataAccountPlayer.PlayerArena = record;
        }),
        [PlayerDataType.ADS_MAIN] = CreateStored<PlayerAds>(),
        [PlayerDataType.TOWER] = CreateStored<PlayerTower>(),
        [PlayerDataType.SURVIVAL2] = CreateStored<PlayerSurvival2>(run => run.ExpireAfter(SurvivalCacheSeconds)),
        [PlayerDataType.PET_COLLECTION] = CreateStored<PlayerPets>(),
        [PlayerDataType.GUILD_BASIC_INFO] = new(PlayerGuild.Read, record => DataAccountPlayer.PlayerGuild = (PlayerGuild)record),
        [PlayerDataType.GUILD_APPLICATION] = new(GuildApplicationList.Read,
            record => DataAccountPlayer.GuildApplicationList = (GuildApplicationList)record),
        [PlayerDataType.PET_BINGO] = Create<PlayerPetBingoEvent>(record => DataAccountPlayer.PlayerPetBingoEvent = record),
        [PlayerDataType.EVENT_TIME] = Create<PlayerEventTimes>(record => DataAccountPlayer.PlayerEventTimes = record),
        [PlayerDataType.SERVER_FEATURE] = Create<List<ServerFeature>>(record => DataAccountPlayer.ServerFeatureManager.ServerFeatures = record),
        [PlayerDataType.DERA_ZUDUDED_PASS] = Create<PlayerDeraZududedPass>(record => LiveEvents.DeraZududedPass.TypedProgress = record),
        [PlayerDataType.LIFETIME_PACK] = CreateStored<PlayerLifetimePack>(),
        [PlayerDataType.STARTER_WEAPON] = CreateStored<PlayerStarterWeapon>(),
        [PlayerDataType.FLASH_SALE_3] = CreateStored<PlayerFlashSale3>(),
        [PlayerDataType.STARTER_PACK_2] = CreateStored<PlayerStarterPack2>(offer => offer.IsSeen = HasSeen(PanelType.StarterPack2, offer.StartTime)),
        [PlayerDataType.SKIP_AD] = CreateStored<PlayerSkipAdOffer>(),
        [PlayerDataType.FULL_SET_OFFER] = CreateStored<PlayerFullSetOffer>(offer => offer.IsSeen = HasSeen(PanelType.FullSetOffer, startTime: 0)),
        [PlayerDataType.HERO_WEAPON_OFFER] = CreateStored<PlayerHeroWeaponOffer>(offer =>
            offer.IsPopupPending = !HasSeen(PanelType.HeroWeaponOffer, offer.StartTimes.Values.DefaultIfEmpty().Max())),
        [PlayerDataType.DAILY_ENHANCE_PACK] =
            CreateStored<PlayerDailyEnhanceOffer>(offer => offer.IsPopupPending = !HasSeen(PanelType.DailyEnhanceOffer, offer.StartTime)),
    };

    /// <summary>
    /// Field initializers run before this body, so the table already exists here.
    /// </summary>
    static PlayerDataBlock()
    {
        // Add throws on a key that is already present, so a land's type must not have an entry
        // above or belong to a second land. Each function keeps the land of its own pass through
        // the loop.
        foreach (var land in Land.HeroLands)
            All.Add(land.ProgressDataType, Create<PlayerLand>(record => DataAccountPlayer.HeroLands[land.ProgressDataType] = record));
    }

    /// <summary>Returns the entry for a part of the account; null for parts that the client doesn't store.</summary>
    public static PlayerDataBlock? Of(PlayerDataType type) => All.GetValueOrDefault(type);

    /// <summary>
    /// Offers with several start times pass the latest: 100 and 250 give 250. DefaultIfEmpty turns
    /// an empty list into 0, where Max alone would throw. Some entries store the result as IsSeen,
    /// others store its opposite as IsPopupPending.
    /// </summary>
    private static bool HasSeen(PanelType offer, long startTime) => PlayerLocalData.Instance.HasSeenOfferToday(offer, startTime);

    /// <summary>
    /// The table holds parts of many types, so they travel as object. The cast works only if
    /// Install gets what Read of the same entry returned.
    /// </summary>
    private static PlayerDataBlock Create<T>(Action<T> install) where T : class => new(buffer => buffer.GetJson<T>(), record => install((T)record));

    /// <param name="onStored">Called after the part was stored.</param>
    private static PlayerDataBlock CreateStored<T>(Action<T>? onStored = null) where T : class => Create<T>(record =>
    {
        // Storing comes first, so that a listener to a signal posted by onStored, as for the
        // campaign, finds the new part in the account.
        DataAccountPlayer.Set(record);
        onStored?.Invoke(record);
    });

    /// <summary>
    /// Replaces the basic info but keeps its ReactivePlayerInfo, so that whoever holds that object
    /// goes on seeing the current values.
    /// </summary>
    private static void InstallBasicInfo(PlayerBasicInfo record)
    {
        // Has to be read before the new record is stored, as it is carried over from the info held
        // until now. Account.Info must not be null here.
        var reactiveInfo = DataAccountPlayer.Account.Info.ReactivePlayerInfo;
        DataAccountPlayer.PlayerBasicInfo = record;
        // On the first load there is nothing to carry over, so a new object is built from the
        // record. It has the values already, which is why the next line notifies only an object
        // that was kept.
        record.ReactivePlayerInfo = reactiveInfo ?? new ReactivePlayerInfo(record);
        reactiveInfo?.OnInfoChanged(record);
        // The server id also goes into the device's settings, outside the account data held in
        // memory.
        World.Device.Settings.Set("player_server", record.ServerId);
    }
}
