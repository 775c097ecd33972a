using System.Collections.Immutable;
using System.Net;
using System.Net.Sockets;

namespace Eightfold.Server.Tests;

/// <summary>Proxy between the client and its server. It records all messages, and can delay responses or break the connection.</summary>
internal sealed class Line : IDisposable
{
    private const string Here = "127.0.0.2";

    private readonly TcpListener _listener;
    private readonly int _port;

    /// <summary>Starts the proxy, and makes the client's next connections go through it.</summary>
    public Line(int serverPort)
    {
        _port = serverPort;
        _listener = new TcpListener(IPAddress.Parse(Here), serverPort);
        _listener.Start();
        NetworkController.Instance.NetworkConfig.HostNameForce = Here;
        _ = Accept();
    }

    /// <summary>All requests so far. The buffers of these messages aren't reused, so they stay readable.</summary>
    public ImmutableList<Message> Asked { get; private set; } = [];

    /// <inheritdoc cref="Asked"/>
    public ImmutableList<Message> Answered { get; set; } = [];

    /// <summary>Request at which the connection breaks once, before the server gets it. Then reset to null.</summary>
    public OpCode? CutBefore { get; set; }

    /// <summary>Request at whose response the connection breaks once, before the client gets it. Then reset to null.</summary>
    public OpCode? CutAfter { get; set; }

    /// <summary>Whether responses are held back.</summary>
    public volatile bool IsStalled;

    /// <summary>Request from which on responses are held back.</summary>
    public OpCode? StallAt { get; set; }

    /// <summary>Whether the connection has broken as planned, or no break was planned.</summary>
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
            // Sends small messages at once, like client and server.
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

    /// <param name="hear">Called for each message; returns whether the connection breaks instead of forwarding it.</param>
    private async Task Pass(Socket from, Socket to, bool canStall, Func<Message, OpCode, bool> hear)
    {
        var (bytes, packer, isOver, passing) = (new byte[16 * 1024], new MessagePacker(headerSize: 4), false, Task.CompletedTask);
        try
        {
            while (await from.ReceiveAsync(bytes) is > 0 and var read)
            {
                packer.Receive(bytes.AsSpan(0, read), message =>
                {
                    // The next connection may begin before this one has ended.
                    lock (_listener) isOver |= hear(message, (OpCode)message.OpCode);
                });
                if (isOver) break;
                passing = ForwardPart(passing, bytes[..read]);
            }
            await passing;
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // When one side closes the connection, the other side is closed too.
        }

        // Responses are recorded when they come from the server, even if they are held back.
        async Task ForwardPart(Task before, byte[] part)
        {
            await before;
            while (IsStalled && canStall) await Task.Delay(1);
            await to.SendAsync(part);
        }
    }
}
