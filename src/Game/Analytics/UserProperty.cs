/*
 * Pairs fixed property names with a way to set their values in the analytics service. A number
 * becomes text in the first Set, which passes it to the string overload, the one that calls the
 * service. Nothing is remembered between calls.
 */
using System.Globalization;

namespace Eightfold;

/// <summary>User property for analytics. The caller sets it again whenever its value changes.</summary>
public sealed record UserProperty(string Name)
{
    public static readonly UserProperty Level = new("level");
    public static readonly UserProperty PlayerId = new("player_id");
    public static readonly UserProperty Server = new("server");
    public static readonly UserProperty CreatedTimestamp = new("created_timestamp");
    public static readonly UserProperty InstallId = new("appsflyer_id");
    public static readonly UserProperty LoginCount = new("session_play");
    public static readonly UserProperty OnlineTime = new("online_time");
    public static readonly UserProperty MaxStage = new("stage_max");
    public static readonly UserProperty LastStage = new("stage_last");
    public static readonly UserProperty IapCount = new("iap_count");
    public static readonly UserProperty Revenue = new("revenue");
    public static readonly UserProperty WatchedAdCount = new("number_ads");

    /// <summary>
    /// 1234.5 becomes "1234.5" whatever the device's culture.
    /// </summary>
    public void Set(IFormattable value) => Set(value.ToString(null, CultureInfo.InvariantCulture));

    /// <summary>
    /// "Ab1" is sent as "ab1"; null throws before SetUserProperty is called.
    /// </summary>
    public void Set(string value) => World.Device.Services.Analytics.SetUserProperty(Name, value.ToLowerInvariant());
}
