using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Number of purchases in the summer sale, by group and pack.</summary>
public sealed class PlayerEventSummerSale
{
    [JsonProperty("0")]
    public Dictionary<int, int> MassivePurchaseCounts { get; set; } = [];

    [JsonProperty("1")]
    public Dictionary<int, int> SuperMassivePurchaseCounts { get; set; } = [];
}
