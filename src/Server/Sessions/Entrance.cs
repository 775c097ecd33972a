using System.Net;
using System.Net.Sockets;

namespace Eightfold.Server;

/// <summary>A port where visitors come in. Whoever serves others plays here too: from this machine it is always reached.</summary>
internal sealed class Entrance : IDisposable
{
    private readonly List<TcpListener> _listeners = [];

    /// <param name="port">0 takes a free one.</param>
    /// <exception cref="SocketException">It is taken, or the address isn't one of this machine.</exception>
    public Entrance(IPAddress address, int port)
    {
        try
        {
            Open(address, port);
            if (!IPAddress.IsLoopback(address) && !ServerOptions.IsEverywhere(address)) Open(IPAddress.Loopback, Port);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public int Port => ((IPEndPoint)_listeners[0].LocalEndpoint).Port;

    public void LetIn(Door door, Func<Visitor, Task> receive)
    {
        foreach (var listener in _listeners) _ = Task.Run(() => door.LetIn(listener, receive));
    }

    public void Dispose() => _listeners.ForEach(listener => listener.Dispose());

    private void Open(IPAddress address, int port)
    {
        var listener = new TcpListener(address, port);
        _listeners.Add(listener);
        // Everywhere is also where the older addresses lead.
        if (address.Equals(IPAddress.IPv6Any)) listener.Server.DualMode = true;
        listener.Start();
    }
}
