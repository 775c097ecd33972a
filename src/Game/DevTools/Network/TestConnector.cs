/*
 * Plays a fixed exchange between an EchoServer and two connectors, one for datagrams and one for
 * the stream. Try, started on the first frame, moves on from each stage once its condition holds.
 * The callbacks set up in Open and for the handshake fill the state that these conditions and the
 * report use: right, peer and _log. Done gets the log after both connectors have disconnected, and
 * then the object is destroyed.
 */
namespace Eightfold;

/// <summary>Tests the network transport over TCP and UDP against a local <see cref="EchoServer"/>, and reports the results.</summary>
public sealed class TestConnector : SceneComponent
{
    private const int Messages = 10;

    private static readonly string Expected = Describe(TestMessage.Sent);

    private readonly List<AccountLine> _log = [];

    /// <summary>Size of the length prefix of each message, in bytes. The game uses 4.</summary>
    public int HeaderSize { get; set; } = 2;

    /// <summary>Receives the test results.</summary>
    internal Action<IReadOnlyList<AccountLine>>? Done { get; set; }

    protected override void OnFirstFrame() => Start(Try());

    /// <summary>
    /// Gives sent and received values one textual form, independent of culture, so that a plain
    /// string comparison decides whether an echo is right.
    /// </summary>
    private static string Describe(object[] values) => string.Join(", ", values.Select(static value => FormattableString.Invariant($"{value}")));

    private IEnumerator<Wait> Try()
    {
        using var server = new EchoServer(HeaderSize);
        var (right, peer) = (0, "");
        // Comes before the stream, whose handshake handler captures it to send the bind.
        using var datagrams = Open(server.UdpPort, ConnectionProtocol.UDP_SOCKET);
        using var stream = Open(server.Port, ConnectionProtocol.TCP_SOCKET);
        stream.RegisterReceiver((OpCode)EchoServer.Handshake, new TestMessage.PeerInbound(), answer =>
        {
            // Kept for the report, where it shows which id the server gave out.
            peer = answer.PeerId;
            datagrams.Send((OpCode)EchoServer.Bind, new UnknownOutbound().PutLongString(peer));
        });
        yield return Wait.For(() => stream.IsConnected && datagrams.IsConnected);
        for (var i = 0; i < Messages; i++) stream.Send((OpCode)EchoServer.Test, new TestMessage());
        stream.Send((OpCode)EchoServer.Test, new TestMessage.Loose());
        datagrams.Send((OpCode)EchoServer.Test, new TestMessage());
        stream.Ping();
        datagrams.Ping();
        stream.Send((OpCode)EchoServer.Handshake);
        // Right answers come from 10 typed messages, 1 loose one and 1 datagram, 12 in all.
        // IsBound shows that the id made its way from the stream to the datagrams, and a latency
        // above 0 that a ping was measured.
        yield return Wait.For(() => right == Messages + 2 && server.IsBound && stream.LatestLatency > 0 && datagrams.LatestLatency > 0);
        Note("Latency", $"{stream.LatestLatency:0.00} ms, in datagrams {datagrams.LatestLatency:0.00} ms");
        Note("Bound as", peer);
        stream.Disconnect();
        datagrams.Disconnect();
        yield return Wait.For(() => stream.State == ConnectionState.DISCONNECTED && datagrams.State == ConnectionState.DISCONNECTED);
        Done?.Invoke(_log);
        Object.Destroy();

        Connector Open(int port, ConnectionProtocol protocol)
        {
            // The callbacks are in place before Connect is called below, so that no change of
            // state goes unrecorded.
            var connector = new Connector { OnConnected = () => Note($"{protocol}", "connected"), OnDisconnected = () => Note($"{protocol}", "disconnected") };
            connector.Initialize(new ConnectorOptions("127.0.0.1", port, protocol) { HeaderSize = HeaderSize });
            connector.RegisterReceiver((OpCode)EchoServer.Test, new TestMessage(), answer =>
            {
                if (Describe(answer.Values) == Expected) right++;
                else Note($"{protocol}", $"wrong: {Describe(answer.Values)}");
            });
            connector.Connect();
            return connector;
        }
    }

    private void Note(string who, string what) => _log.Add(new AccountLine(who, what));
}
