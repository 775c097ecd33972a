namespace Eightfold;

/// <summary>What an event gives once, for all of it together.</summary>
/// <param name="gift">What that is; nothing where it isn't offered.</param>
public sealed class GiftClaim(OpCode opCode, Func<object, EventMoment, IReadOnlyList<Resource>?> gift) : EventClaim(opCode, IdWidth.None)
{
    /// <summary>What is shown as long as it isn't offered.</summary>
    public Func<EventMoment, IReadOnlyList<Resource>?> Promise { get; init; } = static _ => null;

    /// <summary>Whether the player has had it.</summary>
    public Func<object, bool> IsTaken { get; init; } = static _ => false;

    /// <summary>Notes that he has it.</summary>
    public required Action<object> Note { get; init; }

    public override IReadOnlyList<IEventStep> Steps(EventMoment now) => [];

    public override IEnumerable<IEventStep> Ready(object standing, EventMoment now) =>
        !IsTaken(standing) && gift(standing, now) is { Count: > 0 } rewards ? [new Gift([.. rewards])] : [];

    public override StepState StateOf(object standing, IEventStep step, EventMoment now) =>
        step is not Gift ? StepState.Later : IsTaken(standing) ? StepState.Claimed : gift(standing, now) is null ? StepState.Later : StepState.Ready;

    protected override void Claim(object standing, IEventStep step, EventMoment now) => Note(standing);

    private sealed record Gift(List<Resource> Rewards) : IEventStep
    {
        public int Id => 0;
    }
}
