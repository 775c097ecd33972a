using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Points for fights in the arena, most of them for victories.</summary>
public sealed class PlayerEventGloryWeek : PlayerEventProgress
{
    [JsonProperty("0")]
    public List<int> ClaimedIds { get; set; } = [];

    [JsonProperty("1")]
    public long PointEarned { get; set; }

    protected override List<int> Claimed => ClaimedIds;

    public override long Reached(EventMoment now) => PointEarned;

    public override void Count(EventDeed deed, long points) => PointEarned += points;
}
