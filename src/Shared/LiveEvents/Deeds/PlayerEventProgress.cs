/*
 * Derives a step's state from two things that subclasses supply: the claimed ids and the progress
 * so far.
 */
namespace Eightfold;

/// <summary>Base class for events that reward total progress.</summary>
public abstract class PlayerEventProgress : ServerCountedProgress, IEventTrack, IEventCounter
{
    /// <summary>
    /// Must return the saved list itself, since Claim adds to it; an id added to a copy would be
    /// lost.
    /// </summary>
    protected abstract List<int> Claimed { get; }

    public StepState StateOf(RewardStep step, EventContext context) =>
        Claimed.Contains(step.Id) ? StepState.Claimed : GetProgress(context) >= step.Required ? StepState.Ready : StepState.NotReached;

    public void Claim(int id, EventContext context) => Claimed.Add(id);

    public abstract long GetProgress(EventContext context);

    public abstract void Count(ScoredAction action, long points);
}
