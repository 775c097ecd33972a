using System.Globalization;

namespace Eightfold;

/// <summary>
/// Remote configuration: selects the variant of a table or screen without a new version of the game. Values may change
/// when the service responds, so don't cache them.
/// </summary>
public sealed class RemoteConfig : PersistentSingleton<RemoteConfig>
{
    private static readonly Dictionary<AbTest, (string Key, int Default)> Parameters = new()
    {
        [AbTest.CampaignStages] = ("campaign_level_design_id", 0),
        [AbTest.MagicalDamage] = ("test_hero_magic_infor", 0),
        [AbTest.StarterPack2] = ("test_starter_pack_infor", 0),
        [AbTest.FlashSale3] = ("test_flash_sale_infor", 0),
        [AbTest.FullSetOffer] = ("test_full_set_offer_infor", 0),
        [AbTest.CampaignStageRewards] = ("test_reward_stage_campaign_infor", 0),
        [AbTest.StarterWeaponPrice] = ("test_price_starter_weapon_infor", 0),
        [AbTest.FlashSale] = ("test_flash_sale_1_infor", 0),
        [AbTest.Tutorial] = ("tutorial_remote_conf", 1),
        [AbTest.OnlyContinueAfterFirstVictory] = ("button_next_conf", 1),
    };

    /// <summary>
    /// Parameters for which a value set by developers takes precedence over the service. For all others, it only
    /// replaces the default.
    /// </summary>
    private static readonly HashSet<AbTest> Overridable =
    [
        AbTest.CampaignStages, AbTest.StarterPack2,
        AbTest.CampaignStageRewards, AbTest.Tutorial,
    ];

    private readonly Dictionary<AbTest, int> _overrides = [];

    /// <summary>Push token of this device; empty until it is known.</summary>
    public string PushToken { get; private set; } = "";

    private static IRemoteConfiguration Service => World.Device.Services.RemoteConfiguration;

    /// <summary>Fetches new values when the service is available.</summary>
    public void Fetch() => World.Device.Services.Availability.RunWhenReady(() =>
    {
        Service.SetDefaults(Parameters.Values.ToDictionary(entry => entry.Key, entry => ToText(entry.Default)));
        Service.FetchConfiguration(isNewer => Log.Info(isNewer
            ? string.Create(CultureInfo.InvariantCulture, $"Remote data loaded and ready (last fetch time {DateTime.UtcNow:u}).")
            : "no newer remote values: what is known counts on"));
        World.Device.Services.Push.GetPushToken(token => PushToken = token ?? "");
    });

    public int Get(AbTest test)
    {
        if (_overrides.TryGetValue(test, out var overridden)) return overridden;
        var (key, defaultValue) = Parameters[test];
        return int.TryParse(Service.Get(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var value) ? value : defaultValue;
    }

    /// <summary>Sets a value on this device only, for developers.</summary>
    /// <param name="value">-1 to return to the value of the service.</param>
    public void SetOverride(AbTest test, int value)
    {
        if (!Overridable.Contains(test))
            Service.SetDefaults(new Dictionary<string, string> { [Parameters[test].Key] = ToText(value == -1 ? Parameters[test].Default : value) });
        else if (value == -1) _overrides.Remove(test);
        else _overrides[test] = value;
    }

    private static string ToText(int value) => value.ToString(CultureInfo.InvariantCulture);
}
