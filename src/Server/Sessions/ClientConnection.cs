using System.Net;
using System.Net.Sockets;

namespace Eightfold.Server;

/// <summary>A client's connection, which is unverified at first.</summary>
internal sealed class ClientConnection(Socket socket, ConnectionLimiter limiter) : IDisposable
{
    public Socket Socket => socket;

    /// <summary>IP address, which several players can share.</summary>
    public IPAddress? Address { get; } = (socket.RemoteEndPoint as IPEndPoint)?.Address;

    /// <summary>Entry in the list of connections that may be closed; null once logged in.</summary>
    internal LinkedListNode<ClientConnection>? ListEntry { get; set; }

    /// <summary>Time of the client's latest progress, from <see cref="Environment.TickCount64"/>.</summary>
    internal long IdleSince { get; set; }

    internal bool IsClosed { get; private set; }

    /// <summary>Restarts the timeout, after the client has made progress.</summary>
    public void RestartTimeout() => limiter.RestartTimeout(this);

    /// <summary>Marks the client as verified. It no longer has a timeout, but may be disconnected to make room for another connection.</summary>
    public void MarkVerified() => limiter.MarkVerified(this);

    /// <summary>Marks the client as logged in, which exempts it from all limits.</summary>
    public void MarkLoggedIn() => limiter.Exempt(this);

    public async Task Send(ReadOnlyMemory<byte> bytes)
    {
        while (bytes.Length > 0) bytes = bytes[await socket.SendAsync(bytes)..];
    }

    public void Dispose()
    {
        IsClosed = true;
        limiter.Exempt(this);
        socket.Dispose();
    }
}
