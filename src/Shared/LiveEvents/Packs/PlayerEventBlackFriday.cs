using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Number of purchases in the Black Friday sale, by group and pack.</summary>
public sealed class PlayerEventBlackFriday
{
    [JsonProperty("0")]
    public Dictionary<int, int> LegendaryPurchaseCounts { get; set; } = [];

    [JsonProperty("1")]
    public Dictionary<int, int> UniquePurchaseCounts { get; set; } = [];

    [JsonProperty("2")]
    public Dictionary<int, int> RarePurchaseCounts { get; set; } = [];
}
