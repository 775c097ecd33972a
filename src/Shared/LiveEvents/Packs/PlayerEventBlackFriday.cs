using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What was bought on Black Friday, by the pack of each shelf.</summary>
public sealed class PlayerEventBlackFriday
{
    [JsonProperty("0")]
    public Dictionary<int, int> Legendary { get; set; } = [];

    [JsonProperty("1")]
    public Dictionary<int, int> Unique { get; set; } = [];

    [JsonProperty("2")]
    public Dictionary<int, int> Rare { get; set; } = [];
}
