using Newtonsoft.Json;

namespace Eightfold;

/// <summary>A gift for each day, one after the other. Who left some out has them before today's, for a price.</summary>
public abstract class PlayerEventDaysInTurn : IEventTrack, IEventDaily, IEventClock
{
    [JsonProperty("0")]
    public int TotalDayClaimed { get; set; }

    /// <summary>The day that he has reached, from 1 on.</summary>
    public abstract int CurrentDay { get; set; }

    public StepState StateOf(RewardStep step, EventMoment now) =>
        step.Id <= TotalDayClaimed ? StepState.Claimed : step.Id == CurrentDay ? StepState.Ready : step.Id < CurrentDay ? StepState.Missed : StepState.Later;

    public bool IsInTurn(int day) => day == TotalDayClaimed + 1;

    public virtual void Claim(int day, EventMoment now) => TotalDayClaimed = day;

    public long? SecondsTo(RewardStep step, EventMoment now) => step.Id == CurrentDay + 1 ? IEventClock.ToNextDay(now) : null;

    public void BeginDay(int day, int passed) => CurrentDay += CurrentDay == 0 ? 1 : passed;
}
