namespace Eightfold;

/// <summary>Level rewards on one track of a pass.</summary>
public sealed class PassClaim(OpCode opCode, AssetPath<EventData<RewardTrack>> rewards, ClaimFormat messageFormat, bool isPremium)
    : EventClaim(opCode, messageFormat)
{
    /// <summary>Whether the rewards are only for players who have bought the pass.</summary>
    public bool IsPremium => isPremium;

    public override bool IsMailedAtEnd => true;

    public override IReadOnlyList<IEventStep> Steps(EventContext context) => context.Get(rewards)?.Content.Steps ?? [];

    public override StepState StateOf(object progress, IEventStep step, EventContext context)
    {
        var pass = (IPass)progress;
        return pass.IsClaimed(step.Id, isPremium) ? StepState.Claimed
            : step.Id <= pass.Level && (!isPremium || pass.IsPremium) ? StepState.Ready
            : StepState.NotReached;
    }

    protected override void ApplyClaim(object progress, IEventStep step, EventContext context) => ((IPass)progress).Claim(step.Id, isPremium);
}
