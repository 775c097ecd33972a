using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What was bought for money that one plays for.</summary>
public sealed class PlayerEventStore : IEventPacks
{
    [JsonProperty("1")]
    public Dictionary<int, int> Bought { get; set; } = [];
}
