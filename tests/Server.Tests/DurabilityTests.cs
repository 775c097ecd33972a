/*
 * Checks that saved progress outlives the server, by adding runes over the network and counting
 * them in a new server on the same folder. In one test, the server is a separate process that is
 * killed while requests are outstanding. In the other, it is disposed in an orderly way after the
 * client has left.
 */
namespace Eightfold.Server.Tests;

public class DurabilityTests
{
    private const int RequestCount = 1000;
    /// <summary>
    /// Far below the number of requests, so that the kill comes in the middle of the work.
    /// </summary>
    private const int ResponsesBeforeKill = 300;

    [Fact]
    public void AnsweredRequestsSurviveAKilledServer()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        var answeredRunes = new List<int>();
        using (var server = new ServerProcess(folder.Path))
        {
            using var client = new TestClient(server.Port, folder.Path, "somebody");
            client.On(OpCode.FAKE_DATA, new LogicCodeInBound(), answer =>
            {
                Assert.Equal(LogicCode.SUCCESS, answer.LogicCode);
                // The answer names no rune, so its position stands for the id: the first answer
                // means rune 0. This relies on answers arriving in the order of the requests.
                answeredRunes.Add(answeredRunes.Count);
            });
            client.Connect();
            world.StepUntil(() => client.Login.PlayerId > 0);
            for (var rune = 0; rune < RequestCount; rune++) client.Send(OpCode.FAKE_DATA, AddRune(rune));
            world.StepUntil(() => answeredRunes.Count > ResponsesBeforeKill);
            server.Kill();
            // Responses that are still on their way count as well.
            world.StepUntil(() => !client.IsConnected);
            world.Step();
        }

        using var restartedServer = new GameServer(folder.Options());
        var runes = new HashSet<int>();
        restartedServer.Accounts.RunAndSave(() => runes.UnionWith(restartedServer.Accounts.Open(1)!.Get<PlayerInventory>().Runes.Keys));
        // Saved runes without an answer are allowed, but an answered rune must not be missing.
        Assert.Superset(answeredRunes.ToHashSet(), runes);
    }

    /// <summary>Closing the game also ends its local server, but not before all requests have been processed.</summary>
    [Fact]
    public void PendingRequestsAreProcessedBeforeTheServerEnds()
    {
        const int RequestsBeforeClosing = 100;
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using (var server = new GameServer(folder.Options()))
        {
            using var client = new TestClient(server.GamePort, folder.Path, "somebody");
            client.Connect();
            world.StepUntil(() => client.Login.PlayerId > 0);
            using var hasDisconnected = new ManualResetEventSlim();
            using var isBlocked = new ManualResetEventSlim();
            // Occupies the accounts until the client has disconnected, so that the requests are
            // still pending at that moment.
            var blockingTask = Task.Run(() => server.Accounts.RunAndSave(() =>
            {
                isBlocked.Set();
                hasDisconnected.Wait();
            }));
            // Sending earlier could let requests through before the block is in place.
            isBlocked.Wait();
            for (var rune = 0; rune < RequestsBeforeClosing; rune++) client.Send(OpCode.FAKE_DATA, AddRune(rune));
            client.DisconnectGracefully();
            hasDisconnected.Set();
        }
        using var restartedServer = new GameServer(folder.Options());
        restartedServer.Accounts.RunAndSave(() => Assert.Equal(RequestsBeforeClosing, restartedServer.Accounts.Open(1)!.Get<PlayerInventory>().Runes.Count));
    }

    /// <summary>
    /// Each request uses its own id, so the number of runes equals the number of processed
    /// requests.
    /// </summary>
    private static OutboundBuilder AddRune(int id) => new OutboundBuilder()
        .PutLong(1L << (int)CheatDataType.ADD_RESOURCE).PutByte((int)ResourceType.Rune).PutInt(id).PutInt(1).PutInt(0);
}
