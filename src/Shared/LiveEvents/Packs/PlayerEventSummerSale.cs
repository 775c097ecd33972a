using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What was bought in the summer sale, by the pack of each shelf.</summary>
public sealed class PlayerEventSummerSale
{
    [JsonProperty("0")]
    public Dictionary<int, int> Flotsam { get; set; } = [];

    [JsonProperty("1")]
    public Dictionary<int, int> GreatCatch { get; set; } = [];
}
