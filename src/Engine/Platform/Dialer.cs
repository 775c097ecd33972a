using System.Net;
using System.Net.Sockets;

namespace Eightfold.Engine;

/// <summary>
/// Connects to a host by trying all its addresses at once, and uses the one that responds first. A host name can also
/// resolve to virtual network adapters, which are unreachable but report no error.
/// </summary>
public static class Dialer
{
    /// <param name="open">Creates a socket that isn't connected yet.</param>
    public static async Task<Socket> Connect(string host, int port, Func<AddressFamily, Socket> open, CancellationToken cancel) =>
        await Connect(await Dns.GetHostAddressesAsync(host, cancel), port, open, cancel);

    internal static async Task<Socket> Connect(IPAddress[] addresses, int port, Func<AddressFamily, Socket> open, CancellationToken cancel)
    {
        using var attempts = CancellationTokenSource.CreateLinkedTokenSource(cancel);
        Socket? connectedSocket = null;
        Exception? lastError = null;
        await Task.WhenAll(addresses.OrderBy(address => address.AddressFamily).Select(Try));
        return connectedSocket ?? throw lastError ?? new SocketException((int)SocketError.HostNotFound);

        async Task Try(IPAddress address)
        {
            Socket? socket = null;
            try
            {
                socket = open(address.AddressFamily);
                await socket.ConnectAsync(address, port, attempts.Token);
                if (Interlocked.CompareExchange(ref connectedSocket, socket, null) is null) attempts.Cancel();
                else socket.Dispose();
            }
            catch (Exception error)
            {
                lastError = error;
                socket?.Dispose();
            }
        }
    }
}
