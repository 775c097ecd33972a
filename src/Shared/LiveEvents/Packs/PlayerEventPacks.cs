using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchases of weekly or festival packs.</summary>
public sealed class PlayerEventPacks : IEventPurchases
{
    [JsonProperty("2")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];
}
