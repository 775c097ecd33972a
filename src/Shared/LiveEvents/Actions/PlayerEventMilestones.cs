using Newtonsoft.Json;

namespace Eightfold;

/// <summary>Progress in an event that adds up a single amount, such as gems spent, VIP points or chests opened.</summary>
public sealed class PlayerEventMilestones : PlayerEventProgress
{
    [JsonProperty("0")]
    public long Total { get; set; }

    [JsonProperty("1")]
    public List<int> ClaimedRewards { get; set; } = [];

    protected override List<int> ClaimedStepIds => ClaimedRewards;

    public override long GetProgress(EventContext context) => Total;

    public override void CountAction(ScoredAction action, long points) => Total += points;
}
