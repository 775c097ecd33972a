/*
 * Extends the base class's claim of a day with the time of that claim.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A week of gifts.</summary>
public sealed class PlayerEventCheckIn : PlayerEventDaysInTurn
{
    /// <summary>By the server's clock.</summary>
    [JsonProperty("1")]
    public long LastTimeCheckIn { get; set; }

    [JsonProperty("2")]
    public override int CurrentDay { get; set; }

    public override void Claim(int day, EventMoment now)
    {
        base.Claim(day, now);
        // Overwritten by each claim, so only the latest time is kept.
        LastTimeCheckIn = now.Now;
    }
}
