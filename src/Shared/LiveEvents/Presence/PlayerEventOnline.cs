using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Rewards for the time that the player is online each day.</summary>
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

    /// <summary>Returns null also if the step can't be reached before midnight.</summary>
    public long? SecondsTo(RewardStep step, EventContext context) =>
        step.Day == context.Day && step.Required - Reached(context) is > 0 and var wait && wait < IEventClock.ToMidnight(context) ? wait : null;

    public void StartTiming(long now, bool isNewDay)
    {
        if (isNewDay) TotalTimeOnline = 0;
        LastCalculateTime = now;
    }

    public void StopTiming(long now) => (TotalTimeOnline, LastCalculateTime) = (Until(now), now);

    /// <summary>Returns the seconds online today. 0 if the player was already online when the event began, until the next login.</summary>
    private long Until(long now) => LastCalculateTime == 0 ? 0 : TotalTimeOnline + Math.Max(0, now - LastCalculateTime);
}

/// <summary>Event record that measures time online.</summary>
public interface IEventPresence
{
    void StartTiming(long now, bool isNewDay);

    void StopTiming(long now);
}
