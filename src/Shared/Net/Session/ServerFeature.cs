using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How the server has set the gate of one feature.</summary>
public sealed class ServerFeature
{
    [JsonProperty("0")]
    public FeatureType FeatureId { get; set; }

    [JsonProperty("1")]
    public ServerFeatureState State { get; set; }

    /// <summary>By the server's clock; below 1 at any time.</summary>
    [JsonProperty("2")]
    public long TimeOpen { get; set; }

    /// <summary>The oldest client that has it; empty for all.</summary>
    [JsonProperty("3")]
    public string Version { get; set; } = "";

    /// <summary>The full id of the stage that opens it.</summary>
    [JsonProperty("4")]
    public int StageCampaignRequired { get; set; }
}

public enum ServerFeatureState { NONE, OPEN, HIDE, COMING_SOON, MAINTAIN, HIDE_TO_CONDITION, OPEN_BY_CAMPAIGN }
