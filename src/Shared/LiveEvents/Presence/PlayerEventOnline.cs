using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Rewards for the time that the player stays, anew each day.</summary>
public sealed class PlayerEventOnline : IEventTrack, IEventPresence, IEventClock, IEventReach
{
    /// <summary>In seconds, as the server last reckoned it.</summary>
    [JsonProperty("1")]
    public long TotalTimeOnline { get; set; }

    [JsonProperty("2")]
    public List<int> Claimed { get; set; } = [];

    [JsonProperty("3")]
    public long LastCalculateTime { get; set; }

    /// <summary>In seconds, today.</summary>
    public long Reached(EventMoment now) => Until(now.Now);

    public StepState StateOf(RewardStep step, EventMoment now) => Claimed.Contains(step.Id) ? StepState.Claimed
        : step.Day != now.Day ? StepState.Later
        : Reached(now) >= step.Required ? StepState.Ready
        : SecondsTo(step, now) is null ? StepState.Missed
        : StepState.Later;

    public void Claim(int id, EventMoment now) => Claimed.Add(id);

    /// <summary>For who has come late, midnight is sooner.</summary>
    public long? SecondsTo(RewardStep step, EventMoment now) =>
        step.Day == now.Day && step.Required - Reached(now) is > 0 and var wait && wait < IEventClock.ToMidnight(now) ? wait : null;

    public void Come(long now, bool isNewDay)
    {
        if (isNewDay) TotalTimeOnline = 0;
        LastCalculateTime = now;
    }

    public void Leave(long now) => (TotalTimeOnline, LastCalculateTime) = (Until(now), now);

    /// <summary>Nothing for who was there already when the event began, until he comes again.</summary>
    private long Until(long now) => LastCalculateTime == 0 ? 0 : TotalTimeOnline + Math.Max(0, now - LastCalculateTime);
}

/// <summary>A record that counts how long its player is there.</summary>
public interface IEventPresence
{
    void Come(long now, bool isNewDay);

    void Leave(long now);
}
