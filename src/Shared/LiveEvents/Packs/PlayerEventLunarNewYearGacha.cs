using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Exchanges at the new year's fair, and the items chosen there.</summary>
public sealed class PlayerEventLunarNewYearGacha : IEventSelections
{
    [JsonProperty("0")]
    public Dictionary<int, int> Bought { get; set; } = [];

    [JsonProperty("3")]
    public Dictionary<int, List<int>> SelectedNumbers { get; set; } = [];
}
