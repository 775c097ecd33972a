using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchases in the summer sale, by shelf and pack.</summary>
public sealed class PlayerEventSummerSale
{
    [JsonProperty("0")]
    public Dictionary<int, int> MassiveOffers { get; set; } = [];

    [JsonProperty("1")]
    public Dictionary<int, int> SuperMassiveOffers { get; set; } = [];
}
