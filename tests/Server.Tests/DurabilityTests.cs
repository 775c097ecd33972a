namespace Eightfold.Server.Tests;

public class DurabilityTests
{
    private const int Requests = 1000;
    private const int Enough = 300;

    [Fact]
    public void WhatWasAnsweredSurvivesAKill()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        var answered = new List<int>();
        using (var server = new RealServer(folder.Path))
        {
            using var client = new TestClient(server.Port, folder.Path, "somebody");
            client.On(OpCode.FAKE_DATA, new LogicCodeInBound(), answer =>
            {
                Assert.Equal(LogicCode.SUCCESS, answer.LogicCode);
                answered.Add(answered.Count);
            });
            client.Connect();
            world.StepUntil(() => client.Login.PlayerId > 0);
            for (var rune = 0; rune < Requests; rune++) client.Send(OpCode.FAKE_DATA, AddRune(rune));
            world.StepUntil(() => answered.Count > Enough);
            server.Kill();
            // Responses that are still on their way count as well.
            world.StepUntil(() => !client.IsConnected);
            world.Step();
        }

        using var next = new GameServer(folder.Options());
        var runes = new HashSet<int>();
        next.Accounts.Change(() => runes.UnionWith(next.Accounts.Open(1)!.Get<PlayerInventory>().Runes.Keys));
        Assert.Superset(answered.ToHashSet(), runes);
    }

    /// <summary>Closing the game also ends its local server, but not before all requests have been processed.</summary>
    [Fact]
    public void WhatWasAskedLastIsDoneBeforeTheServerEnds()
    {
        const int RequestsBeforeClosing = 100;
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using (var server = new GameServer(folder.Options()))
        {
            using var client = new TestClient(server.Port, folder.Path, "somebody");
            client.Connect();
            world.StepUntil(() => client.Login.PlayerId > 0);
            using var left = new ManualResetEventSlim();
            using var begun = new ManualResetEventSlim();
            var busy = Task.Run(() => server.Accounts.Change(() =>
            {
                begun.Set();
                left.Wait();
            }));
            begun.Wait();
            for (var rune = 0; rune < RequestsBeforeClosing; rune++) client.Send(OpCode.FAKE_DATA, AddRune(rune));
            client.Leave();
            left.Set();
        }
        using var next = new GameServer(folder.Options());
        next.Accounts.Change(() => Assert.Equal(RequestsBeforeClosing, next.Accounts.Open(1)!.Get<PlayerInventory>().Runes.Count));
    }

    private static OutboundBuilder AddRune(int id) => new OutboundBuilder()
        .PutLong(1L << (int)CheatDataType.ADD_RESOURCE).PutByte((int)TypeResources.Rune).PutInt(id).PutInt(1).PutInt(0);
}
