using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The rewards for coming every day.</summary>
[StoredAs("PlayerDailyLogin")]
public sealed class PlayerDailyLogin
{
    /// <summary>How many were claimed.</summary>
    [JsonProperty("0")]
    public int LandMark { get; set; }

    /// <summary>Today's wasn't claimed yet.</summary>
    [JsonProperty("1")]
    public bool IsOpen { get; set; } = true;
}
