using System.Globalization;

namespace Eightfold;

/// <summary>
/// Switches that the makers can turn without a new version: which variant of a table or screen a player gets. Until the
/// service has answered, the defaults count. Read a switch when it is needed.
/// </summary>
public sealed class FirebaseRemoteConfigManager : SingletonMonoDontDestroy<FirebaseRemoteConfigManager>
{
    private static readonly Dictionary<RemoteConfigParam, (string Key, int Default)> Switches = new()
    {
        [RemoteConfigParam.CampaignLevelDesignId] = ("campaign_level_design_id", 0),
        [RemoteConfigParam.TestingHeroMagicInfo] = ("test_hero_magic_infor", 0),
        [RemoteConfigParam.TestingStarterPack2Info] = ("test_starter_pack_infor", 0),
        [RemoteConfigParam.TestingFlashSale3Info] = ("test_flash_sale_infor", 0),
        [RemoteConfigParam.TestingFullSetOfferInfo] = ("test_full_set_offer_infor", 0),
        [RemoteConfigParam.TestingRewardStageCampaignInfo] = ("test_reward_stage_campaign_infor", 0),
        [RemoteConfigParam.TestingPriceStarterWeaponInfo] = ("test_price_starter_weapon_infor", 0),
        [RemoteConfigParam.TestingFlashSaleInfo] = ("test_flash_sale_1_infor", 0),
        [RemoteConfigParam.TestingTutorial] = ("tutorial_remote_conf", 1),
        [RemoteConfigParam.TestingOnlyButtonNextWinPopup] = ("button_next_conf", 1),
    };

    /// <summary>What developers set here counts whatever the service says; of all others it replaces the default only.</summary>
    private static readonly HashSet<RemoteConfigParam> Overridable =
    [
        RemoteConfigParam.CampaignLevelDesignId, RemoteConfigParam.TestingStarterPack2Info,
        RemoteConfigParam.TestingRewardStageCampaignInfo, RemoteConfigParam.TestingTutorial,
    ];

    private readonly Dictionary<RemoteConfigParam, int> _fakes = [];

    /// <summary>The address of this device for messages of the server; empty until it is known.</summary>
    public string FirebaseToken { get; private set; } = "";

    private static IRemoteConfiguration Service => World.Device.Services.RemoteConfiguration;

    /// <summary>Asks the service for newer values, as soon as it can be asked.</summary>
    public void InitData() => World.Device.Services.Availability.WhenReady(() =>
    {
        Service.SetDefaults(Switches.Values.ToDictionary(entry => entry.Key, entry => Write(entry.Default)));
        Service.Fetch(isNewer => Log.Info(isNewer
            ? string.Create(CultureInfo.InvariantCulture, $"Remote data loaded and ready (last fetch time {DateTime.UtcNow:u}).")
            : "no newer remote values: what is known counts on"));
        World.Device.Services.Push.GetToken(token => FirebaseToken = token ?? "");
    });

    public int Get(RemoteConfigParam param)
    {
        if (_fakes.TryGetValue(param, out var fake)) return fake;
        var (key, missing) = Switches[param];
        return int.TryParse(Service.Get(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : missing;
    }

    /// <summary>Sets a switch on this device only, for developers.</summary>
    public void Fake(RemoteConfigParam param, int value)
    {
        if (Overridable.Contains(param)) _fakes[param] = value;
        else Service.SetDefaults(new Dictionary<string, string> { [Switches[param].Key] = Write(value) });
    }

    private static string Write(int value) => value.ToString(CultureInfo.InvariantCulture);
}
