namespace Eightfold;

/// <summary>
/// The client's copy of the account. Each part is null until the server has sent it, and is replaced by a new object
/// whenever it is received again. So read it here each time instead of keeping a reference.
/// </summary>
public static class DataAccountPlayer
{
    private static readonly Dictionary<Type, object?> Parts = [];

    /// <summary>Null before the account was loaded. To read it, use <see cref="Account"/>, whose parts are never null.</summary>
    public static PlayerBasicInfo? PlayerBasicInfo { get => Get<PlayerBasicInfo>(); set => Set(value); }

    public static PlayerHeroes? PlayerHeroes { get => Get<PlayerHeroes>(); set => Set(value); }

    public static PlayerInventory? PlayerInventory { get => Get<PlayerInventory>(); set => Set(value); }

    public static PlayerPets? PlayerPets { get => Get<PlayerPets>(); set => Set(value); }

    public static PlayerCampaign? PlayerCampaign { get => Get<PlayerCampaign>(); set => Set(value); }

    public static PlayerMailbox? PlayerMailbox { get => Get<PlayerMailbox>(); set => Set(value); }

    public static PlayerFriendBox? PlayerFriendBox { get => Get<PlayerFriendBox>(); set => Set(value); }

    public static PlayerChatPublic? PlayerChatPublic { get => Get<PlayerChatPublic>(); set => Set(value); }

    public static PlayerChatPrivate? PlayerChatPrivate { get => Get<PlayerChatPrivate>(); set => Set(value); }

    public static PlayerGuild? PlayerGuild { get => Get<PlayerGuild>(); set => Set(value); }

    public static GuildApplicationList? GuildApplicationList { get => Get<GuildApplicationList>(); set => Set(value); }

    public static PlayerQuest? PlayerQuest { get => Get<PlayerQuest>(); set => Set(value); }

    public static PlayerAchievement? PlayerAchievement { get => Get<PlayerAchievement>(); set => Set(value); }

    public static PlayerStatistics? PlayerStatistics { get => Get<PlayerStatistics>(); set => Set(value); }

    public static PlayerShop? PlayerShop { get => Get<PlayerShop>(); set => Set(value); }

    public static PlayerDailyLogin? PlayerDailyLogin { get => Get<PlayerDailyLogin>(); set => Set(value); }

    public static PlayerDailyDungeon? PlayerDailyDungeon { get => Get<PlayerDailyDungeon>(); set => Set(value); }

    public static PlayerSurvival? PlayerSurvival { get => Get<PlayerSurvival>(); set => Set(value); }

    public static PlayerSurvival2? PlayerSurvival2 { get => Get<PlayerSurvival2>(); set => Set(value); }

    public static PlayerTower? PlayerTower { get => Get<PlayerTower>(); set => Set(value); }

    public static PlayerArena? PlayerArena { get => Get<PlayerArena>(); set => Set(value); }

    public static PlayerAds? PlayerAds { get => Get<PlayerAds>(); set => Set(value); }

    public static PlayerLifetimePack? PlayerLifetimePack { get => Get<PlayerLifetimePack>(); set => Set(value); }

    public static PlayerStarterPack? PlayerStarterPack { get => Get<PlayerStarterPack>(); set => Set(value); }

    public static PlayerFlashSale? PlayerFlashSale { get => Get<PlayerFlashSale>(); set => Set(value); }

    public static PlayerSpecialOffer? PlayerSpecialOffer { get => Get<PlayerSpecialOffer>(); set => Set(value); }

    public static PlayerStarterWeapon? PlayerStarterWeapon { get => Get<PlayerStarterWeapon>(); set => Set(value); }

    public static PlayerFlashSale3? PlayerFlashSale3 { get => Get<PlayerFlashSale3>(); set => Set(value); }

    public static PlayerStarterPack2? PlayerStarterPack2 { get => Get<PlayerStarterPack2>(); set => Set(value); }

    public static PlayerSkipAdOffer? PlayerSkipAdOffer { get => Get<PlayerSkipAdOffer>(); set => Set(value); }

    public static PlayerFullSetOffer? PlayerFullSetOffer { get => Get<PlayerFullSetOffer>(); set => Set(value); }

    public static PlayerHeroWeaponOffer? PlayerHeroWeaponOffer { get => Get<PlayerHeroWeaponOffer>(); set => Set(value); }

