using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchases of offers, some of which are free or cost a video.</summary>
public sealed class PlayerEventOffers : IEventPacks
{
    [JsonProperty("0")]
    public Dictionary<int, int> Bought { get; set; } = [];
}
