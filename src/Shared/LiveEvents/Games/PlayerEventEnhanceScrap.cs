using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How often the hungry chest was fed, by its offers.</summary>
public sealed class PlayerEventEnhanceScrap
{
    [JsonProperty("0")]
    public Dictionary<int, int> BoughtPack { get; set; } = [];
}
