using System.Net;
using System.Net.Sockets;

namespace Eightfold.Server.Tests;

/// <summary>The way between the client and its server: it hears everything, and breaks or stalls where the test wants it.</summary>
internal sealed class Line : IDisposable
{
    private const string Here = "127.0.0.2";

    private readonly TcpListener _listener;
    private readonly int _port;

    /// <summary>From now on the client goes this way.</summary>
    public Line(int serverPort)
    {
        _port = serverPort;
        _listener = new TcpListener(IPAddress.Parse(Here), serverPort);
        _listener.Start();
        NetworkController.Instance.NetworkConfig.HostNameForce = Here;
        _ = Accept();
    }

    /// <summary>Copies that nobody gives back. Who looks while something may come locks them.</summary>
    public List<Message> Asked { get; } = [];

    /// <inheritdoc cref="Asked"/>
    public List<Message> Answered { get; } = [];

    /// <summary>It breaks in place of passing on this request; once.</summary>
    public OpCode? CutBefore { get; set; }

    /// <summary>It breaks in place of passing on the answer to it; once.</summary>
    public OpCode? CutAfter { get; set; }

    /// <summary>While true, nothing comes back.</summary>
    public volatile bool IsStalled;

    /// <summary>It stalls from this request on.</summary>
    public OpCode? StallAt { get; set; }

    public bool IsWhole => CutBefore is null && CutAfter is null;

    public void Dispose() => _listener.Dispose();

    private async Task Accept()
    {
        try
        {
            while (true) _ = Join(await _listener.AcceptSocketAsync());
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The test is over.
        }
    }

    private async Task Join(Socket client)
    {
        using var server = new TcpClient();
        try
        {
            await server.ConnectAsync(IPAddress.Loopback, _port);
            await Task.WhenAny(
                Pass(client, server.Client, Asked, code =>
                {
                    IsStalled |= StallAt == code;
                    return CutBefore == code && (CutBefore = null) is null;
                }),
                Pass(server.Client, client, Answered, code => CutAfter == code && (CutAfter = null) is null));
        }
        catch (SocketException)
        {
            // The server is gone.
        }
        client.Dispose();
    }

    private async Task Pass(Socket from, Socket to, List<Message> heard, Func<OpCode, bool> isCut)
    {
        var (bytes, packer, isOver, passing) = (new byte[16 * 1024], new MessagePacker(headerSize: 4), false, Task.CompletedTask);
        try
        {
            while (await from.ReceiveAsync(bytes) is > 0 and var read)
            {
                packer.Receive(bytes.AsSpan(0, read), message =>
                {
                    lock (heard) heard.Add(message);
                    isOver |= isCut((OpCode)message.OpCode);
                });
                if (isOver) break;
                passing = PassOn(passing, bytes[..read]);
            }
            await passing;
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // Whoever ends it first, the other one follows.
        }

        // Also of a stalled line it is heard what the server says.
        async Task PassOn(Task before, byte[] part)
        {
            await before;
            while (IsStalled && heard == Answered) await Task.Delay(1);
            await to.SendAsync(part);
        }
    }
}
