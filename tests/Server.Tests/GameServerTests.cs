using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Eightfold.Server.Tests;

public class GameServerTests
{
    [Fact]
    public void ClientsCanOnlyPingBeforeTheLogin()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var server = new GameServer(folder.Options());
        using var client = new Connector();
        var resultCodes = new List<LogicCode>();
        client.Initialize(new ConnectorOptions("127.0.0.1", server.GamePort));
        client.RegisterReceiver(OpCode.PLAYER_GET_DATA, new LogicCodeInBound(), answer => resultCodes.Add(answer.LogicCode));
        client.RegisterReceiver(OpCode.MAIL_READ, new LogicCodeInBound(), answer => resultCodes.Add(answer.LogicCode));
        client.OnConnected = () =>
        {
            client.Ping();
            client.Send(OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(PlayerDataType.BASIC_INFO));
            client.Send(OpCode.MAIL_READ);
        };
        client.Connect();
        world.StepUntil(() => resultCodes.Count == 2 && client.LatestLatency > 0);
        Assert.DoesNotContain(LogicCode.SUCCESS, resultCodes);
    }

    [Fact]
    public void WarmUpLeavesNoTraces()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        var clock = new ManualClock("2026-07-08");
        using var server = new GameServer(folder.Options(clock));
        server.WarmUp();
        Assert.Empty(server.Accounts.Store.GetNewest(1));
        clock.Advance(TimeSpan.FromDays(1));
        using var first = new TestClient(server.GamePort, folder.Path, "somebody");
        first.Connect();
        world.StepUntil(() => first.Login.PlayerId > 0);
        server.Accounts.RunAndSave(() => Assert.Equal(server.Now, server.Accounts.Open(first.Login.PlayerId)!.Info.CreatedTime));
        Assert.Empty(world.LoggedProblems);
    }

    /// <summary>Rejected clients get the reason.</summary>
    [Theory]
    [InlineData("1.0.9", true, LogicCode.SUCCESS)]
    [InlineData("0.9.0", true, LogicCode.HANDSHAKE_CLIENT_VERSION_OUTDATE)]
    [InlineData("1.1.0", true, LogicCode.HANDSHAKE_CLIENT_VERSION_FORBIDDEN)]
    [InlineData("", true, LogicCode.HANDSHAKE_CLIENT_VERSION_FORBIDDEN)]
    [InlineData("1.0.0", false, LogicCode.HANDSHAKE_SHARED_SECRET_INVALID)]
    public void OnlyCompatibleClientsAreAccepted(string version, bool hasSharedSecrets, LogicCode expected)
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var otherFolder = new TemporaryFolder();
        using var server = new GameServer(folder.Options());
        using var client = new TestClient(server.GamePort, hasSharedSecrets ? folder.Path : otherFolder.Path, "somebody") { Version = version };
        client.Connect();
        world.StepUntil(() => client.HandshakeResult is not null);
        Assert.Equal(expected, client.HandshakeResult);
    }

    [Fact]
    public void SecondLoginEndsTheFirstSession()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var server = new GameServer(folder.Options());
        using var first = new TestClient(server.GamePort, folder.Path, "somebody");
        using var second = new TestClient(server.GamePort, folder.Path, "somebody");
        first.Connect();
        world.StepUntil(() => first.Login.PlayerId > 0);
        second.Connect();
        world.StepUntil(() => second.Login.PlayerId > 0 && first.DisconnectReason is not null && !first.IsConnected);
        Assert.Equal(first.Login.PlayerId, second.Login.PlayerId);
        Assert.Equal(DisconnectReason.ANOTHER_DEVICE_LOGIN, first.DisconnectReason);
        Assert.True(second.IsConnected);
    }

    /// <summary>Either the player reconnects before the server has noticed the lost connection, or the server ends during the session.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void OnlineTimeCountsHoweverTheSessionEnds(bool isServerEnding)
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        var clock = new ManualClock("2026-07-08");
        var options = folder.Options(clock) with
        {
            Calendar = new EventCalendar(Sheet.Read("event,data_id,first_day,days\nEVENT_ONLINE,1,2026-07-08,4", "events"), [])
        };
        var server = new GameServer(options);
        using var firstSession = LogIn();
        clock.Advance(TimeSpan.FromMinutes(40));
        if (isServerEnding)
        {
            server.Dispose();
            server = new GameServer(options);
        }
        using var nextSession = LogIn(isReconnect: true);
        server.Accounts.RunAndSave(() => Assert.Equal(2400,
            server.Feature<LiveEventFeature>().FindProgress(server.Accounts.Open(nextSession.Login.PlayerId)!,
                LiveEvents.OnlineTime) is (PlayerEventOnlineTime onlineEvent,
                var context)
                ? onlineEvent.GetProgress(context)
                : 0));
        server.Accounts.RunAndSave(() => Assert.Equal(2400, server.Accounts.Open(nextSession.Login.PlayerId)!.Get<PlayerStatistics>().TotalTimeOnline));
        server.Dispose();

        TestClient LogIn(bool isReconnect = false)
        {
            var client = new TestClient(server.GamePort, folder.Path, "somebody") { IsReconnect = isReconnect };
            client.Connect();
            world.StepUntil(() => client.Login.PlayerId > 0);
            return client;
        }
    }

    /// <summary>A user can start the game several times, and close any instance.</summary>
    [Fact]
    public void AnotherGameTakesOverTheSharedServer()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        var options = new ServerOptions(folder.Path, TestWorld.ContentFolder);
        // The folder still names the port of a server that has ended.
        var unusedPort = PortAllocator.Next();
        new GameServer(options with { ConfigurationPort = unusedPort }).Dispose();
        var parallelGames = ParallelEnumerable.Range(0, 2).Select(_ => new SharedServer(options)).ToList();
        using var lastGame = new SharedServer(options);
        Assert.All(parallelGames, game => Assert.Equal(lastGame.ConfigurationPort, game.ConfigurationPort));
        Assert.NotEqual(unusedPort, lastGame.ConfigurationPort);
        foreach (var game in parallelGames) game.Dispose();
        Assert.True(SpinWait.SpinUntil(IsResponding, TimeSpan.FromMinutes(2)));

        bool IsResponding()
        {
            using var player = new TcpClient();
            try
            {
                player.Connect(IPAddress.Loopback, lastGame.ConfigurationPort);
                return true;
            }
            catch (SocketException)
            {
                return false;
            }
        }
    }

    /// <summary>The game that takes over the server waits for the port, and logs one warning.</summary>
    [Fact]
    public void TakeoverWaitsForAnOccupiedPort()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var portOwner = new TcpListener(IPAddress.Loopback, 0);
        portOwner.Start();
        var previousLock = new DataFolderLock(folder.Path);
        previousLock.PublishPorts(0, ((IPEndPoint)portOwner.LocalEndpoint).Port);
        using var server = new SharedServer(folder.Options());
        previousLock.Dispose();
        Assert.True(SpinWait.SpinUntil(() => world.LoggedProblems.Count > 0, TimeSpan.FromMinutes(2)));
        Thread.Sleep(TimeSpan.FromSeconds(1));
        Assert.Single(world.LoggedProblems);
        portOwner.Stop();
        Assert.True(SpinWait.SpinUntil(() => DataFolderLock.ReadPorts(folder.Path) is not null, TimeSpan.FromMinutes(2)));
    }

    /// <summary>Friends connect to one of the machine's addresses, or to any of them. The host's own game uses the loopback address.</summary>
    [Fact]
    public void HostCanPlayOnTheServerToo()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        var addresses = NetworkInterface.GetAllNetworkInterfaces().SelectMany(adapter => adapter.GetIPProperties().UnicastAddresses);
        var ipv4Addresses = addresses.Select(information => information.Address)
            .Where(address => address.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(address));
        foreach (var address in ipv4Addresses.Take(1).Append(IPAddress.IPv6Any))
        {
            using var server = new GameServer(folder.Options() with { Address = address, GamePort = 0, ConfigurationPort = 0 });
            using var game = new SharedServer(folder.Options());
            foreach (var port in (int[])[game.ConfigurationPort, server.GamePort]) new TcpClient("127.0.0.1", port).Dispose();
        }
    }

    [Fact]
    public async Task ServerListRespectsPortForwarding()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var server = new GameServer(folder.Options());
        using var http = new HttpClient { DefaultRequestHeaders = { Host = "friend:9000" } };
        var serverInfo = Json.Read<ServerEnvironmentList>(
            await http.GetStringAsync($"http://127.0.0.1:{server.ConfigurationPort}/remote/config"))!.Environments[0];
        Assert.Equal(("friend", "9000", 9000 + server.GamePort - server.ConfigurationPort),
            (serverInfo.LoadBalancerHost, serverInfo.LoadBalancerPort, serverInfo.GamePort));
    }

    [Fact]
    public void OccupiedPortDoesntLockTheAccounts()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var portOwner = new TcpListener(IPAddress.Loopback, 0);
        portOwner.Start();
        var options = folder.Options();
        Assert.Throws<SocketException>(() => new GameServer(options with { GamePort = ((IPEndPoint)portOwner.LocalEndpoint).Port }));
        new GameServer(options).Dispose();
    }

    /// <summary>The attacker has recorded everything that the player ever sent, and knows the secrets that all clients share.</summary>
    [Fact]
    public void RecordedLoginsDontOpenAnAccount()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var server = new GameServer(folder.Options());
        // The account dates from a version without public keys.
        var account = 0L;
        server.Accounts.RunAndSave(() =>
        {
            account = server.CreateAccount().Id;
            server.Accounts.SetKey("identity 0", new LoginKey("somebody").SecretHash, server.Accounts.Open(account)!);
        });
        var recordedLogin = LogIn(null).SentLogin!;
        var attackerKey = new LoginKey("thief");
        Assert.Equal(0, LogIn((_, _) => recordedLogin).Login.PlayerId);
        Assert.Equal(0, LogIn((sharedSecret, sessionSecret) => CreateStolenLogin(sharedSecret, sessionSecret, attackerKey.PublicKey)).Login.PlayerId);
        Assert.Equal(0, LogIn((sharedSecret, sessionSecret) => CreateStolenLogin(sharedSecret, sessionSecret, recordedLogin.PublicKey)).Login.PlayerId);
        Assert.Equal(account, LogIn(null).Login.PlayerId);

        LoginEncryptedOutbound CreateStolenLogin(string sharedSecret, string sessionSecret, string publicKey)
        {
            var proof = SessionProof.CreateLoginProof(sharedSecret, sessionSecret, recordedLogin.AuthProvider, recordedLogin.SecretHash);
            return new() { SecretHash = recordedLogin.SecretHash, LoginProof = proof, PublicKey = publicKey, Signature = attackerKey.Sign(proof) };
        }

        TestClient LogIn(Func<string, string, LoginEncryptedOutbound>? createLogin)
        {
            using var owner = new TestClient(server.GamePort, folder.Path, "somebody");
            using var client = createLogin is null ? owner : new TestClient(server.GamePort, folder.Path, "") { CreateLogin = createLogin };
            client.Connect();
            world.StepUntil(() => client.Login.PlayerId > 0 || client.Login.LogicCode != LogicCode.SUCCESS);
            return client;
        }
    }

    [Fact]
    public void RefusedAccountBindingChangesNothing()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var server = new GameServer(folder.Options());
        var (key, name) = (new LoginKey("somebody"), new string('a', 300));
        LoginEncryptedOutbound? oversizedLogin = null;
        using var client = new TestClient(server.GamePort, folder.Path, "")
        {
            CreateLogin = (sharedSecret, sessionSecret) =>
            {
                var proof = SessionProof.CreateLoginProof(sharedSecret, sessionSecret, AuthProvider.APPLE, name);
                oversizedLogin = new()
                {
                    AuthProvider = AuthProvider.APPLE, SecretHash = name, LoginProof = proof, PublicKey = key.PublicKey, Signature = key.Sign(proof)
                };
                return LoginEncryptedOutbound.Of(key, AuthProvider.DEVICE_INFO, sharedSecret, sessionSecret);
            },
        };
        LogicCode? response = null;
        client.On(OpCode.PLAYER_BIND_ACCOUNT, new LogicCodeInBound(), answer => response = answer.LogicCode);
        client.Connect();
        world.StepUntil(() => client.Login.PlayerId > 0);
        client.Send(OpCode.PLAYER_BIND_ACCOUNT, oversizedLogin!);
        world.StepUntil(() => response is not null);
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, response);
        server.Accounts.RunAndSave(() =>
        {
            Assert.Null(server.Accounts.FindByKey(new Identity(AuthProvider.APPLE, name).KeyKind, name));
            Assert.Equal([AuthProvider.DEVICE_INFO], server.Accounts.Open(client.Login.PlayerId)!.Get<Identities>().Providers);
        });
    }

    /// <summary>The server responds to every request, and logs no errors.</summary>
    [Fact]
    public void RandomPayloadsCauseNoErrors()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var server = new GameServer(folder.Options());
        using var client = new TestClient(server.GamePort, folder.Path, "somebody");
        client.Connect();
        world.StepUntil(() => client.Login.PlayerId > 0);
        var random = new Random(7);
        var opCodes = Enum.GetValues<OpCode>().Except([OpCode.DELETE_ACCOUNT]).ToList();
        var responseCount = 0;
        client.On(OpCode.FAKE_DATA, new LogicCodeInBound(), _ => responseCount++);
        for (var round = 1; round <= 20; round++)
        {
            foreach (var opCode in opCodes) client.Send(opCode, new RandomPayload(random));
            world.StepUntil(() => responseCount == round);
        }
        Assert.Empty(world.LoggedProblems);
    }

    [Fact]
    public void NotificationsOfARequestArriveTogether()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var server = new GameServer(folder.Options());
        using var client = new TestClient(server.GamePort, folder.Path, "somebody");
        client.Connect();
        world.StepUntil(() => client.Login.PlayerId > 0);
        var messages = new List<string>();
        client.On(OpCode.SERVER_NOTICE, new ServerNoticeInbound(), notice => messages.Add(string.Join(' ', notice.Types)));
        Notify(NotificationType.QUEST_UPDATE, NotificationType.MAIL_CHANGED, NotificationType.QUEST_UPDATE);
        Assert.Throws<InvalidOperationException>(() => server.Accounts.RunAndSave(() =>
        {
            Notify(NotificationType.FRIEND_ADD);
            throw new InvalidOperationException();
        }));
        Notify(NotificationType.GUILD_UPDATE);
        world.StepUntil(() => messages.Contains("GUILD_UPDATE"));
        Assert.Equal(["MAIL_CHANGED QUEST_UPDATE", "GUILD_UPDATE"], messages);

        void Notify(params NotificationType[] types) => server.Accounts.RunAndSave(() =>
        {
            foreach (var type in types) server.Notify(server.Accounts.Open(client.Login.PlayerId)!, type);
        });
    }

    [Fact]
    public void FailedTransactionsAreRolledBack()
    {
        using var folder = new TemporaryFolder();
        using var store = new AccountStore(Path.Combine(folder.Path, "accounts.db"));
        var accounts = new Accounts(store);
        Account account = null!;
        accounts.RunAndSave(() => account = accounts.Create());
        Assert.Throws<InvalidOperationException>(() => accounts.RunAndSave(() =>
        {
            account.Get<PlayerBasicInfo>().Level = 9;
            accounts.SetKey("name", "x", accounts.Create());
            throw new InvalidOperationException();
        }));
        accounts.RunAndSave(() =>
        {
            Assert.Equal(1, account.Get<PlayerBasicInfo>().Level);
            Assert.Null(accounts.FindByKey("name", "x"));
            Assert.Same(account, accounts.Open(account.Id));
        });
    }

    private sealed class RandomPayload(Random random) : Outbound
    {
        public void Serialize(ByteBuf buffer)
        {
            for (var remaining = random.Next(40); remaining > 0; remaining--) buffer.PutByte((byte)(random.Next(2) * random.Next(256)));
        }
    }
}
