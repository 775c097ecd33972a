using Newtonsoft.Json;

namespace Eightfold;

/// <summary>
/// Player's record in an event with points for gold spent on enhancing gear. Points are only awarded for each full
/// amount of gold given in the event's table.
/// </summary>
public sealed class PlayerEventEnhanceGear : PlayerEventProgress
{
    [JsonProperty("0")]
    public long GoldSpent { get; set; }

    [JsonProperty("1")]
    public List<int> ClaimedRewards { get; set; } = [];

    protected override List<int> ClaimedStepIds => ClaimedRewards;

    public override long GetProgress(EventContext context) =>
        context.Get(AssetPaths.EnhanceGearPointValues)?.Content is { } points && points["gold_spent"] is > 0 and var goldUnit
            ? GoldSpent / goldUnit * points["point"] : 0;

    public override void CountAction(ScoredAction action, long gold) => GoldSpent += gold;
}
