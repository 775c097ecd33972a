using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchases in the Easter shop, whose currency is chocolate.</summary>
public sealed class PlayerEventEasterShop : IEventPacks
{
    [JsonProperty("1")]
    public Dictionary<int, int> Bought { get; set; } = [];

    /// <summary>Time of the last purchase for watching an ad, by pack.</summary>
    [JsonProperty("2")]
    public Dictionary<int, long> LastFree { get; set; } = [];
}
