using System.Globalization;

namespace Eightfold;

/// <summary>
/// Remote configuration: selects the variant of a table or screen without a new version of the game. Defaults apply
/// until the service has responded, so don't cache the values.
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

    /// <summary>
    /// Parameters for which a value set by developers takes precedence over the service. For all others, it only
    /// replaces the default.
    /// </summary>
    private static readonly HashSet<RemoteConfigParam> Overridable =
    [
        RemoteConfigParam.CampaignLevelDesignId, RemoteConfigParam.TestingStarterPack2Info,
        RemoteConfigParam.TestingRewardStageCampaignInfo, RemoteConfigParam.TestingTutorial,
    ];

    private readonly Dictionary<RemoteConfigParam, int> _fakes = [];

    /// <summary>Push token of this device; empty until it is known.</summary>
    public string FirebaseToken { get; private set; } = "";

    private static IRemoteConfiguration Service => World.Device.Services.RemoteConfiguration;

    /// <summary>Fetches new values when the service is available.</summary>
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

    /// <summary>Sets a value on this device only, for developers.</summary>
    public void Fake(RemoteConfigParam param, int value)
    {
        if (Overridable.Contains(param)) _fakes[param] = value;
        else Service.SetDefaults(new Dictionary<string, string> { [Switches[param].Key] = Write(value) });
    }

    private static string Write(int value) => value.ToString(CultureInfo.InvariantCulture);
}
