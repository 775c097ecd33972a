using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchases for currencies that players earn by playing.</summary>
public sealed class PlayerEventStore : IEventPurchases
{
    [JsonProperty("1")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];
}
