using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Player's record in the glory week, an event with points for arena battles, won or lost.</summary>
public sealed class PlayerEventGloryWeek : PlayerEventProgress
{
    [JsonProperty("0")]
    public List<int> ClaimedRewards { get; set; } = [];

    [JsonProperty("1")]
    public long Points { get; set; }

    protected override List<int> ClaimedStepIds => ClaimedRewards;

    public override long GetProgress(EventContext context) => Points;

    public override void CountAction(ScoredAction action, long points) => Points += points;
}
