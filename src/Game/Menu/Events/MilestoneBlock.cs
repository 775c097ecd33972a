namespace Eightfold;

/// <summary>Preview of the next major reward: the one in the middle of the event, or the last one when the event is almost completed.</summary>
public sealed class MilestoneBlock : EventBlock
{
    private const float NearTheEnd = 0.85f;

    [FromTemplate] private Text Day { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Gift { get; set; } = null!;

    internal override void Show(LiveEvent live, object standing, EventContext now)
    {
        var gifts = EventStepStatus.Of(live, standing, now);
        if (gifts.Count == 0) return;
        var isNearTheEnd = gifts.Count(gift => gift.State != StepState.NotReached) > gifts.Count * NearTheEnd;
        var milestone = isNearTheEnd ? gifts.Count - 1 : Math.Max(0, gifts.Count / 2 - 1);
        Day.Content = UtilityGame.Format((isNearTheEnd ? "event_last_day" : "event_halfway").Localize(), milestone + 1);
        Gift.GenerateRewards(gifts[milestone].Step.Rewards, isClaimed: gifts[milestone].State == StepState.Claimed);
    }
}
