namespace Eightfold;

/// <summary>Response to a ping, with the server's time.</summary>
public sealed class EchoInbound : Inbound
{
    public long ServerTime { get; private set; }

    public void Deserialize(ByteBuf buffer)
    {
        buffer.GetByte();
        ServerTime = buffer.GetLong();
    }
}
