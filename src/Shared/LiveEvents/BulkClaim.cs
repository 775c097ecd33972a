namespace Eightfold;

/// <summary>Claims all available steps of several claims with one request.</summary>
public sealed record BulkClaim(OpCode OpCode, params EventClaim[] Claims)
{
    public List<(EventClaim Claim, IEventStep Step)> ReadySteps(object progress, EventContext context) =>
        [.. Claims.SelectMany(claim => claim.ReadySteps(progress, context), (claim, step) => (claim, step))];
}
