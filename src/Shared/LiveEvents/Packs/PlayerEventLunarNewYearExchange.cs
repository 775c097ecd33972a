using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchases in the exchange shop of the Lunar New Year, and the items chosen for them.</summary>
public sealed class PlayerEventLunarNewYearExchange : IEventPackSelections
{
    [JsonProperty("0")]
    public Dictionary<int, int> PurchaseCounts { get; set; } = [];

    [JsonProperty("3")]
    public Dictionary<int, List<int>> SelectedPositions { get; set; } = [];
}
