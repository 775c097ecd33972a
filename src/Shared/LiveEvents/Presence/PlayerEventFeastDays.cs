using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The gifts of a feast's days.</summary>
public sealed class PlayerEventFeastDays : PlayerEventDaysInTurn
{
    [JsonProperty("1")]
    public override int CurrentDay { get; set; }

    /// <summary>What there is once more for all days together was taken.</summary>
    [JsonProperty("2")]
    public bool IsClaimSpecialGift { get; set; }
}
