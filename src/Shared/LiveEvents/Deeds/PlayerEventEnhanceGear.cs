using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Points for the gold that the forge takes: so many for each full amount.</summary>
public sealed class PlayerEventEnhanceGear : PlayerEventProgress
{
    [JsonProperty("0")]
    public long GoldSpent { get; set; }

    [JsonProperty("1")]
    public List<int> PointClaimed { get; set; } = [];

    protected override List<int> Claimed => PointClaimed;

    public override long Reached(EventMoment now) =>
        now.Get(Loaders.EventEnhanceGearPoints)?.Content is { } worth && worth["gold_spent"] is > 0 and var each ? GoldSpent / each * worth["point"] : 0;

    public override void Count(EventDeed deed, long gold) => GoldSpent += gold;
}
