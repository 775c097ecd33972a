using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchases for chocolate, and times of the last video claims.</summary>
public sealed class PlayerEventEasterShop : IEventPacks
{
    [JsonProperty("1")]
    public Dictionary<int, int> Bought { get; set; } = [];

    /// <summary>Time of the last video claim, by pack.</summary>
    [JsonProperty("2")]
    public Dictionary<int, long> LastFree { get; set; } = [];
}
