using Newtonsoft.Json;

namespace Eightfold;

/// <summary>An event with packs of gear: one of them can be bought.</summary>
public sealed class PlayerEventSuitUp
{
    [JsonProperty("2")]
    public List<int> IdsBought { get; set; } = [];

    public bool CanBuyOrNot() => IdsBought.Count == 0;
}
