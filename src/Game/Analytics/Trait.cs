/*
 * Names the user properties and sends their values to the analytics service. Both Tell overloads
 * end in the string one; no value is kept or compared, so a call sends even an unchanged value.
 */
using System.Globalization;

namespace Eightfold;

/// <summary>User property for analytics. It is sent again whenever it changes.</summary>
public sealed record Trait(string Name)
{
    public static readonly Trait Level = new("level");
    public static readonly Trait PlayerId = new("player_id");
    public static readonly Trait Server = new("server");
    public static readonly Trait CreatedTimestamp = new("created_timestamp");
    public static readonly Trait InstallId = new("appsflyer_id");
    public static readonly Trait SessionPlay = new("session_play");
    public static readonly Trait OnlineTime = new("online_time");
    public static readonly Trait StageMax = new("stage_max");
    public static readonly Trait StageLast = new("stage_last");
    public static readonly Trait IapCount = new("iap_count");
    public static readonly Trait Revenue = new("revenue");
    public static readonly Trait NumberAds = new("number_ads");

    /// <summary>
    /// The invariant culture keeps 1.5 as "1.5" where the device's language would write a decimal
    /// comma.
    /// </summary>
    public void Tell(IFormattable value) => Tell(value.ToString(null, CultureInfo.InvariantCulture));

    /// <summary>
    /// Lower-cases the value only; Name goes out as written.
    /// </summary>
    public void Tell(string value) => World.Device.Services.Analytics.SetUserProperty(Name, value.ToLowerInvariant());
}
