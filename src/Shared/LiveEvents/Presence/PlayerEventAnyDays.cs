using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A gift for each day on which the player comes, whichever these are: one a day, the next in turn.</summary>
public sealed class PlayerEventAnyDays : IEventTrack, IEventClock
{
    [JsonProperty("0")]
    public int TotalDayClaimed { get; set; }

    /// <summary>By the server's clock.</summary>
    [JsonProperty("1")]
    public long LastTimeCheckIn { get; set; }

    public StepState StateOf(RewardStep step, EventMoment now) =>
        step.Id <= TotalDayClaimed ? StepState.Claimed : step.Id == TotalDayClaimed + 1 && !IsClaimedToday(now) ? StepState.Ready : StepState.Later;

    public void Claim(int day, EventMoment now) => (TotalDayClaimed, LastTimeCheckIn) = (day, now.Now);

    public long? SecondsTo(RewardStep step, EventMoment now) => step.Id == TotalDayClaimed + 1 && IsClaimedToday(now) ? IEventClock.ToNextDay(now) : null;

    private bool IsClaimedToday(EventMoment now) => LastTimeCheckIn / TimeHelper.SecondsInDay == now.Now / TimeHelper.SecondsInDay;
}
