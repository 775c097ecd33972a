using System.Net.Sockets;

namespace Eightfold;

/// <summary>UDP connection. Each datagram is one message: a code and a body, without a length prefix.</summary>
public sealed class UDPSocketConnection(ConnectorOptions options) : AbstractConnection(options)
{
    protected override Socket CreateSocket(AddressFamily family) => new(family, SocketType.Dgram, ProtocolType.Udp);
}
