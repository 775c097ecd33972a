using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchases for currencies that players earn by playing.</summary>
public sealed class PlayerEventStore : IEventPacks
{
    [JsonProperty("1")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];
}
