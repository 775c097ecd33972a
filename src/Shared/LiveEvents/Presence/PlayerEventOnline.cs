using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Rewards for time online, which starts at 0 each day.</summary>
public sealed class PlayerEventOnline : IEventTrack, IEventPresence, IEventClock, IEventProgress
{
    /// <summary>Seconds online today, as the server last calculated it.</summary>
    [JsonProperty("1")]
    public long TotalTimeOnline { get; set; }

    [JsonProperty("2")]
    public List<int> Claimed { get; set; } = [];

    [JsonProperty("3")]
    public long LastCalculateTime { get; set; }

    /// <summary>Seconds online today.</summary>
    public long Reached(EventContext context) => Until(context.Now);

    public StepState StateOf(RewardStep step, EventContext context) => Claimed.Contains(step.Id) ? StepState.Claimed
        : step.Day != context.Day ? StepState.NotReached
        : Reached(context) >= step.Required ? StepState.Ready
        : SecondsTo(step, context) is null ? StepState.Missed
        : StepState.NotReached;

    public void Claim(int id, EventContext context) => Claimed.Add(id);

    /// <summary>Null also if midnight comes before the step is reached.</summary>
    public long? SecondsTo(RewardStep step, EventContext context) =>
        step.Day == context.Day && step.Required - Reached(context) is > 0 and var wait && wait < IEventClock.ToMidnight(context) ? wait : null;

    public void StartTiming(long now, bool isNewDay)
    {
        if (isNewDay) TotalTimeOnline = 0;
        LastCalculateTime = now;
    }

    public void StopTiming(long now) => (TotalTimeOnline, LastCalculateTime) = (Until(now), now);

    /// <summary>0 for a player who was already online when the event began, until the next login.</summary>
    private long Until(long now) => LastCalculateTime == 0 ? 0 : TotalTimeOnline + Math.Max(0, now - LastCalculateTime);
}

/// <summary>Event record that measures time online.</summary>
public interface IEventPresence
{
    void StartTiming(long now, bool isNewDay);

    void StopTiming(long now);
}
