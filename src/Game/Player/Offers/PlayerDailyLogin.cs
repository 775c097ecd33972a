using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The rewards for coming every day.</summary>
public sealed class PlayerDailyLogin
{
    /// <summary>How many were claimed.</summary>
    [JsonProperty("0")]
    public int LandMark { get; set; }

    [JsonProperty("1")]
    public bool CanClaim { get; set; } = true;
}
