/*
 * Runs a Connector against a real listener on the loopback address. The network work goes on by
 * itself, whereas callbacks are collected and run when the test world steps a frame. Tests can
 * therefore wait for a connection state first, and then check in which order one frame reports the
 * events. CreateResponse builds the bytes that a server would send.
 */
using System.Net;
using System.Net.Sockets;

namespace Eightfold.Tests;

public class ConnectorTests
{
    /// <summary>
    /// A single instance is registered for all responses, so Number holds the value of the latest
    /// one. The callback has to read it before the next response is processed.
    /// </summary>
    private sealed class NumberInbound : ResultInbound
    {
        public int Number { get; private set; }

        protected override void ReadOnSuccess(ByteBuf buffer)
        {
            // Stored before the exception, so the callback for a broken body can still show the
            // number: -3 arrives as "UNREADABLE_ANSWER -3".
            Number = buffer.GetInt();
            if (Number < 0) throw new InvalidDataException("a broken body");
        }
    }

    [Fact]
    public void ResponsesArriveInOrderWithTheirOwnData()
    {
        using var world = new TestWorld();
        // Port 0 lets the system choose a free port, which is then read from LocalEndpoint.
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var events = new List<string>();
        var connector = new Connector { OnConnected = () => events.Add("connected"), OnDisconnected = () => events.Add("disconnected") };
        Assert.True(connector.Initialize(new ConnectorOptions("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port)));
        connector.RegisterReceiver(OpCode.MAIL_READ, new NumberInbound(), response => events.Add($"{response.LogicCode} {response.Number}"));

        connector.Connect();
        using (var server = listener.AcceptSocket())
            foreach (var number in (int[])[1, 2, -3, 4])
                server.Send(CreateResponse(number));
        // All data has arrived before the first frame processes it.
        Assert.True(SpinWait.SpinUntil(() => connector.State == ConnectionState.DISCONNECTED, TimeSpan.FromMinutes(1)));
        // A single frame has to deliver everything. Although the connection has already ended, its
        // responses come before the disconnection, and the unreadable third one doesn't stop the
        // fourth.
        world.Step();

        Assert.Equal(["connected", "SUCCESS 1", "SUCCESS 2", "UNREADABLE_ANSWER -3", "SUCCESS 4", "disconnected"], events);
    }

    /// <summary>
    /// Disconnect follows at once, while the attempt may still be running.
    /// </summary>
    [Fact]
    public void CancelledAttemptNeverConnects()
    {
        using var world = new TestWorld();
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        var events = new List<string>();
        var connector = new Connector { OnConnected = () => events.Add("connected"), OnDisconnected = () => events.Add("disconnected") };
        connector.Initialize(new ConnectorOptions("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port));
        connector.Connect();
        connector.Disconnect();
        Assert.True(SpinWait.SpinUntil(() => connector.State == ConnectionState.DISCONNECTED, TimeSpan.FromMinutes(1)));
        world.Step();
        // Indexing from the end also fails if nothing was reported, so the cancelled attempt has
        // to announce its end.
        Assert.Equal("disconnected", events[^1]);
        Assert.False(connector.IsConnected);
    }

    /// <summary>The address may come from a server, so it can be invalid.</summary>
    [Theory]
    [InlineData("127.0.0.1", 65536)]
    [InlineData("127.0.0.1", -1)]
    [InlineData(null, 80)]
    public void InvalidAddressOnlyEndsTheAttempt(string? host, int port)
    {
        using var world = new TestWorld();
        var isDisconnected = false;
        var connector = new Connector { OnDisconnected = () => isDisconnected = true };
        // Ports end at 65535, so the cases lie just outside both ends. A null host stands for 300
        // letters, longer than any valid host name. Initialize accepts all of them, and the
        // failure arrives later as a disconnection.
        Assert.True(connector.Initialize(new ConnectorOptions(host ?? new string('a', 300), port)));
        connector.Connect();
        world.StepUntil(() => isDisconnected);
    }

    [Fact]
    public void IdleConnectionDoesNotAllocate()
    {
        using var world = new TestWorld();
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var connector = new Connector();
        connector.Initialize(new ConnectorOptions("127.0.0.1", ((IPEndPoint)listener.LocalEndpoint).Port));
        connector.Connect();
        // The listener never accepts the connection explicitly. The system completes it from the
        // listener's queue.
        world.StepUntil(() => connector.IsConnected);
        // Lets work that happens only once after connecting finish before the measurement.
        world.Step(10);
        Assert.Equal(0, Garbage.Measure(() => world.Step(100)));
    }

    /// <summary>
    /// The body starts with a short 0, which is reported as SUCCESS, followed by the number that
    /// NumberInbound reads.
    /// </summary>
    private static byte[] CreateResponse(int number)
    {
        var packer = new MessagePacker(headerSize: 4);
        var buffer = new ByteBuf();
        packer.BeginFrame(buffer, (int)OpCode.MAIL_READ);
        buffer.PutShort(0);
        buffer.PutInt(number);
        packer.EndFrame(buffer);
        return buffer.Written.ToArray();
    }
}
