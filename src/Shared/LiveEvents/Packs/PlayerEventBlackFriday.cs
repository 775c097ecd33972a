using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Number of purchases in the Black Friday sale, by group and pack.</summary>
public sealed class PlayerEventBlackFriday
{
    [JsonProperty("0")]
    public Dictionary<int, int> Legendary { get; set; } = [];

    [JsonProperty("1")]
    public Dictionary<int, int> Unique { get; set; } = [];

    [JsonProperty("2")]
    public Dictionary<int, int> Rare { get; set; } = [];
}
