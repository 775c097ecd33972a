using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What was bought for a feast's own money.</summary>
public sealed class PlayerEventStore : IEventPacks
{
    [JsonProperty("1")]
    public Dictionary<int, int> Bought { get; set; } = [];

    /// <summary>When a thing was last had for a video: it comes back after a while.</summary>
    [JsonProperty("2")]
    public Dictionary<int, long> LastFree { get; set; } = [];
}
