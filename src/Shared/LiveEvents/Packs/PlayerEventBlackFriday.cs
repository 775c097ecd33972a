using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Purchases on Black Friday, by shelf and pack.</summary>
public sealed class PlayerEventBlackFriday
{
    [JsonProperty("0")]
    public Dictionary<int, int> Legendary { get; set; } = [];

    [JsonProperty("1")]
    public Dictionary<int, int> Unique { get; set; } = [];

    [JsonProperty("2")]
    public Dictionary<int, int> Rare { get; set; } = [];
}
