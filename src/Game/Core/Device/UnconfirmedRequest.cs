namespace Eightfold;

/// <summary>Request that the server hadn't answered when the player left. It is sent again at the next login.</summary>
/// <param name="Player">Id of the player who sent the request.</param>
/// <param name="Number">Unique number, by which the server recognizes a request that it has already handled.</param>
public sealed record UnconfirmedRequest(long Player, long Number, OpCode OpCode, byte[] Body) : Outbound
{
    public void Serialize(ByteBuf buffer) => buffer.PutBytes(Body);
}
