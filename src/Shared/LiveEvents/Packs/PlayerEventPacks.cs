using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What was bought of the packs of a week or a feast.</summary>
public sealed class PlayerEventPacks : IEventPacks
{
    [JsonProperty("2")]
    public Dictionary<int, int> Bought { get; set; } = [];
}
