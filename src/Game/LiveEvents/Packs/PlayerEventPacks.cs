using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What was bought of an event's packs.</summary>
public sealed class PlayerEventPacks
{
    /// <summary>How often in this run, or today where an event is stocked daily, by the pack.</summary>
    [JsonProperty("2")]
    public Dictionary<int, int> Bought { get; set; } = [];
}
