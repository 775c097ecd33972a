/*
 * Adds the points of each deed to one running total, whatever the deed; claiming doesn't reduce
 * it, so the same total can reach several steps.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>What is simply added up: gems, VIP points, chests.</summary>
public sealed class PlayerEventMilestones : PlayerEventProgress
{
    [JsonProperty("0")]
    public long Counted { get; set; }

    [JsonProperty("1")]
    public List<int> RewardClaimed { get; set; } = [];

    protected override List<int> Claimed => RewardClaimed;

    public override long Reached(EventMoment now) => Counted;

    public override void Count(EventDeed deed, long points) => Counted += points;
}
