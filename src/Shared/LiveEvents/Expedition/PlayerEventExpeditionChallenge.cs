using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How often the player came back from each land.</summary>
public sealed class PlayerEventExpeditionChallenge
{
    [JsonProperty("0")]
    public Dictionary<int, int> MapClear { get; set; } = [];
}
