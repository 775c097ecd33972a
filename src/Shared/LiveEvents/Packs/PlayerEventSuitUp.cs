using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Player's record in an event that offers several packs of gear. The player can buy only one of them.</summary>
public sealed class PlayerEventSuitUp
{
    [JsonProperty("2")]
    public List<int> BoughtPacks { get; set; } = [];

    public bool CanBuy() => BoughtPacks.Count == 0;
}
