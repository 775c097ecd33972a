using System.Net;
using System.Net.Sockets;

namespace Eightfold.Engine;

/// <summary>
/// Connects to a host by whichever of its addresses answers first: a name may also stand for virtual network cards, which lead
/// nowhere from here, and nobody says so.
/// </summary>
public static class Dialer
{
    /// <param name="open">Makes a socket that isn't connected yet.</param>
    public static async Task<Socket> Connect(string host, int port, Func<AddressFamily, Socket> open, CancellationToken cancel) =>
        await Connect(await Dns.GetHostAddressesAsync(host, cancel), port, open, cancel);

    internal static async Task<Socket> Connect(IPAddress[] addresses, int port, Func<AddressFamily, Socket> open, CancellationToken cancel)
    {
        using var search = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        Socket? first = null;
        Exception? last = null;
        await Task.WhenAll(addresses.OrderBy(address => address.AddressFamily).Select(Try));
        return first ?? throw last ?? new SocketException((int)SocketError.HostNotFound);

        async Task Try(IPAddress address)
        {
            Socket? socket = null;
            try
            {
                socket = open(address.AddressFamily);
                await socket.ConnectAsync(address, port, search.Token);
                if (Interlocked.CompareExchange(ref first, socket, null) is null) search.Cancel();
                else socket.Dispose();
            }
            catch (Exception error)
            {
                last = error;
                socket?.Dispose();
            }
        }
    }
}
