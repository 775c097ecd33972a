using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Player's record of the daily expedition map.</summary>
public sealed class PlayerEventExpeditionCheckin : IDailyEventProgress
{
    [JsonProperty("0")]
    public bool IsClaimed { get; set; }

    /// <summary>Day of the event that the next claim is for.</summary>
    [JsonProperty("1")]
    public int ClaimDay { get; set; }

    public void BeginDay(int day, int daysPassed) => (IsClaimed, ClaimDay) = (false, day);
}
