using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchases in the Easter shop, whose currency is chocolate.</summary>
public sealed class PlayerEventEasterShop : IEventPurchases
{
    [JsonProperty("1")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];

    /// <summary>Time of the last purchase by pack, for packs that are free or paid for by watching an ad.</summary>
    [JsonProperty("2")]
    public Dictionary<int, long> LastFreeOrAdPurchases { get; set; } = [];
}
