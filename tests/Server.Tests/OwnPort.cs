using System.Net;
using System.Net.Sockets;

namespace Eightfold.Server.Tests;

/// <summary>
/// Ports for servers that go and come back. Other programs never get them by chance, as they may get one that the system
/// has chosen, and other test runs pass them over.
/// </summary>
internal static class OwnPort
{
    /// <summary>Below those that the system deals out.</summary>
    private const int First = 20000;

    /// <summary>Nobody connects there: whoever listens keeps the same port of all other addresses for himself.</summary>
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

    /// <summary>Null where somebody else does.</summary>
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
