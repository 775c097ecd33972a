/*
 * Works out each reward step's state on demand from a running count and the ids claimed so far.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Rewards for gems that are spent while the event runs.</summary>
public sealed class PlayerEventSpentGem : IEventTrack, IEventCounter
{
    [JsonProperty("0")]
    public int Counted { get; set; }

    [JsonProperty("1")]
    public List<int> RewardClaimed { get; set; } = [];

    /// <summary>
    /// Claimed is tested first because a claim leaves Counted unchanged.
    /// </summary>
    public StepState StateOf(RewardStep step, EventMoment now) =>
        RewardClaimed.Contains(step.Id) ? StepState.Claimed : Counted >= step.Required ? StepState.Ready : StepState.Later;

    public void Claim(int id, EventMoment now) => RewardClaimed.Add(id);
}
