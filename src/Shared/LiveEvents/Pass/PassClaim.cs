namespace Eightfold;

/// <summary>What the levels of a pass bring, on one of its lines.</summary>
public sealed class PassClaim(OpCode opCode, Loader<EventData<RewardTrack>> rewards, ClaimWire wire, bool isPremium) : EventClaim(opCode, wire)
{
    /// <summary>For those who bought the pass.</summary>
    public bool IsPremium => isPremium;

    public override bool IsKept => true;

    public override IReadOnlyList<IEventStep> Steps(EventMoment now) => now.Get(rewards)?.Content.Steps ?? [];

    public override StepState StateOf(object standing, IEventStep step, EventMoment now)
    {
        var pass = (IPass)standing;
        return pass.IsClaimed(step.Id, isPremium) ? StepState.Claimed
            : step.Id <= pass.Level && (!isPremium || pass.IsPremium) ? StepState.Ready
            : StepState.Later;
    }

    protected override void Claim(object standing, IEventStep step, EventMoment now) => ((IPass)standing).Claim(step.Id, isPremium);
}
