using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Check-in rewards of a festival.</summary>
public sealed class PlayerEventFestivalCheckIn : PlayerEventSequentialCheckIn
{
    [JsonProperty("1")]
    public override int CurrentDay { get; set; }

    /// <summary>Whether the special reward for claiming all days was claimed.</summary>
    [JsonProperty("2")]
    public bool IsSpecialGiftClaimed { get; set; }
}
