namespace Eightfold;

/// <summary>Notice that the server will shut down for maintenance.</summary>
public sealed class ServerPrepareMaintainInbound : Inbound
{
    public int SecondsUntilShutdown { get; private set; }

    public void Deserialize(ByteBuf buffer) => SecondsUntilShutdown = buffer.GetInt();
}
