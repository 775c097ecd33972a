using System.Collections.Immutable;
using System.Net;
using System.Net.Sockets;

namespace Eightfold.Server.Tests;

/// <summary>Proxy between the client and its server. It records all messages, and can delay responses or break the connection.</summary>
internal sealed class ConnectionProxy : IDisposable
{
    private const string ProxyAddress = "127.0.0.2";

    private readonly TcpListener _listener;
    private readonly int _serverPort;

    /// <summary>Starts the proxy, and makes the client's next connections go through it.</summary>
    public ConnectionProxy(int serverPort)
    {
        _serverPort = serverPort;
        _listener = new TcpListener(IPAddress.Parse(ProxyAddress), serverPort);
        _listener.Start();
        NetworkController.Instance.NetworkConfig.HostNameOverride = ProxyAddress;
        _ = Accept();
    }

    /// <summary>All requests so far. The buffers of these messages aren't reused, so they stay readable.</summary>
    public ImmutableList<Message> Requests { get; private set; } = [];

    /// <inheritdoc cref="Requests"/>
    public ImmutableList<Message> Responses { get; set; } = [];

    /// <summary>Request at which the connection breaks once, before the server gets it. Then reset to null.</summary>
    public OpCode? BreakAtRequest { get; set; }

    /// <summary>Request at whose response the connection breaks once, before the client gets it. Then reset to null.</summary>
    public OpCode? BreakAtResponse { get; set; }

    /// <summary>Whether responses are held back.</summary>
    public volatile bool IsStalled;

    /// <summary>Request from which on responses are held back.</summary>
    public OpCode? StallAtRequest { get; set; }

    /// <summary>Whether the connection has broken as planned, or no break was planned.</summary>
    public bool IsBreakDone => BreakAtRequest is null && BreakAtResponse is null;

    public void Dispose() => _listener.Dispose();

    private async Task Accept()
    {
        try
        {
            while (true) _ = ConnectToServer(await _listener.AcceptSocketAsync());
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // The test is over.
        }
    }

    private async Task ConnectToServer(Socket client)
    {
        using var server = new TcpClient();
        try
        {
            await server.ConnectAsync(IPAddress.Loopback, _serverPort);
            // Sends small messages at once, like client and server.
            client.NoDelay = server.NoDelay = true;
            await Task.WhenAny(
                ForwardMessages(client, server.Client, canStall: false, (message, code) =>
                {
                    Requests = Requests.Add(message);
                    IsStalled |= StallAtRequest == code;
                    return BreakAtRequest == code && (BreakAtRequest = null) is null;
                }),
                ForwardMessages(server.Client, client, canStall: true, (message, code) =>
                {
                    Responses = Responses.Add(message);
                    return BreakAtResponse == code && (BreakAtResponse = null) is null;
                }));
        }
        catch (SocketException)
        {
            // The server is gone.
        }
        client.Dispose();
    }

    /// <param name="onMessage">Called for each message; returns whether the connection breaks instead of forwarding it.</param>
    private async Task ForwardMessages(Socket from, Socket to, bool canStall, Func<Message, OpCode, bool> onMessage)
    {
        var (bytes, packer, isBroken, lastForwarding) = (new byte[16 * 1024], new MessagePacker(headerSize: 4), false, Task.CompletedTask);
        try
        {
            while (await from.ReceiveAsync(bytes) is > 0 and var read)
            {
                packer.Receive(bytes.AsSpan(0, read), message =>
                {
                    // The next connection may begin before this one has ended.
                    lock (_listener) isBroken |= onMessage(message, (OpCode)message.OpCode);
                });
                if (isBroken) break;
                lastForwarding = ForwardPart(lastForwarding, bytes[..read]);
            }
            await lastForwarding;
        }
        catch (Exception error) when (error is SocketException or ObjectDisposedException)
        {
            // When one side closes the connection, the other side is closed too.
        }

        // Responses are recorded when they come from the server, even if they are held back.
        async Task ForwardPart(Task previousForwarding, byte[] bytesToSend)
        {
            await previousForwarding;
            while (IsStalled && canStall) await Task.Delay(1);
            await to.SendAsync(bytesToSend);
        }
    }
}
