using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Check-in rewards in a fixed order. The player can claim one per day, and no reward is lost by skipping days.</summary>
public sealed class PlayerEventFlexibleCheckIn : IEventTrack, IEventCountdown
{
    [JsonProperty("0")]
    public int ClaimedDayCount { get; set; }

    /// <summary>Time of the last claim, by the server's clock.</summary>
    [JsonProperty("1")]
    public long LastClaimTime { get; set; }

    public StepState StateOf(RewardStep step, EventContext context) =>
        step.Id <= ClaimedDayCount ? StepState.Claimed : step.Id == ClaimedDayCount + 1 && !IsClaimedToday(context) ? StepState.Ready : StepState.NotReached;

    public void Claim(int day, EventContext context) => (ClaimedDayCount, LastClaimTime) = (day, context.Now);

    public long? SecondsTo(RewardStep step, EventContext context) =>
        step.Id == ClaimedDayCount + 1 && IsClaimedToday(context) ? IEventCountdown.SecondsToNextDay(context) : null;

    private bool IsClaimedToday(EventContext context) => LastClaimTime / TimeHelper.SecondsInDay == context.Now / TimeHelper.SecondsInDay;
}
