/*
 * Derives each reward's state from the claimed ids and the clock, storing only the ids.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Rewards for who is there at certain hours.</summary>
public sealed class PlayerEventGoldenTime : IEventTrack, IEventClock
{
    [JsonProperty("1")]
    public List<int> Claimed { get; set; } = [];

    /// <summary>
    /// The wait is null from the window's start on, so Ready must be tested before null counts as
    /// Missed.
    /// </summary>
    public StepState StateOf(RewardStep step, EventMoment now) =>
        Claimed.Contains(step.Id) ? StepState.Claimed
            : step.Day == now.Day && step.IsInTime(now.Now) ? StepState.Ready
            : SecondsTo(step, now) is null ? StepState.Missed
            : StepState.Later;

    /// <summary>
    /// Counts days from 0: day 1 with TimeStart 3600, seen 80000 seconds into the run, gives 10000.
    /// </summary>
    public long? SecondsTo(RewardStep step, EventMoment now) =>
        step.Day * TimeHelper.SecondsInDay + step.TimeStart - (now.Now - now.Run.StartTime) is > 0 and var wait ? wait : null;

    public void Claim(int id, EventMoment now) => Claimed.Add(id);
}
