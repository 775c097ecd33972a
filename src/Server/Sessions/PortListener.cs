using System.Net;
using System.Net.Sockets;

namespace Eightfold.Server;

/// <summary>Listens on a port, always on the loopback address too, since the player who hosts the server also plays on it.</summary>
internal sealed class PortListener : IDisposable
{
    /// <summary>Number of attempts to find a free port: one that is free on the address may be taken on the loopback address.</summary>
    private const int MaxAttempts = 20;

    private readonly List<TcpListener> _listeners = [];

    /// <param name="port">Port to listen on; 0 for any free port.</param>
    /// <exception cref="SocketException">The port is taken, or the address isn't one of this machine.</exception>
    public PortListener(IPAddress address, int port)
    {
        for (var attemptsLeft = port == 0 ? MaxAttempts : 1; _listeners.Count == 0; attemptsLeft--)
            try
            {
                Open(address, port);
                if (!IPAddress.IsLoopback(address) && !ServerOptions.IsWildcard(address)) Open(IPAddress.Loopback, Port);
            }
            catch
            {
                Dispose();
                _listeners.Clear();
                if (attemptsLeft == 1) throw;
            }
    }

    public int Port => ((IPEndPoint)_listeners[0].LocalEndpoint).Port;

    public void Accept(ConnectionLimiter limiter, Func<ClientConnection, Task> handle)
    {
        foreach (var listener in _listeners) _ = Task.Run(() => limiter.Accept(listener, handle));
    }

    public void Dispose() => _listeners.ForEach(listener => listener.Dispose());

    private void Open(IPAddress address, int port)
    {
        var listener = new TcpListener(address, port);
        _listeners.Add(listener);
        // The wildcard address includes IPv4.
        if (address.Equals(IPAddress.IPv6Any)) listener.Server.DualMode = true;
        listener.Start();
    }
}
