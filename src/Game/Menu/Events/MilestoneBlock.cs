namespace Eightfold;

/// <summary>Preview of the next major reward: the one in the middle of the event, or the last one when the event is almost completed.</summary>
public sealed class MilestoneBlock : EventBlock
{
    /// <summary>Fraction of the rewards that the player must have reached for the last one to be shown.</summary>
    private const float LastRewardThreshold = 0.85f;

    [FromTemplate] private Text Day { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        var steps = EventStepStatus.GetAll(liveEvent, progress, context);
        if (steps.Count == 0) return;
        var isNearTheEnd = steps.Count(step => step.State != StepState.NotReached) > steps.Count * LastRewardThreshold;
        var milestoneIndex = isNearTheEnd ? steps.Count - 1 : Math.Max(0, steps.Count / 2 - 1);
        Day.Content = UtilityGame.Format((isNearTheEnd ? "event_last_day" : "event_halfway").Localize(), milestoneIndex + 1);
        Rewards.ShowRewards(steps[milestoneIndex].Step.Rewards, isClaimed: steps[milestoneIndex].State == StepState.Claimed);
    }
}
