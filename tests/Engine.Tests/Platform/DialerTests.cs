/*
 * Checks that Dialer.Connect reaches a working address although an earlier one in the list never
 * answers. Two loopback listeners share a port number, and the first is made unresponsive by
 * filling its backlog.
 */
using System.Net;
using System.Net.Sockets;

namespace Eightfold.Engine.Tests;

public class DialerTests
{
    [Fact]
    public async Task UnresponsiveAddressDoesNotBlockOthers()
    {
        // Port 0 lets the system pick a free port, which the second listener then reuses on
        // another address.
        using var server = new TcpListener(IPAddress.Loopback, 0);
        server.Start();
        var port = ((IPEndPoint)server.LocalEndpoint).Port;
        var unresponsiveAddress = IPAddress.Parse("127.0.0.2");
        using var unresponsiveServer = new TcpListener(unresponsiveAddress, port);
        unresponsiveServer.Start(backlog: 1);
        // New connections get no response once the listener's backlog is full.
        var pendingSockets = Enumerable.Range(0, 8).Select(_ => CreateSocket(AddressFamily.InterNetwork)).ToList();
        foreach (var socket in pendingSockets) _ = socket.ConnectAsync(unresponsiveAddress, port);

        using var timeout = new CancellationTokenSource(TimeSpan.FromMinutes(1));
        using var connection = await Dialer.Connect([unresponsiveAddress, IPAddress.Loopback], port, CreateSocket, timeout.Token);
        Assert.Equal(server.LocalEndpoint, connection.RemoteEndPoint);
        // The sockets stay open until here, because closing them earlier could free the backlog.
        pendingSockets.ForEach(socket => socket.Dispose());
    }

    private static Socket CreateSocket(AddressFamily family) => new(family, SocketType.Stream, ProtocolType.Tcp);
}
