using System.Collections.Immutable;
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

    /// <summary>So far. They are copies that nobody gives back.</summary>
    public ImmutableList<Message> Asked { get; private set; } = [];

    /// <inheritdoc cref="Asked"/>
    public ImmutableList<Message> Answered { get; set; } = [];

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
            // Small messages leave at once, as those of both sides do.
            client.NoDelay = server.NoDelay = true;
            await Task.WhenAny(
                Pass(client, server.Client, canStall: false, (message, code) =>
                {
                    Asked = Asked.Add(message);
                    IsStalled |= StallAt == code;
                    return CutBefore == code && (CutBefore = null) is null;
                }),
                Pass(server.Client, client, canStall: true, (message, code) =>
                {
                    Answered = Answered.Add(message);
                    return CutAfter == code && (CutAfter = null) is null;
                }));
        }
        catch (SocketException)
        {
            // The server is gone.
        }
        client.Dispose();
    }

    /// <param name="hear">Answers whether the line breaks there.</param>
    private async Task Pass(Socket from, Socket to, bool canStall, Func<Message, OpCode, bool> hear)
    {
        var (bytes, packer, isOver, passing) = (new byte[16 * 1024], new MessagePacker(headerSize: 4), false, Task.CompletedTask);
        try
        {
            while (await from.ReceiveAsync(bytes) is > 0 and var read)
            {
                packer.Receive(bytes.AsSpan(0, read), message =>
                {
                    // One connection may end while the next one begins.
                    lock (_listener) isOver |= hear(message, (OpCode)message.OpCode);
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
            while (IsStalled && canStall) await Task.Delay(1);
            await to.SendAsync(part);
        }
    }
}
