namespace Eightfold;

/// <summary>Single reward that isn't part of a track, such as the reward for completing all quests.</summary>
/// <param name="getReward">Returns the reward; null while it isn't available.</param>
public sealed class GiftClaim(OpCode opCode, Func<object, EventContext, IReadOnlyList<Resource>?> getReward) : EventClaim(opCode, IdWidth.None)
{
    /// <summary>Reward to show while it isn't available.</summary>
    public Func<EventContext, IReadOnlyList<Resource>?> PreviewRewards { get; init; } = static _ => null;

    /// <summary>Whether the player has claimed the reward.</summary>
    public Func<object, bool> IsClaimed { get; init; } = static _ => false;

    /// <summary>Marks the reward as claimed.</summary>
    public required Action<object> MarkClaimed { get; init; }

    public override IReadOnlyList<IEventStep> Steps(EventContext context) => [];

    public override IEnumerable<IEventStep> ReadySteps(object progress, EventContext context) =>
        !IsClaimed(progress) && getReward(progress, context) is { Count: > 0 } rewards ? [new Gift([.. rewards])] : [];

    public override StepState StateOf(object progress, IEventStep step, EventContext context) =>
        step is not Gift ? StepState.NotReached
        : IsClaimed(progress) ? StepState.Claimed
        : getReward(progress, context) is null ? StepState.NotReached
        : StepState.Ready;

    protected override void ApplyClaim(object progress, IEventStep step, EventContext context) => MarkClaimed(progress);

    private sealed record Gift(List<Resource> Rewards) : IEventStep
    {
        public int Id => 0;
    }
}
