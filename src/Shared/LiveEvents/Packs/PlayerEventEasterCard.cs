using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Player's record of the Easter card. Its owner gets a reward by mail on each following day of the event.</summary>
public sealed class PlayerEventEasterCard
{
    [JsonProperty("2")]
    public bool IsBought { get; set; }

    [JsonProperty("3")]
    public long PurchaseTime { get; set; }
}
