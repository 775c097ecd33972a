namespace Eightfold;

/// <summary>What a player had done when he left, and the server hadn't answered yet: it is told when he comes back.</summary>
/// <param name="Number">By which the server knows whether it has heard of it all the same.</param>
public sealed record UnheardDeed(long Player, long Number, OpCode OpCode, byte[] Body) : Outbound
{
    public void Serialize(ByteBuf buffer) => buffer.PutBytes(Body);
}
