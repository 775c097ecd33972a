using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace Eightfold.Server.Tests;

public class GameServerTests
{
    [Fact]
    public void StrangersGetNothingButAnEcho()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var server = new GameServer(folder.Options());
        using var client = new Connector();
        var answers = new List<LogicCode>();
        client.Initialize(new ConnectorOptions("127.0.0.1", server.Port));
        client.RegisterReceiver(OpCode.PLAYER_GET_DATA, new LogicCodeInBound(), answer => answers.Add(answer.LogicCode));
        client.RegisterReceiver(OpCode.MAIL_READ, new LogicCodeInBound(), answer => answers.Add(answer.LogicCode));
        client.OnConnected = () =>
        {
            client.Ping();
            client.Send(OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(PlayerDataType.BASIC_INFO));
            client.Send(OpCode.MAIL_READ);
        };
        client.Connect();
        world.StepUntil(() => answers.Count == 2 && client.LatestLatency > 0);
        Assert.DoesNotContain(LogicCode.SUCCESS, answers);
    }

    [Fact]
    public void WhatTheServerRehearsesNeverHappened()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        var clock = new SetClock("2026-07-08");
        using var server = new GameServer(folder.Options(clock));
        server.WarmUp();
        Assert.Empty(server.Accounts.Store.GetNewest(1));
        clock.Pass(TimeSpan.FromDays(1));
        using var first = new TestClient(server.Port, folder.Path, "somebody");
        first.Connect();
        world.StepUntil(() => first.Login.PlayerId > 0);
        server.Accounts.Change(() => Assert.Equal(server.Now, server.Accounts.Open(first.Login.PlayerId)!.Info.CreatedTime));
        Assert.Empty(world.Complaints);
    }

    /// <summary>Rejected clients get the reason.</summary>
    [Theory]
    [InlineData("1.0.9", true, LogicCode.SUCCESS)]
    [InlineData("0.9.0", true, LogicCode.HANDSHAKE_CLIENT_VERSION_OUTDATE)]
    [InlineData("1.1.0", true, LogicCode.HANDSHAKE_CLIENT_VERSION_FORBIDDEN)]
    [InlineData("", true, LogicCode.HANDSHAKE_CLIENT_VERSION_FORBIDDEN)]
    [InlineData("1.0.0", false, LogicCode.HANDSHAKE_SHARED_SECRET_INVALID)]
    public void OnlyGamesThatFitAreLetIn(string version, bool knowsSecrets, LogicCode expected)
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var elsewhere = new TemporaryFolder();
        using var server = new GameServer(folder.Options());
        using var client = new TestClient(server.Port, knowsSecrets ? folder.Path : elsewhere.Path, "somebody") { Version = version };
        client.Connect();
        world.StepUntil(() => client.Greeting is not null);
        Assert.Equal(expected, client.Greeting);
    }

    [Fact]
    public void AnAccountIsPlayedInOnePlace()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var server = new GameServer(folder.Options());
        using var first = new TestClient(server.Port, folder.Path, "somebody");
        using var second = new TestClient(server.Port, folder.Path, "somebody");
        first.Connect();
        world.StepUntil(() => first.Login.PlayerId > 0);
        second.Connect();
        world.StepUntil(() => second.Login.PlayerId > 0 && first.Kicked is not null && !first.IsConnected);
        Assert.Equal(first.Login.PlayerId, second.Login.PlayerId);
        Assert.Equal(DisconnectReason.ANOTHER_DEVICE_LOGIN, first.Kicked);
        Assert.True(second.IsConnected);
    }

    /// <summary>Either the player reconnects before the server has noticed the lost connection, or the server ends during the session.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheTimeThatSomebodyWasThereCountsHoweverItEnded(bool isServerEnding)
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        var clock = new SetClock("2026-07-08");
        var options = folder.Options(clock) with
        {
            Calendar = new EventCalendar(Sheet.Read("event,data_id,first_day,days\nEVENT_ONLINE,1,2026-07-08,4", "events"), [])
        };
        var server = new GameServer(options);
        using var before = LogIn();
        clock.Pass(TimeSpan.FromMinutes(40));
        if (isServerEnding)
        {
            server.Dispose();
            server = new GameServer(options);
        }
        using var again = LogIn(isBack: true);
        server.Accounts.Change(() => Assert.Equal(2400,
            server.Feature<LiveEventFeature>().Find(server.Accounts.Open(again.Login.PlayerId)!, LiveEvents.Online) is (PlayerEventOnline there, var now)
                ? there.GetProgress(now)
                : 0));
        server.Accounts.Change(() => Assert.Equal(2400, server.Accounts.Open(again.Login.PlayerId)!.Get<PlayerStatistics>().TotalTimeOnline));
        server.Dispose();

        TestClient LogIn(bool isBack = false)
        {
            var client = new TestClient(server.Port, folder.Path, "somebody") { IsReconnect = isBack };
            client.Connect();
            world.StepUntil(() => client.Login.PlayerId > 0);
            return client;
        }
    }

    /// <summary>A user can start the game several times, and close any instance.</summary>
    [Fact]
    public void AnotherGameCarriesOnWithTheServerOfTheOneThatEnds()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        var options = new ServerOptions(folder.Path, TestWorld.ContentFolder);
        // The folder still names the port of a server that has ended.
        var lost = OwnPort.Next();
        new GameServer(options with { ConfigurationPort = lost }).Dispose();
        var atOnce = ParallelEnumerable.Range(0, 2).Select(_ => new SharedServer(options)).ToList();
        using var last = new SharedServer(options);
        Assert.All(atOnce, game => Assert.Equal(last.ConfigurationPort, game.ConfigurationPort));
        Assert.NotEqual(lost, last.ConfigurationPort);
        foreach (var game in atOnce) game.Dispose();
        Assert.True(SpinWait.SpinUntil(IsResponding, TimeSpan.FromMinutes(2)));

        bool IsResponding()
        {
            using var player = new TcpClient();
            try
            {
                player.Connect(IPAddress.Loopback, last.ConfigurationPort);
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
    public void AnotherProgramCanTakeThePortFirst()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var other = new TcpListener(IPAddress.Loopback, 0);
        other.Start();
        var previousLock = new DataFolderLock(folder.Path);
        previousLock.PublishPorts(0, ((IPEndPoint)other.LocalEndpoint).Port);
        using var server = new SharedServer(folder.Options());
        previousLock.Dispose();
        Assert.True(SpinWait.SpinUntil(() => world.Complaints.Count > 0, TimeSpan.FromMinutes(2)));
        Thread.Sleep(TimeSpan.FromSeconds(1));
        Assert.Single(world.Complaints);
        other.Stop();
        Assert.True(SpinWait.SpinUntil(() => DataFolderLock.ReadPorts(folder.Path) is not null, TimeSpan.FromMinutes(2)));
    }

    /// <summary>Friends connect to one of the machine's addresses, or to any of them. The host's own game uses the loopback address.</summary>
    [Fact]
    public void WhoServesOthersPlaysThereToo()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        var addresses = NetworkInterface.GetAllNetworkInterfaces().SelectMany(adapter => adapter.GetIPProperties().UnicastAddresses);
        var ipv4Addresses = addresses.Select(information => information.Address)
            .Where(address => address.AddressFamily == AddressFamily.InterNetwork && !IPAddress.IsLoopback(address));
        foreach (var address in ipv4Addresses.Take(1).Append(IPAddress.IPv6Any))
        {
            using var server = new GameServer(folder.Options() with { Address = address, Port = 0, ConfigurationPort = 0 });
            using var game = new SharedServer(folder.Options());
            foreach (var port in (int[])[game.ConfigurationPort, server.Port]) new TcpClient("127.0.0.1", port).Dispose();
        }
    }

    [Fact]
    public async Task WhoComesThroughARouterIsLedOnThroughIt()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var server = new GameServer(folder.Options());
        using var http = new HttpClient { DefaultRequestHeaders = { Host = "friend:9000" } };
        var way = Json.Read<RemoteDataSnapshot>(await http.GetStringAsync($"http://127.0.0.1:{server.ConfigurationPort}/remote/config"))!.ServerList[0];
        Assert.Equal(("friend", "9000", 9000 + server.Port - server.ConfigurationPort), (way.LoadBalancerHost, way.LoadBalancerPort, way.GamePort));
    }

    [Fact]
    public void ATakenPortLeavesTheAccountsFree()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var other = new TcpListener(IPAddress.Loopback, 0);
        other.Start();
        var options = folder.Options();
        Assert.Throws<SocketException>(() => new GameServer(options with { Port = ((IPEndPoint)other.LocalEndpoint).Port }));
        new GameServer(options).Dispose();
    }

    /// <summary>The attacker has recorded everything that the player ever sent, and knows the secrets that all clients share.</summary>
    [Fact]
    public void AnAccountOpensForItsPlayerAlone()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var server = new GameServer(folder.Options());
        // The account dates from a version without public keys.
        var account = 0L;
        server.Accounts.Change(() =>
        {
            account = server.CreateAccount().Id;
            server.Accounts.SetKey("identity 0", new LoginKey("somebody").SecretHash, server.Accounts.Open(account)!);
        });
        var heard = LogIn(null).Sent!;
        var thief = new LoginKey("thief");
        Assert.Equal(0, LogIn((_, _) => heard).Login.PlayerId);
        Assert.Equal(0, LogIn((shared, session) => CreateStolenLogin(shared, session, thief.PublicKey)).Login.PlayerId);
        Assert.Equal(0, LogIn((shared, session) => CreateStolenLogin(shared, session, heard.PublicKey)).Login.PlayerId);
        Assert.Equal(account, LogIn(null).Login.PlayerId);

        LoginEncryptedOutbound CreateStolenLogin(string shared, string session, string publicKey)
        {
            var proof = SessionProof.Login(shared, session, heard.AuthProvider, heard.AuthToken);
            return new() { AuthToken = heard.AuthToken, ClientHandshake = proof, PublicKey = publicKey, Signature = thief.Sign(proof) };
        }

        TestClient LogIn(Func<string, string, LoginEncryptedOutbound>? signIn)
        {
            using var owner = new TestClient(server.Port, folder.Path, "somebody");
            using var client = signIn is null ? owner : new TestClient(server.Port, folder.Path, "") { SignIn = signIn };
            client.Connect();
            world.StepUntil(() => client.Login.PlayerId > 0 || client.Login.LogicCode != LogicCode.SUCCESS);
            return client;
        }
    }

    [Fact]
    public void ASignInThatIsRefusedLeadsNowhere()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var server = new GameServer(folder.Options());
        var (key, name) = (new LoginKey("somebody"), new string('a', 300));
        LoginEncryptedOutbound? tooLong = null;
        using var client = new TestClient(server.Port, folder.Path, "")
        {
            SignIn = (shared, session) =>
            {
                var proof = SessionProof.Login(shared, session, AuthProvider.APPLE, name);
                tooLong = new()
                {
                    AuthProvider = AuthProvider.APPLE, AuthToken = name, ClientHandshake = proof, PublicKey = key.PublicKey, Signature = key.Sign(proof)
                };
                return LoginEncryptedOutbound.Of(key, AuthProvider.DEVICE_INFO, shared, session);
            },
        };
        LogicCode? answered = null;
        client.On(OpCode.PLAYER_BIND_ACCOUNT, new LogicCodeInBound(), answer => answered = answer.LogicCode);
        client.Connect();
        world.StepUntil(() => client.Login.PlayerId > 0);
        client.Send(OpCode.PLAYER_BIND_ACCOUNT, tooLong!);
        world.StepUntil(() => answered is not null);
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, answered);
        server.Accounts.Change(() =>
        {
            Assert.Null(server.Accounts.Find(new Identity(AuthProvider.APPLE, name).KeyKind, name));
            Assert.Equal([AuthProvider.DEVICE_INFO], server.Accounts.Open(client.Login.PlayerId)!.Get<Identities>().Providers);
        });
    }

    /// <summary>The server responds to every request, and logs no errors.</summary>
    [Fact]
    public void NoBodyIsTooStrangeForAnyOperation()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var server = new GameServer(folder.Options());
        using var client = new TestClient(server.Port, folder.Path, "somebody");
        client.Connect();
        world.StepUntil(() => client.Login.PlayerId > 0);
        var random = new Random(7);
        var operations = Enum.GetValues<OpCode>().Except([OpCode.DELLETE_ACCOUNT]).ToList();
        var responseCount = 0;
        client.On(OpCode.FAKE_DATA, new LogicCodeInBound(), _ => responseCount++);
        for (var round = 1; round <= 20; round++)
        {
            foreach (var operation in operations) client.Send(operation, new Noise(random));
            world.StepUntil(() => responseCount == round);
        }
        Assert.Empty(world.Complaints);
    }

    [Fact]
    public void WhatFailsHalfwayHasNotHappened()
    {
        using var folder = new TemporaryFolder();
        using var store = new AccountStore(Path.Combine(folder.Path, "accounts.db"));
        var accounts = new Accounts(store);
        Account account = null!;
        accounts.Change(() => account = accounts.Create());
        Assert.Throws<InvalidOperationException>(() => accounts.Change(() =>
        {
            account.Get<PlayerBasicInfo>().Level = 9;
            accounts.SetKey("name", "x", accounts.Create());
            throw new InvalidOperationException();
        }));
        accounts.Change(() =>
        {
            Assert.Equal(1, account.Get<PlayerBasicInfo>().Level);
            Assert.Null(accounts.Find("name", "x"));
            Assert.Same(account, accounts.Open(account.Id));
        });
    }

    private sealed class Noise(Random random) : Outbound
    {
        public void Serialize(ByteBuf buffer)
        {
            for (var left = random.Next(40); left > 0; left--) buffer.PutByte((byte)(random.Next(2) * random.Next(256)));
        }
    }
}
