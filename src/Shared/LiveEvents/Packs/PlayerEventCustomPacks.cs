using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchases of packs whose content the player chooses, and the choices.</summary>
public sealed class PlayerEventCustomPacks : IEventPackSelections
{
    [JsonProperty("0")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];

    [JsonProperty("1")]
    public Dictionary<int, List<int>> SelectedPositions { get; set; } = [];
}
