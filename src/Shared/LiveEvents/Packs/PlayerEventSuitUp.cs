using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Event with several packs of gear, of which the player can buy one.</summary>
public sealed class PlayerEventSuitUp
{
    [JsonProperty("2")]
    public List<int> IdsBought { get; set; } = [];

    public bool CanBuy() => IdsBought.Count == 0;
}
