namespace Eightfold;

/// <summary>Notice that the server closes the connection, with the reason.</summary>
public sealed class DisconnectInbound : Inbound
{
    public DisconnectReason Reason { get; private set; }

    public void Deserialize(ByteBuf buffer) => Reason = (DisconnectReason)buffer.GetByte();
}

public enum DisconnectReason
{
    EXCEED_CONNECTION,
    INCOMPATIBLE_VERSION,
    AUTHORIZATION_REQUIRED,
    ANOTHER_DEVICE_LOGIN,
    IDLE_TIMEOUT,
    ADMINISTRATOR_KICK,
    BLOCKED_USER,
    INTERNAL_SERVER_ERROR,
    MAINTAINANCE,
}