    public static PlayerDailyEnhanceOffer? PlayerDailyEnhanceOffer { get => Get<PlayerDailyEnhanceOffer>(); set => Set(value); }

    public static PlayerPetBingoEvent? PlayerPetBingoEvent { get => LiveEvents.PetBingo.TypedProgress; set => LiveEvents.PetBingo.TypedProgress = value; }

    public static PlayerDeraZududedPass? PlayerDeraZududedPass => LiveEvents.DeraZududedPass.TypedProgress;

    /// <summary>Progress in the heroes' lands, which are additional campaigns for one hero each.</summary>
    public static Dictionary<PlayerDataType, PlayerLand> HeroLands { get; } = [];

    /// <summary>Progress in live events. The type of each object depends on the event; see <see cref="LiveEventExtensions"/>.</summary>
    public static Dictionary<GameEventType, object> PlayerEvents { get; } = [];

    /// <summary>
    /// Number of purchases by all players of the server together, by pack id. Only contains packs with a limited stock
    /// for the whole server. Replaced whenever the server sends it.
    /// </summary>
    public static Dictionary<int, int> ServerWidePurchases { get; internal set; } = [];

    /// <summary>Cached leaderboards.</summary>
    public static LeaderboardCache Leaderboards { get; private set; } = new();

    /// <summary>Schedule of the live events. Empty until it was received.</summary>
    public static PlayerEventTimes PlayerEventTimes { get; set; } = new();

    public static ServerFeatureManager ServerFeatureManager { get; } = new();

    /// <summary>Gives the rules that are shared with the server access to the account.</summary>
    public static IAccount Account { get; } = new ClientAccount(Parts, HeroLands);

    /// <summary>Snapshot of the account. Parts that are received later don't replace the ones in it.</summary>
    internal static IAccount Snapshot => new ClientAccount(new Dictionary<Type, object?>(Parts), new Dictionary<PlayerDataType, PlayerLand>(HeroLands));

    /// <summary>Game rules at the current server time.</summary>
    public static RuleBook Rules => new(World.Assets, GameManager.GetCurrentTime());

    /// <summary>Signs out and deletes the login data of this device.</summary>
    public static void SignOut()
    {
        SocialManager.Instance.SignOut();
        var device = PlayerLocalData.Instance;
        device.ClearAccountData();
        device.IsLoggedOut = true;
        device.Save();
        // The next account may belong to a new player, who should learn to fight without auto-play.
        GameManager.Instance.IsAutoAttackOn = GameManager.Instance.IsAutoSkillOn = false;
    }

    /// <summary>Whether the player owns any of these heroes or costumes.</summary>
    public static bool OwnsAny(params IEnumerable<Resource> rewards) => rewards.Any(reward => reward.Type switch
    {
        ResourceType.Hero => PlayerHeroes?.IsUnlocked(reward.Id) == true,
        ResourceType.Costume => PlayerInventory?.Costumes.Contains(reward.Id) == true,
        _ => false,
    });

    /// <summary>Installs the received parts of the account. If one fails, the others are still installed.</summary>
    internal static void InstallParts(PlayerDataInbound response)
    {
        foreach (var (type, record) in response.Data)
        {
            try
            {
                PlayerDataBlock.Of(type)!.Install(record);
            }
            catch (Exception error)
            {
                Log.Error($"the account's {type} can't be applied: {error}");
                response.FailedParts.Add(type);
            }
        }
    }

    /// <summary>Resets all static state, as if the program had just started.</summary>
    internal static void Reset()
    {
        PlayerLocalData.Unload();
        ClearAccount();
    }

    /// <summary>Removes all data of the account, so that the next login starts without it.</summary>
    internal static void ClearAccount()
    {
        Parts.Clear();
        HeroLands.Clear();
        PlayerEvents.Clear();
        ServerWidePurchases = [];
        Leaderboards = new LeaderboardCache();
        PlayerEventTimes = new PlayerEventTimes();
        ServerFeatureManager.ServerFeatures = [];
    }

    internal static void Set<T>(T? part) where T : class => Parts[typeof(T)] = part;

    private static T? Get<T>() where T : class => (T?)Parts.GetValueOrDefault(typeof(T));
}
