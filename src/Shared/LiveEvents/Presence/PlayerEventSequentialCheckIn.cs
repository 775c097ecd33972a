using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Check-in rewards for each day, in order. The player must claim missed ones first, for a price.</summary>
public abstract class PlayerEventSequentialCheckIn : IEventTrack, IEventDaily, IEventClock
{
    [JsonProperty("0")]
    public int TotalDayClaimed { get; set; }

    /// <summary>Day that the player has reached, from 1 on.</summary>
    public abstract int CurrentDay { get; set; }

    public StepState StateOf(RewardStep step, EventContext context) =>
        step.Id <= TotalDayClaimed ? StepState.Claimed
        : step.Id == CurrentDay ? StepState.Ready
        : step.Id < CurrentDay ? StepState.Missed
        : StepState.NotReached;

    public bool IsInTurn(int day) => day == TotalDayClaimed + 1;

    public virtual void Claim(int day, EventContext context) => TotalDayClaimed = day;

    public long? SecondsTo(RewardStep step, EventContext context) => step.Id == CurrentDay + 1 ? IEventClock.ToNextDay(context) : null;

    public void BeginDay(int day, int daysPassed) => CurrentDay += CurrentDay == 0 ? 1 : daysPassed;
}
