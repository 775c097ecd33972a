using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Availability of a feature, as configured on the server.</summary>
public sealed class ServerFeature
{
    [JsonProperty("0")]
    public FeatureType FeatureId { get; set; }

    [JsonProperty("1")]
    public ServerFeatureState State { get; set; }

    /// <summary>Opening time by the server's clock; below 1 for always open.</summary>
    [JsonProperty("2")]
    public long OpeningTime { get; set; }

    /// <summary>Minimum client version; empty for any.</summary>
    [JsonProperty("3")]
    public string MinClientVersion { get; set; } = "";

    /// <summary>Full id of the stage that unlocks the feature.</summary>
    [JsonProperty("4")]
    public int RequiredStageId { get; set; }
}

/// <summary>
/// COMING_SOON, MAINTAIN and HIDE_TO_CONDITION open a feature at its opening time, for clients with the minimum
/// version. Before that, the first two show a locked button, and HIDE_TO_CONDITION shows none. OPEN_BY_CAMPAIGN opens
/// the feature when the player has won the required stage.
/// </summary>
public enum ServerFeatureState { NONE, OPEN, HIDE, COMING_SOON, MAINTAIN, HIDE_TO_CONDITION, OPEN_BY_CAMPAIGN }
