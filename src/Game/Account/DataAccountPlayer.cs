namespace Eightfold;

/// <summary>
/// The client's copy of the account. Each part is null until the server has sent it, and is replaced whole when it is
/// sent again: read it here each time and keep no reference.
/// </summary>
public static class DataAccountPlayer
{
    private static readonly Dictionary<Type, object?> Parts = [];

    /// <summary>Whether there is an account yet; what it says is read as <c>Own.Info</c>.</summary>
    public static PlayerBasicInfo? PlayerBasicInfo { get => Get<PlayerBasicInfo>(); set => Put(value); }

    public static PlayerHeroes? PlayerHeroes { get => Get<PlayerHeroes>(); set => Put(value); }

    public static PlayerInventory? PlayerInventory { get => Get<PlayerInventory>(); set => Put(value); }

    public static PlayerPets? PlayerPets { get => Get<PlayerPets>(); set => Put(value); }

    public static PlayerCampaign? PlayerCampaign { get => Get<PlayerCampaign>(); set => Put(value); }

    public static PlayerMailbox? PlayerMailbox { get => Get<PlayerMailbox>(); set => Put(value); }

    public static PlayerFriendBox? PlayerFriendBox { get => Get<PlayerFriendBox>(); set => Put(value); }

    public static PlayerChatPublic? PlayerChatPublic { get => Get<PlayerChatPublic>(); set => Put(value); }

    public static PlayerChatPrivate? PlayerChatPrivate { get => Get<PlayerChatPrivate>(); set => Put(value); }

    public static PlayerGuild? PlayerGuild { get => Get<PlayerGuild>(); set => Put(value); }

    public static PlayerGuildApplication? PlayerGuildApplication { get => Get<PlayerGuildApplication>(); set => Put(value); }

    public static PlayerQuest? PlayerQuest { get => Get<PlayerQuest>(); set => Put(value); }

    public static PlayerAchievement? PlayerAchievement { get => Get<PlayerAchievement>(); set => Put(value); }

    public static PlayerStatistics? PlayerStatistics { get => Get<PlayerStatistics>(); set => Put(value); }

    public static PlayerShop? PlayerShop { get => Get<PlayerShop>(); set => Put(value); }

    public static PlayerDailyLogin? PlayerDailyLogin { get => Get<PlayerDailyLogin>(); set => Put(value); }

    public static PlayerDailyDungeon? PlayerDailyDungeon { get => Get<PlayerDailyDungeon>(); set => Put(value); }

    public static PlayerSurvival? PlayerSurvival { get => Get<PlayerSurvival>(); set => Put(value); }

    public static PlayerSurvival2? PlayerSurvival2 { get => Get<PlayerSurvival2>(); set => Put(value); }

    public static PlayerTower? PlayerTower { get => Get<PlayerTower>(); set => Put(value); }

    public static PlayerArena? PlayerArena { get => Get<PlayerArena>(); set => Put(value); }

    public static PlayerAds? PlayerAds { get => Get<PlayerAds>(); set => Put(value); }

    public static PlayerLifetimePack? PlayerLifetimePack { get => Get<PlayerLifetimePack>(); set => Put(value); }

    public static PlayerStarterPack? PlayerStarterPack { get => Get<PlayerStarterPack>(); set => Put(value); }

    public static PlayerFlashSale? PlayerFlashSale { get => Get<PlayerFlashSale>(); set => Put(value); }

    public static PlayerSpecialOffer? PlayerSpecialOffer { get => Get<PlayerSpecialOffer>(); set => Put(value); }

    public static PlayerStarterWeapon? PlayerStarterWeapon { get => Get<PlayerStarterWeapon>(); set => Put(value); }

    public static PlayerFlashSale3? PlayerFlashSale3 { get => Get<PlayerFlashSale3>(); set => Put(value); }

    public static PlayerStarterPack2? PlayerStarterPack2 { get => Get<PlayerStarterPack2>(); set => Put(value); }

    public static PlayerSkipAdOffer? PlayerSkipAdOffer { get => Get<PlayerSkipAdOffer>(); set => Put(value); }

    public static PlayerFullSetOffer? PlayerFullSetOffer { get => Get<PlayerFullSetOffer>(); set => Put(value); }

