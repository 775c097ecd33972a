using System.Net;
using System.Net.Sockets;

namespace Eightfold;

/// <summary>Local test server that echoes messages, over TCP and UDP.</summary>
internal sealed class EchoServer : IDisposable
{
    public const int Ping = 0, Handshake = 4, Bind = 5, Test = 7;

    private const string Peer = "peer 1";

    private readonly int _headerSize;
    private readonly TcpListener _stream = new(IPAddress.Loopback, 0);
    private readonly UdpClient _datagrams = new(new IPEndPoint(IPAddress.Loopback, 0));

    public EchoServer(int headerSize)
    {
        _headerSize = headerSize;
        _stream.Start();
        _ = Task.Run(AnswerStream);
        _ = Task.Run(AnswerDatagrams);
    }

    public int Port => ((IPEndPoint)_stream.LocalEndpoint).Port;

    public int UdpPort => ((IPEndPoint)_datagrams.Client.LocalEndPoint!).Port;

    /// <summary>Whether the TCP client has also identified itself over UDP.</summary>
    public bool IsBound { get; private set; }

    public void Dispose()
    {
        _stream.Dispose();
        _datagrams.Dispose();
    }

    private async Task AnswerStream()
    {
        using var client = await _stream.AcceptSocketAsync();
        var (packer, answer, bytes) = (new MessagePacker(_headerSize), new ByteBuf(), new byte[ConnectorOptions.BufferSize]);
        while (await client.ReceiveAsync(bytes) is > 0 and var count)
            packer.Receive(bytes.AsSpan(0, count), message =>
            {
                packer.Begin(answer, message.OpCode);
                Answer(message, answer);
                packer.End(answer);
                message.Release();
                client.Send(answer.Written);
            });
    }

    private async Task AnswerDatagrams()
    {
        var answer = new ByteBuf();
        while (true)
        {
            var datagram = await _datagrams.ReceiveAsync();
            var message = Message.Copy(datagram.Buffer);
            answer.Reset();
            answer.PutShort(message.OpCode);
            Answer(message, answer);
            message.Release();
            await _datagrams.SendAsync(answer.Written.ToArray(), datagram.RemoteEndPoint);
        }
    }

    private void Answer(Message message, ByteBuf answer)
    {
        var body = new ByteBuf(0);
        message.ReadBody(body);
        if (message.OpCode == Handshake) answer.PutString(Peer, isShortString: false);
        else if (message.OpCode == Bind) IsBound = body.GetString(isShortString: false) == Peer;
        else
            while (body.UnreadBytes > 0) answer.PutByte(body.GetByte());
    }
}
