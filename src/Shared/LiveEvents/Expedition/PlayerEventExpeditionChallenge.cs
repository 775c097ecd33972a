using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Number of completed expeditions, by land.</summary>
public sealed class PlayerEventExpeditionChallenge
{
    [JsonProperty("0")]
    public Dictionary<int, int> CompletedExpeditions { get; set; } = [];
}
