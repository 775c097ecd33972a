using System.Net;
using System.Net.Sockets;

namespace Eightfold;

/// <summary>Single datagrams, each an operation code and a body without a length.</summary>
public sealed class UDPSocketConnection(ConnectorOptions options) : AbstractConnection(options)
{
    protected override Socket Open(IPAddress address)
    {
        var socket = new Socket(address.AddressFamily, SocketType.Dgram, ProtocolType.Udp);
        socket.Connect(address, Options.Port);
        return socket;
    }
}
