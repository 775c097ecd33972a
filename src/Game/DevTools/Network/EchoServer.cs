/*
 * Answers test messages on two loopback sockets, each served by a background task that the
 * constructor starts. EchoTcp cuts the byte stream into messages with a MessagePacker, while
 * EchoUdp takes each datagram as one message. Both leave the body of the answer to WriteResponse,
 * which also sets IsBound when a client returns the peer id that the handshake gave out.
 */
using System.Net;
using System.Net.Sockets;

namespace Eightfold;

/// <summary>Local test server that echoes messages, over TCP and UDP.</summary>
internal sealed class EchoServer : IDisposable
{
    /// <summary>Operation codes of the test messages.</summary>
    public const int Handshake = 4, Bind = 5, Test = 7;

    private const string PeerId = "peer 1";

    private readonly int _headerSize;
    /// <summary>
    /// Port 0 lets the system pick a free port, which TcpPort then reads back.
    /// </summary>
    private readonly TcpListener _tcpListener = new(IPAddress.Loopback, 0);
    private readonly UdpClient _udpClient = new(new IPEndPoint(IPAddress.Loopback, 0));

    public EchoServer(int headerSize)
    {
        // Stored before the tasks start, because EchoTcp builds its packer from it.
        _headerSize = headerSize;
        // Has to run before TcpPort is read: until the listener is started, its endpoint still
        // shows port 0.
        _tcpListener.Start();
        _ = Task.Run(EchoTcp);
        _ = Task.Run(EchoUdp);
    }

    public int TcpPort => ((IPEndPoint)_tcpListener.LocalEndpoint).Port;

    public int UdpPort => ((IPEndPoint)_udpClient.Client.LocalEndPoint!).Port;

    /// <summary>Whether the TCP client has also identified itself over UDP.</summary>
    public bool IsBound { get; private set; }

    public void Dispose()
    {
        _tcpListener.Dispose();
        _udpClient.Dispose();
    }

    private async Task EchoTcp()
    {
        // Accepts a single client; the loop below ends when a receive returns 0, which means that
        // the client has closed its side.
        using var client = await _tcpListener.AcceptSocketAsync();
        // One packer serves the whole connection, since a message may be split over several
        // receives or share one with others.
        var (packer, response, bytes) = (new MessagePacker(_headerSize), new ByteBuf(), new byte[ConnectorOptions.BufferSize]);
        while (await client.ReceiveAsync(bytes) is > 0 and var count)
            packer.Receive(bytes.AsSpan(0, count), message =>
            {
                packer.BeginFrame(response, message.OpCode);
                WriteResponse(message, response);
                packer.EndFrame(response);
                message.Release();
                client.Send(response.Written);
            });
    }

    private async Task EchoUdp()
    {
        var response = new ByteBuf();
        while (true)
        {
            var datagram = await _udpClient.ReceiveAsync();
            var message = Message.Copy(datagram.Buffer);
            response.Reset();
            // Datagrams carry no length prefix, only the operation code and the body.
            response.PutShort(message.OpCode);
            WriteResponse(message, response);
            message.Release();
            await _udpClient.SendAsync(response.Written.ToArray(), datagram.RemoteEndPoint);
        }
    }

    private void WriteResponse(Message message, ByteBuf response)
    {
        var body = new ByteBuf(0);
        message.ReadBody(body);
        // A handshake is answered with the id and a test message with its own bytes. A bind adds
        // nothing, so its answer is the bare operation code.
        if (message.OpCode == Handshake) response.PutString(PeerId, isShortString: false);
        else if (message.OpCode == Bind) IsBound = body.GetString(isShortString: false) == PeerId;
        else
            while (body.UnreadByteCount > 0) response.PutByte(body.GetByte());
    }
}
