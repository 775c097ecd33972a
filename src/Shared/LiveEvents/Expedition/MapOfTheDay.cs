/*
 * Gives one map per ClaimDay: Ready offers it while IsClaimed is false, Claim sets that flag, and
 * StateOf then reports Claimed until the record's BeginDay resets it.
 */
namespace Eightfold;

/// <summary>A folded map for everybody who comes, once a day.</summary>
public sealed class MapOfTheDay() : EventClaim(OpCode.EVENT_EXPEDITION_DAILY_GIFT_CLAIM, IdWidth.Int)
{
    public override IReadOnlyList<IEventStep> Steps(EventMoment now) => [];

    /// <summary>
    /// The pattern also rejects null and other record types, which get no step instead of a failed
    /// cast.
    /// </summary>
    public override IEnumerable<IEventStep> Ready(object standing, EventMoment now) =>
        standing is PlayerEventExpeditionCheckin { IsClaimed: false } gift ? [new Gift(gift.ClaimDay)] : [];

    public override StepState StateOf(object standing, IEventStep step, EventMoment now) =>
        ((PlayerEventExpeditionCheckin)standing).IsClaimed ? StepState.Claimed : StepState.Ready;

    protected override void Claim(object standing, IEventStep step, EventMoment now) => ((PlayerEventExpeditionCheckin)standing).IsClaimed = true;

    /// <param name="Id">The day.</param>
    private sealed record Gift(int Id) : IEventStep
    {
        public List<Resource> Rewards { get; } = [new(TypeResources.EventExpeditionMapRandom, 1, 1)];
    }
}
