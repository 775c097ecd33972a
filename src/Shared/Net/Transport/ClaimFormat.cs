namespace Eightfold;

/// <summary>Format of requests that claim a reward or buy a pack by its id. The response repeats the id after the rewards.</summary>
/// <param name="RequestIdWidth">Size of the id in the request. Without an id, the next reward in order is claimed.</param>
/// <param name="ResponseIdWidth">Size of the id in the response.</param>
/// <param name="FlagCount">Number of flags after the id. The client always sends false, and the server ignores them.</param>
/// <param name="Variant">Distinguishes claims that share an operation code, starting at 1; 0 if there is only one.</param>
public readonly record struct ClaimFormat(IdWidth RequestIdWidth, IdWidth ResponseIdWidth = IdWidth.None, int FlagCount = 0, byte Variant = 0)
{
    /// <summary>Whether the response contains the id before the rewards.</summary>
    public bool IsIdBeforeRewards { get; init; }

    public static implicit operator ClaimFormat(IdWidth width) => new(width, width);

    public OutboundBuilder BodyFor(int id)
    {
        var body = new OutboundBuilder().PutId(RequestIdWidth, id);
        for (var i = 0; i < FlagCount; i++) body.PutBool(false);
        if (Variant > 0) body.PutByte(Variant);
        return body;
    }
}
