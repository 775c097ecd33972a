using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Progress of the daily login rewards.</summary>
[StoredAs("PlayerDailyLogin")]
public sealed class PlayerDailyLogin
{
    /// <summary>Number of rewards claimed before today. Starts again at 0 after the last one.</summary>
    [JsonProperty("0")]
    public int ClaimedCount { get; set; }

    /// <summary>Whether today's reward is still unclaimed.</summary>
    [JsonProperty("1")]
    public bool HasUnclaimedReward { get; set; } = true;
}
