using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What was bought of offers, some of which cost a video or nothing.</summary>
public sealed class PlayerEventOffers : IEventPacks
{
    [JsonProperty("0")]
    public Dictionary<int, int> Bought { get; set; } = [];
}
