/*
 * Derives a timed reward's state from the claimed ids and the current moment.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Rewards for who is there at certain hours.</summary>
public sealed class PlayerEventGoldenTime : IEventTrack
{
    [JsonProperty("1")]
    public List<int> Claimed { get; set; } = [];

    /// <summary>
    /// An unclaimed step whose hours have passed returns to Later, not Missed.
    /// </summary>
    public StepState StateOf(RewardStep step, EventMoment now) =>
        Claimed.Contains(step.Id) ? StepState.Claimed : step.Day == now.Day && step.IsInTime(now.Now) ? StepState.Ready : StepState.Later;

    public void Claim(int id, EventMoment now) => Claimed.Add(id);
}
