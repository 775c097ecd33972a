using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Number of exchanges with the hungry chest, by offer.</summary>
public sealed class PlayerEventEnhanceScrap
{
    [JsonProperty("0")]
    public Dictionary<int, int> ExchangeCounts { get; set; } = [];
}
