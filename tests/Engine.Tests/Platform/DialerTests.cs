using System.Net;
using System.Net.Sockets;

namespace Eightfold.Engine.Tests;

public class DialerTests
{
    [Fact]
    public async Task AnAddressThatLeadsNowhereIsInNobodysWay()
    {
        using var host = new TcpListener(IPAddress.Loopback, 0);
        host.Start();
        var port = ((IPEndPoint)host.LocalEndpoint).Port;
        var nowhere = IPAddress.Parse("127.0.0.2");
        using var silent = new TcpListener(nowhere, port);
        silent.Start(backlog: 1);
        // New connections get no response once the listener's backlog is full.
        var queue = Enumerable.Range(0, 8).Select(_ => Open(AddressFamily.InterNetwork)).ToList();
        foreach (var guest in queue) _ = guest.ConnectAsync(nowhere, port);

        using var limit = new CancellationTokenSource(TimeSpan.FromMinutes(1));
        using var found = await Dialer.Connect([nowhere, IPAddress.Loopback], port, Open, limit.Token);
        Assert.Equal(host.LocalEndpoint, found.RemoteEndPoint);
        queue.ForEach(guest => guest.Dispose());
    }

    private static Socket Open(AddressFamily family) => new(family, SocketType.Stream, ProtocolType.Tcp);
}
