/*
 * Takes a TCP and a UDP Connector through one scripted exchange, as a coroutine that begins on the
 * first frame. Run opens both against its own EchoServer, sends test messages, pings and a
 * handshake, and waits between the stages. Meanwhile the connectors' callbacks count correct
 * echoes and add lines to _log, which Run hands to OnFinished before it destroys its object.
 * HeaderSize has to be set before the first frame, because Run reads it at its start.
 */
using System.Diagnostics;

namespace Eightfold;

/// <summary>Tests the network transport over TCP and UDP against a local <see cref="EchoServer"/>, and reports the results.</summary>
public sealed class ConnectionTest : SceneComponent
{
    private const int MessageCount = 10;

    /// <summary>Time after which the results are reported, even if messages are missing.</summary>
    private static readonly TimeSpan Timeout = TimeSpan.FromSeconds(20);

    private static readonly string Expected = Describe(TestMessage.SentValues);

    private readonly List<AccountLine> _log = [];

    /// <summary>Size of the length prefix of each message, in bytes. The game uses 4.</summary>
    public int HeaderSize { get; set; } = 2;

    /// <summary>Receives the test results.</summary>
    internal Action<IReadOnlyList<AccountLine>>? OnFinished { get; set; }

    protected override void OnFirstFrame() => Start(Run());

    /// <summary>
    /// Values are compared as text, and invariant formatting keeps that text the same under every
    /// culture: 1.23f gives "1.23" even where a decimal comma is usual.
    /// </summary>
    private static string Describe(object[] values) => string.Join(", ", values.Select(static value => FormattableString.Invariant($"{value}")));

    private IEnumerator<Wait> Run()
    {
        // Server and connectors get the same HeaderSize, since both ends must agree on the length
        // prefix to find where a message ends.
        using var server = new EchoServer(HeaderSize);
        var (start, correctCount, peer) = (Stopwatch.GetTimestamp(), 0, "");
        // Opened before TCP because the handshake handler below sends its answer over this
        // connector.
        using var udp = Open(server.UdpPort, ConnectionProtocol.UDP_SOCKET);
        using var tcp = Open(server.TcpPort, ConnectionProtocol.TCP_SOCKET);
        tcp.RegisterReceiver((OpCode)EchoServer.Handshake, new TestMessage.PeerInbound(), response =>
        {
            peer = response.PeerId;
            // The id that came over TCP goes back over UDP; the server sets IsBound if it matches.
            udp.Send((OpCode)EchoServer.Bind, new OutboundBuilder().PutLongString(peer));
        });
        yield return WaitFor(() => tcp.IsConnected && udp.IsConnected);
        for (var i = 0; i < MessageCount; i++) tcp.Send((OpCode)EchoServer.Test, new TestMessage());
        tcp.Send((OpCode)EchoServer.Test, new TestMessage.UntypedMessage());
        udp.Send((OpCode)EchoServer.Test, new TestMessage());
        tcp.Ping();
        udp.Ping();
        tcp.Send((OpCode)EchoServer.Handshake);
        // The 2 are the untyped message and the datagram: 10 + 1 + 1 = 12 correct echoes.
        yield return WaitFor(() => correctCount == MessageCount + 2 && server.IsBound && tcp.LatestLatency > 0 && udp.LatestLatency > 0);
        AddResult("Correct messages", $"{correctCount} of {MessageCount + 2}");
        AddResult("Latency", $"{tcp.LatestLatency:0.00} ms, in datagrams {udp.LatestLatency:0.00} ms");
        AddResult("Bound as", peer);
        tcp.Disconnect();
        udp.Disconnect();
        yield return WaitFor(() => tcp.State == ConnectionState.DISCONNECTED && udp.State == ConnectionState.DISCONNECTED);
        OnFinished?.Invoke(_log);
        Object.Destroy();

        // Measured from the one start of the run, so all waits share the time: if connecting takes
        // 15 of the 20 seconds, 5 are left for the rest.
        Wait WaitFor(Func<bool> condition) => Wait.For(() => condition() || Stopwatch.GetElapsedTime(start) > Timeout);

        Connector Open(int port, ConnectionProtocol protocol)
        {
            var connector = new Connector { OnConnected = () => AddResult($"{protocol}", "connected"),
                OnDisconnected = () => AddResult($"{protocol}", "disconnected") };
            connector.Initialize(new ConnectorOptions("127.0.0.1", port, protocol) { HeaderSize = HeaderSize });
            connector.RegisterReceiver((OpCode)EchoServer.Test, new TestMessage(), response =>
            {
                if (Describe(response.ReceivedValues) == Expected) correctCount++;
                else AddResult($"{protocol}", $"wrong: {Describe(response.ReceivedValues)}");
            });
            connector.Connect();
            return connector;
        }
    }

    private void AddResult(string label, string result) => _log.Add(new AccountLine(label, result));
}
