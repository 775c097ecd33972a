using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Exchanges at the new year's fair, and the items chosen there.</summary>
public sealed class PlayerEventLunarNewYearGacha : IEventChoices
{
    [JsonProperty("0")]
    public Dictionary<int, int> Bought { get; set; } = [];

    [JsonProperty("3")]
    public Dictionary<int, List<int>> Chosen { get; set; } = [];
}
