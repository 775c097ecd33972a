namespace Eightfold;

/// <summary>Request that claims all ready steps of several event claims at once.</summary>
public sealed record BulkClaim(OpCode OpCode, params EventClaim[] Claims)
{
    public List<(EventClaim Claim, IEventStep Step)> ReadySteps(object progress, EventContext context) =>
        [.. Claims.SelectMany(claim => claim.ReadySteps(progress, context), (claim, step) => (claim, step))];
}
