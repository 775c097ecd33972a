namespace Eightfold;

/// <summary>Base class for records of events with a single total, which unlocks rewards one after another.</summary>
public abstract class PlayerEventProgress : ServerCountedProgress, IEventTrack, IEventCounter
{
    protected abstract List<int> ClaimedStepIds { get; }

    public StepState StateOf(RewardStep step, EventContext context) =>
        ClaimedStepIds.Contains(step.Id) ? StepState.Claimed : GetProgress(context) >= step.RequiredAmount ? StepState.Ready : StepState.NotReached;

    public void Claim(int id, EventContext context) => ClaimedStepIds.Add(id);

    public abstract long GetProgress(EventContext context);

    public abstract void CountAction(ScoredAction action, long points);
}
