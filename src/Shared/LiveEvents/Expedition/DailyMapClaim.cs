/*
 * Offers one map as long as the player's record is unclaimed: ReadySteps builds the step,
 * ApplyClaim sets the IsClaimed flag that StateOf reads, and the record's BeginDay clears it.
 */
namespace Eightfold;

/// <summary>Free expedition map for each day. Its destination is random.</summary>
public sealed class DailyMapClaim() : EventClaim(OpCode.EVENT_EXPEDITION_DAILY_GIFT_CLAIM, IdWidth.Int)
{
    /// <summary>
    /// Empty, so EventStepStatus.GetAll lists nothing for this claim; its step comes from
    /// ReadySteps alone.
    /// </summary>
    public override IReadOnlyList<IEventStep> Steps(EventContext context) => [];

    public override IEnumerable<IEventStep> ReadySteps(object progress, EventContext context) =>
        progress is PlayerEventExpeditionCheckin { IsClaimed: false } gift ? [new Gift(gift.ClaimDay)] : [];

    /// <summary>
    /// Ignores the step and casts, so another record type throws here, while ReadySteps yields
    /// nothing for it.
    /// </summary>
    public override StepState StateOf(object progress, IEventStep step, EventContext context) =>
        ((PlayerEventExpeditionCheckin)progress).IsClaimed ? StepState.Claimed : StepState.Ready;

    protected override void ApplyClaim(object progress, IEventStep step, EventContext context) => ((PlayerEventExpeditionCheckin)progress).IsClaimed = true;

    /// <param name="Id">Day of the event.</param>
    private sealed record Gift(int Id) : IEventStep
    {
        public List<Resource> Rewards { get; } = [new(ResourceType.EventExpeditionMapRandom, 1, 1)];
    }
}
