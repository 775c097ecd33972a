using System.Net.Sockets;

namespace Eightfold;

/// <summary>Single datagrams, each an operation code and a body without a length.</summary>
public sealed class UDPSocketConnection(ConnectorOptions options) : AbstractConnection(options)
{
    protected override Socket Open(AddressFamily family) => new(family, SocketType.Dgram, ProtocolType.Udp);
}
