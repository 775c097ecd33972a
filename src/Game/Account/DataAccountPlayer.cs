using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// The client's copy of the account. Each part is null until the server has sent it, and is replaced whole when it is
/// sent again: read it here each time and keep no reference.
/// </summary>
public static class DataAccountPlayer
{
    private const string LocalKey = "local_player";

    private static PlayerLocalData? _playerLocalData;

    public static PlayerBasicInfo? PlayerBasicInfo { get; set; }

    public static PlayerHeroes? PlayerHeroes { get; set; }

    public static PlayerInventory? PlayerInventory { get; set; }

    public static PlayerPets? PlayerPets { get; set; }

    public static PlayerCampaign? PlayerCampaign { get; set; }

    public static PlayerMailbox? PlayerMailbox { get; set; }

    public static PlayerFriendBox? PlayerFriendBox { get; set; }

    public static PlayerGuild? PlayerGuild { get; set; }

    public static PlayerGuildApplication? PlayerGuildApplication { get; set; }

    public static PlayerQuest? PlayerQuest { get; set; }

    public static PlayerAchievement? PlayerAchievement { get; set; }

    public static PlayerStatistics? PlayerStatistics { get; set; }

    public static PlayerShop? PlayerShop { get; set; }

    public static PlayerDailyLogin? PlayerDailyLogin { get; set; }

    public static PlayerDailyDungeon? PlayerDailyDungeon { get; set; }

    public static PlayerSurvival? PlayerSurvival { get; set; }

    public static PlayerSurvival2? PlayerSurvival2 { get; set; }

    public static PlayerTower? PlayerTower { get; set; }

    public static PlayerArena? PlayerArena { get; set; }

    public static PlayerAds? PlayerAds { get; set; }

    public static PlayerSpecialOffer? PlayerSpecialOffer { get; set; }

    public static PlayerStarterWeapon? PlayerStarterWeapon { get; set; }

    public static PlayerFullSetOffer? PlayerFullSetOffer { get; set; }

    public static PlayerHeroWeaponOffer? PlayerHeroWeaponOffer { get; set; }

    public static PlayerDailyEnhanceOffer? PlayerDailyEnhanceOffer { get; set; }

    public static PlayerPetBingoEvent? PlayerPetBingoEvent { get; set; }

    public static PlayerDeraZududedPass? PlayerDeraZududedPass { get; set; }

    /// <summary>How far the player has come in the lands of the heroes.</summary>
    public static Dictionary<PlayerDataType, PlayerLand> PlayerHeroBoosts { get; } = [];

    /// <summary>How the player stands in the events.</summary>
    public static PlayerEvents PlayerEvents { get; private set; } = new();

    /// <summary>What is known of the best players; it stays for the whole run.</summary>
    public static PlayerRanking PlayerRanking { get; private set; } = new();

    /// <summary>Empty until the calendar has come.</summary>
    public static PlayerEventTimes PlayerEventTimes { get; set; } = new();

    public static ServerFeatureManager ServerFeatureManager { get; } = new();

    /// <summary>This device's own record; there always is one.</summary>
    public static PlayerLocalData PlayerLocalData
    {
        get
        {
            if (_playerLocalData is not null) return _playerLocalData;
            // Set before it begins: what listens to its values reads them here.
            _playerLocalData = LoadLocal() ?? new PlayerLocalData { IsNewAccount = true };
            _playerLocalData.Init();
            return _playerLocalData;
        }
    }

    /// <summary>Writes <see cref="PlayerLocalData"/> to the disk.</summary>
    public static void SaveDataLocal()
    {
        World.Device.Settings.Set(LocalKey, Json.Write(PlayerLocalData));
        World.Device.Settings.Save();
    }

    /// <summary>Logs out on this device.</summary>
    public static void ClearDataLocal()
    {
        SocialManager.Instance.Logout();
        PlayerLocalData.Clear();
        PlayerLocalData.IsLogOut = true;
        SaveDataLocal();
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
        _playerLocalData = null;
        PlayerRanking = new PlayerRanking();
        ForgetAccount();
    }

    /// <summary>Leaves nothing of it to whoever logs in next.</summary>
    internal static void ForgetAccount()
    {
        PlayerBasicInfo = null;
        PlayerHeroes = null;
        PlayerInventory = null;
        PlayerPets = null;
        PlayerCampaign = null;
        PlayerMailbox = null;
        PlayerFriendBox = null;
        PlayerGuild = null;
        PlayerGuildApplication = null;
        PlayerQuest = null;
        PlayerAchievement = null;
        PlayerStatistics = null;
        PlayerShop = null;
        PlayerDailyLogin = null;
        PlayerDailyDungeon = null;
        PlayerSurvival = null;
        PlayerSurvival2 = null;
        PlayerTower = null;
        PlayerArena = null;
        PlayerAds = null;
        PlayerSpecialOffer = null;
        PlayerStarterWeapon = null;
        PlayerFullSetOffer = null;
        PlayerHeroWeaponOffer = null;
        PlayerDailyEnhanceOffer = null;
        PlayerPetBingoEvent = null;
        PlayerDeraZududedPass = null;
        PlayerHeroBoosts.Clear();
        PlayerEvents = new PlayerEvents();
        PlayerEventTimes = new PlayerEventTimes();
        ServerFeatureManager.ServerFeatures = [];
    }

    /// <summary>Null on a new device; a broken record is set aside and counts as none.</summary>
    private static PlayerLocalData? LoadLocal()
    {
        var text = World.Device.Settings.Text(LocalKey);
        if (text.Length == 0) return null;
        try
        {
            return Json.Read<PlayerLocalData>(text);
        }
        catch (JsonException error)
        {
            Log.Error($"this device's record of the player can't be read and begins anew; the old one is kept as {LocalKey}_broken: {error.Message}");
            World.Device.Settings.Set(LocalKey + "_broken", text);
            return null;
        }
    }
}
