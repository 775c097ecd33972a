using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Check-in rewards in a fixed order. The player can claim one per day, and no reward is lost by skipping days.</summary>
public sealed class PlayerEventFlexibleCheckIn : IEventTrack, IEventCountdown
{
    [JsonProperty("0")]
    public int TotalDayClaimed { get; set; }

    /// <summary>Time of the last claim, by the server's clock.</summary>
    [JsonProperty("1")]
    public long LastTimeCheckIn { get; set; }

    public StepState StateOf(RewardStep step, EventContext context) =>
        step.Id <= TotalDayClaimed ? StepState.Claimed : step.Id == TotalDayClaimed + 1 && !IsClaimedToday(context) ? StepState.Ready : StepState.NotReached;

    public void Claim(int day, EventContext context) => (TotalDayClaimed, LastTimeCheckIn) = (day, context.Now);

    public long? SecondsTo(RewardStep step, EventContext context) =>
        step.Id == TotalDayClaimed + 1 && IsClaimedToday(context) ? IEventCountdown.SecondsToNextDay(context) : null;

    private bool IsClaimedToday(EventContext context) => LastTimeCheckIn / TimeHelper.SecondsInDay == context.Now / TimeHelper.SecondsInDay;
}
