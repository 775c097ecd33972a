/*
 * Puts the server under floods of connections, requests, oversized payloads and unknown ids, and
 * checks that ordinary players are still served. The connection tests run the server as a separate
 * process with a low limit of open files, while the others host a GameServer inside the test
 * process, where its log, memory and tables can be observed. Test clients make progress only while
 * _world is stepped, so waiting for a login goes through _world. The last test checks the
 * permissions of the files that the server writes.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Runtime.Versioning;
using System.Text;

namespace Eightfold.Server.Tests;

/// <summary>Hostile clients and other users of the machine.</summary>
public sealed class HostileClientTests : IDisposable
{
    private readonly TestWorld _world = new();
    private readonly TemporaryFolder _folder = new();

    /// <summary>
    /// Runs after each test, when the servers declared with using in the test are already closed,
    /// so the folder is no longer in use by them.
    /// </summary>
    public void Dispose()
    {
        _world.Dispose();
        _folder.Dispose();
    }

    /// <summary>The attacker opens more connections than the server may have open files, and sends requests that never end.</summary>
    [Fact]
    public async Task ConnectionFloodDoesntKeepPlayersOut()
    {
        using var server = new ServerProcess(_folder.Path, maxOpenFiles: 300);
        // Announces a body of 60000 bytes that is never sent, so the server keeps waiting for the
        // rest of the request.
        var unfinishedRequest = Encoding.ASCII.GetBytes($"POST /error/report HTTP/1.1\r\nHost: {server.Address}\r\nContent-Length: 60000\r\n\r\n");
        var attackers = new List<TcpClient>();
        for (var i = 0; i < 600; i++)
        {
            var attacker = new TcpClient();
            attackers.Add(attacker);
            // Even connections go to the HTTP address and odd ones to the game port, 300 each, so
            // both listeners are flooded; the odd ones stay silent.
            var isReporting = i % 2 == 0;
            var endpoint = isReporting ? IPEndPoint.Parse(server.Address) : new IPEndPoint(IPAddress.Loopback, server.Port);
            await attacker.ConnectAsync(endpoint);
            try
            {
                if (isReporting) await attacker.Client.SendAsync(unfinishedRequest);
            }
            catch (SocketException)
            {
                // The server has already closed the connection.
            }
        }
        // In the first round the 600 sockets are still held by the test, so the login has to
        // succeed in spite of them. Disposing them again in the second round has no effect.
        for (var round = 0; round < 2; round++)
        {
            // The game also retries if it gets no connection.
            Assert.True(SpinWait.SpinUntil(() => IsResponding() && CanLogIn(), TimeSpan.FromMinutes(4)));
            // The second pass runs after the attack has ended.
            foreach (var attacker in attackers) attacker.Dispose();
        }
        // Afterwards, the server accepts as many connections at once as before.
        Assert.True(SpinWait.SpinUntil(() => AcceptsConnections(100), TimeSpan.FromSeconds(60)));

        bool AcceptsConnections(int count)
        {
            // ToList opens all connections before the first one is read; otherwise they would not
            // have to be accepted at the same time.
            var clients = Enumerable.Range(0, count).Select(_ => new TcpClient("127.0.0.1", server.Port) { ReceiveTimeout = 5000 }).ToList();
            var handshake = new byte[17];
            // A connection counts if it delivers all 17 bytes and is still open. A short read
            // means that the server closed it, and so does a socket that is readable with no bytes
            // available.
            var areAccepted = clients.TrueForAll(client =>
                client.GetStream().ReadAtLeast(handshake, handshake.Length, throwOnEndOfStream: false) == handshake.Length
                && !(client.Client.Poll(0, SelectMode.SelectRead) && client.Available == 0));
            foreach (var client in clients) client.Dispose();
            return areAccepted;
        }

        // Each try uses a new client and gives it ten seconds; the outer wait repeats failed
        // tries. A positive PlayerId shows that the login was answered.
        bool CanLogIn()
        {
            using var player = new TestClient(server.Port, _folder.Path, "somebody");
            player.Connect();
            return SpinWait.SpinUntil(() =>
            {
                _world.Step();
                return player.Login.PlayerId > 0;
            }, TimeSpan.FromSeconds(10));
        }

        bool IsResponding()
        {
            try
            {
                return server.FetchConfiguration().Environments.Count > 0;
            }
            catch (AggregateException)
            {
                // A failed fetch counts as not yet responding, so that the surrounding wait tries
                // again instead of ending the test.
                return false;
            }
        }
    }

    /// <summary>Any client can complete the handshake. Connections without a login are closed when players need the capacity.</summary>
    [Fact]
    public void IdleConnectionsGiveWayToPlayers()
    {
        using var server = new ServerProcess(_folder.Path, maxOpenFiles: 300);
        using var player = new TestClient(server.Port, _folder.Path, "player");
        player.Connect();
        _world.StepUntil(() => player.Login.PlayerId > 0);
        var idleClients = new List<TestClient>();
        // 400 idle clients exceed the limit of 300 open files, so the newcomer can get in only if
        // the server gives up some of them.
        for (var i = 0; i < 400; i++)
        {
            // Declared inside the loop, so each client's callback sets its own flag.
            var hasHandshake = false;
            var idleClient = new TestClient(server.Port, _folder.Path, "nobody")
            {
                CreateLogin = (_, _) =>
                {
                    // Being asked for a login proves that the handshake is complete. The callback
                    // supplies none, so the connection stays idle.
                    hasHandshake = true;
                    return null!;
                },
            };
            idleClients.Add(idleClient);
            idleClient.Connect();
            _world.StepUntil(() => hasHandshake);
        }
        using var newcomer = new TestClient(server.Port, _folder.Path, "newcomer");
        newcomer.Connect();
        _world.StepUntil(() => newcomer.Login.PlayerId > 0);
        // The player logged in before the flood and must not be among the connections that were
        // closed for capacity.
        Assert.True(player.IsConnected);
        foreach (var idleClient in idleClients) idleClient.Dispose();
    }

    /// <summary>
    /// A client can leave before its handshake is processed. If the server still listed the connection, it would later close
    /// that one to make room, instead of an open one, until it has no file handle left.
    /// </summary>
    [Fact]
    public void HandshakeOfClosedConnectionIsIgnored()
    {
        using var limiter = new ConnectionLimiter();
        using var connection = new ClientConnection(new Socket(SocketType.Stream, ProtocolType.Tcp), limiter);
        connection.RestartTimeout();
        connection.Dispose();
        // The order is what matters here: the connection is verified after it was disposed, and
        // must then stay out of the limiter's list.
        connection.MarkVerified();
        Assert.Null(connection.ListEntry);
    }

    /// <summary>The server processes the requests of different clients in turn.</summary>
    [Fact]
    public void RequestFloodDoesntDelayOtherPlayers()
    {
        using var server = new GameServer(_folder.Options());
        using var attacker = new TestClient(server.GamePort, _folder.Path, "rogue");
        using var player = new TestClient(server.GamePort, _folder.Path, "player");
        attacker.Connect();
        player.Connect();
        // Both logins finish before the log is observed, so their requests can't get into the
        // recorded order.
        _world.StepUntil(() => attacker.Login.PlayerId > 0 && player.Login.PlayerId > 0);
        // Both clients send invalid requests, which the server logs in the order of processing.
        var order = new ConcurrentQueue<OpCode>();
        // The event outlives this test, so the handler is removed again below.
        Log.MessageLogged += RecordRequest;
        // On a busy machine, the player's request may arrive after all others have been processed.
        Assert.Contains(Enumerable.Range(0, 100), _ => FindPlayersPosition() <= 2);
        Log.MessageLogged -= RecordRequest;

        void RecordRequest(LogLevel level, string text)
        {
            // Takes the text before the first colon as the operation; messages that don't start
            // with an operation are skipped.
            if (Enum.TryParse<OpCode>(text.Split(':')[0], out var opCode)) order.Enqueue(opCode);
        }

        // Returns the zero-based place of the player's request among the 11 processed. In order of
        // arrival it would be 10, behind all others; taking turns puts it near the front, and one
        // round with at most 2 is enough.
        int FindPlayersPosition()
        {
            order.Clear();
            // Sending inside RunAndSave lets the requests pile up before they are processed; the
            // pauses give them time to arrive, the player's last.
            server.Accounts.RunAndSave(() =>
            {
                for (var i = 0; i < 10; i++) attacker.Send(OpCode.ITEM_DISMANTLE, new OutboundBuilder());
                Thread.Sleep(20);
                player.Send(OpCode.PET_THINGS_SELL, new OutboundBuilder());
                Thread.Sleep(20);
            });
            _world.StepUntil(() => order.Count == 11);
            return order.ToList().IndexOf(OpCode.PET_THINGS_SELL);
        }
    }

    [Fact]
    public void CompressedPayloadsAreLimitedInSize()
    {
        using var server = new GameServer(_folder.Options());
        using var attacker = new TestClient(server.GamePort, _folder.Path, "rogue");
        using var player = new TestClient(server.GamePort, _folder.Path, "player");
        // Null means that no answer has come yet, which the waits below rely on.
        LogicCode? attackerResult = null, playerResult = null;
        attacker.On(OpCode.ITEM_DISMANTLE, new LogicCodeInBound(), answer => attackerResult = answer.LogicCode);
        player.On(OpCode.SERVER_GET_LIST, new LogicCodeInBound(), answer => playerResult = answer.LogicCode);
        attacker.Connect();
        player.Connect();
        _world.StepUntil(() => attacker.Login.PlayerId > 0 && player.Login.PlayerId > 0);

        // Ten times 2^20 repetitions of "1," make 20,971,520 characters of valid JSON, which
        // compress to very little because they repeat.
        var twentyMegabytes = new OutboundBuilder().PutLongString(
            StringCompressor.CompressToBase64($"{{\"0\":[{string.Concat(Enumerable.Repeat("1,", 10 << 20))}1]}}"));
        // Decompressing it all would take much memory. Unlike time, memory can be measured reliably on any machine.
        var previousBytes = GC.GetTotalAllocatedBytes(precise: true);
        // The payload was built before the first measurement, so its own cost isn't counted.
        // Decompressed, the ten requests would hold about 200 million characters.
        for (var i = 0; i < 10; i++) attacker.Send(OpCode.ITEM_DISMANTLE, twentyMegabytes);
        _world.StepUntil(() => attackerResult is not null);
        player.Send(OpCode.SERVER_GET_LIST, new OutboundBuilder());
        _world.StepUntil(() => playerResult is not null);
        Assert.Equal((LogicCode.INVALID_INPUT_DATA, LogicCode.SUCCESS), (attackerResult, playerResult));
        // This total only grows, whatever the garbage collector frees, so even short-lived buffers
        // count. The bound is 20,971,520 bytes for client and server together, as both run in this
        // process.
        Assert.InRange(GC.GetTotalAllocatedBytes(precise: true) - previousBytes, 0, 20 << 20);
    }

    [Fact]
    public void RequestsForUnknownStagesFillNoMemory()
    {
        using var server = new GameServer(_folder.Options());
        var previousBytes = GC.GetTotalMemory(forceFullCollection: true);
        // Looks up 200,000 different ids without a table. If each miss were remembered, the
        // entries would add up.
        for (var stageId = 1_000_000; stageId < 1_200_000; stageId++) Assert.Null(server.FindTable(AssetPaths.StageDefinition, stageId));
        // Measures what is still alive after a collection. 41,943,040 bytes over 200,000 ids leave
        // about 210 bytes for each, so keeping more than that per miss fails.
        Assert.True(GC.GetTotalMemory(forceFullCollection: true) - previousBytes < 40 << 20);
    }

    [Fact]
    [UnsupportedOSPlatform("windows")]
    public async Task ServerFilesAreOnlyReadableForTheirOwner()
    {
        // Older versions left these files readable for all users.
        foreach (var name in new[] { "accounts.db", "errors.jsonl" })
        {
            File.WriteAllText(Path.Combine(_folder.Path, name), "");
            // The bits mean read and write for the owner, and read for group and others. The
            // server has to tighten files that already exist, not just create new ones properly.
            File.SetUnixFileMode(Path.Combine(_folder.Path, name), (UnixFileMode)0b110_100_100);
        }
        using var server = new GameServer(_folder.Options());
        using var http = new HttpClient();
        using var report = new StringContent(Json.Write(new GameLog { Content = "trouble" }));
        await http.PostAsync($"http://127.0.0.1:{server.ConfigurationPort}/error/report", report);
        Assert.Contains("trouble", File.ReadAllText(Path.Combine(_folder.Path, "errors.jsonl")));
        // The copy is written in the background, so the test waits for it; otherwise its
        // permissions would go unchecked.
        Assert.True(SpinWait.SpinUntil(() => File.Exists(Path.Combine(_folder.Path, "accounts.db.copy")), TimeSpan.FromMinutes(1)));
        var files = Directory.EnumerateFiles(_folder.Path).Where(file => !Path.GetFileName(file).StartsWith("server.")).ToList();
        // Makes sure that the database's side file is among those checked, which requires the
        // server to be still running.
        Assert.Contains(files, file => file.EndsWith("accounts.db-wal"));
        // The path is part of both tuples so that a failure names the file concerned.
        Assert.All(files, file => Assert.Equal((file, UnixFileMode.UserRead | UnixFileMode.UserWrite), (file, File.GetUnixFileMode(file))));
    }
}