    public static PlayerHeroWeaponOffer? PlayerHeroWeaponOffer { get => Get<PlayerHeroWeaponOffer>(); set => Put(value); }

    public static PlayerDailyEnhanceOffer? PlayerDailyEnhanceOffer { get => Get<PlayerDailyEnhanceOffer>(); set => Put(value); }

    public static PlayerPetBingoEvent? PlayerPetBingoEvent { get => LiveEvents.PetBingo.Player; set => LiveEvents.PetBingo.Player = value; }

    public static PlayerDeraZududedPass? PlayerDeraZududedPass => LiveEvents.DeraZududedPass.Player;

    /// <summary>How far the player has come in the lands of the heroes.</summary>
    public static Dictionary<PlayerDataType, PlayerLand> PlayerHeroBoosts { get; } = [];

    /// <summary>How the player stands in the events; <see cref="OwnEvents"/> knows what is what.</summary>
    public static Dictionary<GameEventType, object> PlayerEvents { get; } = [];

    /// <summary>How often each pack was bought that the whole server shares, as it was last heard.</summary>
    public static Dictionary<int, int> BoughtByAll { get; internal set; } = [];

    /// <summary>What is known of the best players, and of the player's own place among them.</summary>
    public static PlayerRanking PlayerRanking { get; private set; } = new();

    /// <summary>Empty until the calendar has come.</summary>
    public static PlayerEventTimes PlayerEventTimes { get; set; } = new();

    public static ServerFeatureManager ServerFeatureManager { get; } = new();

    /// <summary>The same for the rules that client and server share.</summary>
    public static IAccount Own { get; } = new OwnAccount(Parts, PlayerHeroBoosts);

    /// <summary>As it is now: what the server sends from now on doesn't reach it.</summary>
    internal static IAccount Copy => new OwnAccount(new Dictionary<Type, object?>(Parts), new Dictionary<PlayerDataType, PlayerLand>(PlayerHeroBoosts));

    /// <summary>As they are now.</summary>
    public static RuleBook Rules => new(World.Assets, GameManager.GetCurrentTime());

    /// <summary>Logs out on this device.</summary>
    public static void ClearDataLocal()
    {
        SocialManager.Instance.Logout();
        var device = PlayerLocalData.Instance;
        device.Clear();
        device.IsLogOut = true;
        device.Save();
        // Whoever comes next may be new: he learns by fighting himself.
        GameManager.Instance.IsActivedAutoAttack = GameManager.Instance.IsActivedAutoSkill = false;
    }

    /// <summary>Whether one of these is a hero or a costume that the player has already.</summary>
    public static bool CheckHaveCostumeOrHero(params IEnumerable<Resource> rewards) => rewards.Any(reward => reward.Type switch
    {
        TypeResources.Hero => PlayerHeroes?.IsUnlock(reward.Id) == true,
        TypeResources.Costume => PlayerInventory?.ListCostume.Contains(reward.Id) == true,
        _ => false,
    });

    /// <summary>Takes over the parts of the account that came with an answer; one that fails doesn't keep out the others.</summary>
    internal static void SyncData(PlayerDataInbound answer)
    {
        foreach (var (type, record) in answer.Data)
        {
            try
            {
                PlayerDataBlock.Of(type)!.Install(record);
            }
            catch (Exception error)
            {
                Log.Error($"the account's {type} isn't taken over: {error}");
                answer.Broken.Add(type);
            }
        }
    }

    /// <summary>Begins as after the start of the program.</summary>
    internal static void Forget()
    {
        PlayerLocalData.Unload();
        ForgetAccount();
    }

    /// <summary>Leaves nothing of it to whoever logs in next.</summary>
    internal static void ForgetAccount()
    {
        Parts.Clear();
        PlayerHeroBoosts.Clear();
        PlayerEvents.Clear();
        BoughtByAll = [];
        PlayerRanking = new PlayerRanking();
        PlayerEventTimes = new PlayerEventTimes();
        ServerFeatureManager.ServerFeatures = [];
    }

    internal static void Put<T>(T? part) where T : class => Parts[typeof(T)] = part;

    private static T? Get<T>() where T : class => (T?)Parts.GetValueOrDefault(typeof(T));
}
