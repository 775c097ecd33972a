namespace Eightfold;

/// <summary>Rewards for how much the player has done while an event runs.</summary>
public abstract class PlayerEventProgress : EventWithNews, IEventTrack, IEventCounter
{
    protected abstract List<int> Claimed { get; }

    public StepState StateOf(RewardStep step, EventMoment now) =>
        Claimed.Contains(step.Id) ? StepState.Claimed : Reached(now) >= step.Required ? StepState.Ready : StepState.Later;

    public void Claim(int id, EventMoment now) => Claimed.Add(id);

    public abstract long Reached(EventMoment now);

    public abstract void Count(EventDeed deed, long points);
}
