using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The player's own part in the war of his guild.</summary>
public sealed class PlayerEventGuildWar
{
    /// <summary>The stages he has fought in.</summary>
    [JsonProperty("0")]
    public List<int> PlayedStageIds { get; set; } = [];

    [JsonProperty("1")]
    public List<int> ClaimedStageIds { get; set; } = [];

    /// <summary>The time of the war was chosen: whoever shows it asks the server first.</summary>
    [JsonIgnore]
    public bool IsNeedUpdate { get; set; }
}
