using System.Net;
using System.Net.Sockets;

namespace Eightfold.Server.Tests;

/// <summary>
/// Allocates ports for servers that restart on the same port. The system never assigns these ports to other programs,
/// and test runs in parallel get different ones.
/// </summary>
internal static class OwnPort
{
    /// <summary>Below the range from which the system assigns ports.</summary>
    private const int First = 20000;

    /// <summary>Listening on this address marks a port as reserved, for test runs in parallel. No client connects to it.</summary>
    private static readonly IPAddress Reserve = IPAddress.Parse("127.0.0.3");

    private static readonly List<TcpListener> Reserved = [];
    private static int _last = First - 1;

    public static int Next()
    {
        while (true)
        {
            _last++;
            if (Listen(Reserve) is not { } mark) continue;
            Reserved.Add(mark);
            if (Listen(IPAddress.Loopback) is not { } trial) continue;
            trial.Dispose();
            return _last;
        }
    }

    /// <summary>Returns null if the port is in use.</summary>
    private static TcpListener? Listen(IPAddress address)
    {
        var listener = new TcpListener(address, _last);
        try
        {
            listener.Start();
            return listener;
        }
        catch (SocketException)
        {
            listener.Dispose();
            return null;
        }
    }
}
