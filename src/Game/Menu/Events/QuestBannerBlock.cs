namespace Eightfold;

/// <summary>Quests of an event as banners, side by side. Some have a second reward for players who have bought the event's card.</summary>
public sealed class QuestBannerBlock : EventBlock
{
    private CellList<QuestBanner> _quests = null!;
    private LiveEvent _liveEvent = null!;

    /// <summary>Quest whose first reward is being claimed. Its second reward is claimed next, if there is one.</summary>
    private int? _claimingStepId;

    [FromTemplate] private Template QuestTemplate { get; set; } = null!;
    [FromTemplate] private Transform Quests { get; set; } = null!;

    internal override ModuleShowRewards? RewardsOf(int stepId) => FindRewards(_quests, stepId);

    internal override void Show(LiveEvent liveEvent, object progress, EventContext context)
    {
        _liveEvent = liveEvent;
        var steps = EventStepStatus.GetAll(liveEvent, progress, context);
        var firstClaimable = steps.Find(status => status.Claim is not null).Step;
        _quests.Show(steps, (cell, status) =>
            cell.Show(status, liveEvent.Claims.Length > 1 ? liveEvent.Claims[1].StateOf(progress, status.Step, context) : null,
                isDefault: status.Step == firstClaimable,
                context));
        // The player claims both rewards with one press: the second request follows when the first has succeeded.
        if (steps.Find(status => status.Step.Id == _claimingStepId) is not { State: StepState.Claimed } claimed) return;
        _claimingStepId = null;
        if (claimed.Claim is { } premiumClaim) LiveEventRequests.Claim(liveEvent, premiumClaim, claimed.Step);
    }

    protected override void OnCreated() => _quests = new CellList<QuestBanner>(QuestTemplate, Quests, cell => cell.Claimed = Claim);

    private void Claim(EventStepStatus status)
    {
        _claimingStepId = status.State == StepState.Claimed ? null : status.Step.Id;
        LiveEventRequests.Claim(_liveEvent, status.Claim!, status.Step);
    }
}
