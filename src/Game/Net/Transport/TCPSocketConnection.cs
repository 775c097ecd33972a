using System.Net.Sockets;

namespace Eightfold;

/// <summary>TCP connection, which the game uses.</summary>
public sealed class TCPSocketConnection(ConnectorOptions options) : AbstractConnection(options)
{
    private const int LongestSend = 5000;

    protected override Socket Open(AddressFamily family)
    {
        var socket = new Socket(family, SocketType.Stream, ProtocolType.Tcp)
        {
            NoDelay = true,
            SendTimeout = LongestSend,
            SendBufferSize = ConnectorOptions.BufferSize,
            ReceiveBufferSize = ConnectorOptions.BufferSize,
        };
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
        return socket;
    }
}
