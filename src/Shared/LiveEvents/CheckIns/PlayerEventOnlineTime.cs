using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Rewards for the time that the player is online each day.</summary>
public sealed class PlayerEventOnlineTime : IEventTrack, IOnlineTimeRecord, IEventCountdown, IEventProgress
{
    /// <summary>Seconds online today, as the server last calculated it.</summary>
    [JsonProperty("1")]
    public long SecondsOnlineToday { get; set; }

    [JsonProperty("2")]
    public List<int> ClaimedStepIds { get; set; } = [];

    [JsonProperty("3")]
    public long LastUpdateTime { get; set; }

    /// <summary>Seconds online today.</summary>
    public long GetProgress(EventContext context) => TimeOnlineAt(context.Now);

    public StepState StateOf(RewardStep step, EventContext context) => ClaimedStepIds.Contains(step.Id) ? StepState.Claimed
        : step.Day != context.Day ? StepState.NotReached
        : GetProgress(context) >= step.RequiredAmount ? StepState.Ready
        : SecondsTo(step, context) is null ? StepState.Missed
        : StepState.NotReached;

    public void Claim(int id, EventContext context) => ClaimedStepIds.Add(id);

    /// <summary>
    /// Returns the seconds until a reward is reached by staying online; null if it already is, or can't be reached
    /// before midnight.
    /// </summary>
    public long? SecondsTo(RewardStep step, EventContext context) =>
        step.Day == context.Day && step.RequiredAmount - GetProgress(context) is > 0 and var wait && wait < IEventCountdown.SecondsToMidnight(context) ? wait
            : null;

    public void StartTiming(long now, bool isNewDay)
    {
        if (isNewDay) SecondsOnlineToday = 0;
        LastUpdateTime = now;
    }

    public void StopTiming(long now) => (SecondsOnlineToday, LastUpdateTime) = (TimeOnlineAt(now), now);

    /// <summary>
    /// Returns the seconds online today. Stays 0 until the first login during the event, even if the player was already
    /// online when it began.
    /// </summary>
    private long TimeOnlineAt(long now) => LastUpdateTime == 0 ? 0 : SecondsOnlineToday + Math.Max(0, now - LastUpdateTime);
}

/// <summary>Event record that measures time online.</summary>
public interface IOnlineTimeRecord
{
    void StartTiming(long now, bool isNewDay);

    void StopTiming(long now);
}
