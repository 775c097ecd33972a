using System.Net;
using System.Net.Sockets;

namespace Eightfold;

/// <summary>The stream that the game talks over.</summary>
public sealed class TCPSocketConnection(ConnectorOptions options) : AbstractConnection(options)
{
    private const int LongestSend = 5000;

    protected override Socket Open(IPAddress address)
    {
        var socket = new Socket(address.AddressFamily, SocketType.Stream, ProtocolType.Tcp)
        {
            NoDelay = true,
            SendTimeout = LongestSend,
            SendBufferSize = ConnectorOptions.BufferSize,
            ReceiveBufferSize = ConnectorOptions.BufferSize,
        };
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
        socket.Connect(address, Options.Port);
        return socket;
    }
}
