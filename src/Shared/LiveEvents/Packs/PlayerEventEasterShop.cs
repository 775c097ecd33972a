using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What was bought for chocolate, and when something was had for a video.</summary>
public sealed class PlayerEventEasterShop : IEventPacks
{
    [JsonProperty("1")]
    public Dictionary<int, int> Bought { get; set; } = [];

    /// <summary>The last time, by the pack.</summary>
    [JsonProperty("2")]
    public Dictionary<int, long> LastFree { get; set; } = [];
}
