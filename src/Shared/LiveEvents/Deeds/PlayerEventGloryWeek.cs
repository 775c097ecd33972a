/*
 * Adds the points passed to Count to one saved total, which the base class compares with each
 * step's requirement to decide what can be claimed.
 */
using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Points for arena battles, won or lost.</summary>
public sealed class PlayerEventGloryWeek : PlayerEventProgress
{
    [JsonProperty("0")]
    public List<int> ClaimedIds { get; set; } = [];

    [JsonProperty("1")]
    public long PointEarned { get; set; }

    protected override List<int> Claimed => ClaimedIds;

    public override long GetProgress(EventContext context) => PointEarned;

    public override void Count(ScoredAction action, long points) => PointEarned += points;
}
