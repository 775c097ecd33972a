/*
 * Supplies the stream socket for the protocol whose messages need framing: TCP keeps no message
 * boundaries, so Connector pairs this connection with a MessagePacker.
 */
using System.Net.Sockets;

namespace Eightfold;

/// <summary>TCP connection, which the game uses.</summary>
public sealed class TCPSocketConnection(ConnectorOptions options) : AbstractConnection(options)
{
    private const int SendTimeoutMilliseconds = 5000;

    protected override Socket CreateSocket(AddressFamily family)
    {
        // NoDelay sends small messages at once instead of gathering them into larger packets.
        var socket = new Socket(family, SocketType.Stream, ProtocolType.Tcp)
        {
            NoDelay = true,
            SendTimeout = SendTimeoutMilliseconds,
            SendBufferSize = ConnectorOptions.BufferSize,
            ReceiveBufferSize = ConnectorOptions.BufferSize,
        };
        socket.SetSocketOption(SocketOptionLevel.Socket, SocketOptionName.KeepAlive, true);
        return socket;
    }
}
