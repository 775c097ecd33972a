namespace Eightfold;

/// <summary>What comes back of a ping, and what time it is there.</summary>
public sealed class EchoInbound : Inbound
{
    public long ServerTime { get; private set; }

    public void Deserialize(ByteBuf buffer)
    {
        buffer.GetByte();
        ServerTime = buffer.GetLong();
    }
}
