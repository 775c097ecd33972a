using System.Net;
using System.Net.Sockets;

namespace Eightfold.Server.Tests;

/// <summary>
/// Allocates ports for servers that restart on the same port. The system never assigns these ports to other programs,
/// and test runs in parallel get different ones.
/// </summary>
internal static class PortAllocator
{
    /// <summary>Below the range from which the system assigns ports.</summary>
    private const int FirstPort = 20000;

    /// <summary>Listening on this address marks a port as reserved, for test runs in parallel. No client connects to it.</summary>
    private static readonly IPAddress ReservationAddress = IPAddress.Parse("127.0.0.3");

    private static readonly List<TcpListener> Reservations = [];
    private static int _lastPort = FirstPort - 1;

    public static int Next()
    {
        while (true)
        {
            _lastPort++;
            if (TryListen(ReservationAddress) is not { } reservation) continue;
            Reservations.Add(reservation);
            if (TryListen(IPAddress.Loopback) is not { } probe) continue;
            probe.Dispose();
            return _lastPort;
        }
    }

    /// <summary>Returns null if the port is in use.</summary>
    private static TcpListener? TryListen(IPAddress address)
    {
        var listener = new TcpListener(address, _lastPort);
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
