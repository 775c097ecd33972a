/*
 * Works out each reward's state from the clock and the claimed ids, so only claims are stored.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Rewards that can be claimed at certain hours only.</summary>
public sealed class PlayerEventGoldenTime : IEventTrack, IEventCountdown
{
    [JsonProperty("1")]
    public List<int> ClaimedStepIds { get; set; } = [];

    /// <summary>
    /// Ready is tested before Missed because SecondsTo is null during the open hours too.
    /// </summary>
    public StepState StateOf(RewardStep step, EventContext context) =>
        ClaimedStepIds.Contains(step.Id) ? StepState.Claimed
            : step.Day == context.Day && step.IsAvailableAt(context.Now) ? StepState.Ready
            : SecondsTo(step, context) is null ? StepState.Missed
            : StepState.NotReached;

    /// <summary>
    /// Day 1 with a start at 43200, 100000 seconds into the run: 86400 + 43200 - 100000 = 29600
    /// seconds left.
    /// </summary>
    public long? SecondsTo(RewardStep step, EventContext context) =>
        step.Day * TimeHelper.SecondsInDay + step.DailyStartTime - (context.Now - context.Run.StartTime) is > 0 and var wait ? wait : null;

    public void Claim(int id, EventContext context) => ClaimedStepIds.Add(id);
}
