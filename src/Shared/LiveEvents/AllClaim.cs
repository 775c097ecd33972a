namespace Eightfold;

/// <summary>Takes all that waits on some claims, in one answer.</summary>
public sealed record AllClaim(OpCode OpCode, params EventClaim[] Claims)
{
    public List<(EventClaim Claim, IEventStep Step)> Ready(object standing, EventMoment now) =>
        [.. Claims.SelectMany(claim => claim.Ready(standing, now), (claim, step) => (claim, step))];
}
