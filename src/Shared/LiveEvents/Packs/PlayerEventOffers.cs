using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchases in events with offers, some of which are free or paid for by watching an ad.</summary>
public sealed class PlayerEventOffers : IEventPurchases
{
    [JsonProperty("0")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];
}
