using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Check-in rewards that must be claimed in order. Missed rewards have a price, and must be claimed before later ones.</summary>
public abstract class PlayerEventSequentialCheckIn : IEventTrack, IDailyEventProgress, IEventCountdown
{
    [JsonProperty("0")]
    public int ClaimedDayCount { get; set; }

    /// <summary>Current day of the check-in, starting at 1.</summary>
    public abstract int CurrentDay { get; set; }

    public StepState StateOf(RewardStep step, EventContext context) =>
        step.Id <= ClaimedDayCount ? StepState.Claimed
        : step.Id == CurrentDay ? StepState.Ready
        : step.Id < CurrentDay ? StepState.Missed
        : StepState.NotReached;

    public bool ArePreviousStepsClaimed(int day) => day == ClaimedDayCount + 1;

    public virtual void Claim(int day, EventContext context) => ClaimedDayCount = day;

    public long? SecondsTo(RewardStep step, EventContext context) => step.Id == CurrentDay + 1 ? IEventCountdown.SecondsToNextDay(context) : null;

    public void BeginDay(int day, int daysPassed) => CurrentDay += CurrentDay == 0 ? 1 : daysPassed;
}
