using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Packs for what a beginner has bought, one after the other.</summary>
public sealed class PlayerEventStarterAccumulation
{
    [JsonProperty("0")]
    public long TimeOpenPack { get; set; }

    /// <summary>By the pack: 1 can be claimed, 2 was claimed.</summary>
    [JsonProperty("1")]
    public Dictionary<int, int> StarterAccumulationPack { get; set; } = [];

    [JsonProperty("2")]
    public int NumberPackPurchase { get; set; }

    [JsonProperty("3")]
    public int TotalVipPoint { get; set; }

    /// <summary>How many days of the packs for purchases are open.</summary>
    [JsonProperty("4")]
    public int DayClaim { get; set; }

    /// <summary>The same of the packs for VIP points.</summary>
    [JsonProperty("5")]
    public int DayClaimVipPoint { get; set; }
}
