using System.Diagnostics;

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
        using (var server = Start(folder.Path, out var port))
        {
            using var client = new TestClient(port, folder.Path, "somebody");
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
            server.WaitForExit();
            // Answers that were on their way count too.
            world.StepUntil(() => !client.IsConnected);
            world.Step();
        }

        using var next = new GameServer(new ServerOptions(folder.Path, TestWorld.ContentFolder));
        var runes = new HashSet<int>();
        next.Accounts.Change(() => runes.UnionWith(next.Accounts.Open(1)!.Get<PlayerInventory>().Runes.Keys));
        Assert.Superset(answered.ToHashSet(), runes);
    }

    private static UnknownOutbound AddRune(int id) => new UnknownOutbound()
        .PutLong(1L << (int)CheatDataType.ADD_RESOURCE).PutByte((int)TypeResources.Rune).PutInt(id).PutInt(1).PutInt(0);

    /// <summary>The real program, without a window.</summary>
    private static Process Start(string folder, out int gamePort)
    {
        var server = Process.Start(new ProcessStartInfo("dotnet",
            [Path.Combine(AppContext.BaseDirectory, "Eightfold.dll"), "--serve", "127.0.0.1:0", "--user", folder, "--content", TestWorld.ContentFolder])
        {
            RedirectStandardOutput = true,
        })!;
        var address = server.StandardOutput.ReadLine()!.Split(' ')[^1];
        using var http = new HttpClient();
        gamePort = Json.Read<RemoteDataSnapshot>(http.GetStringAsync($"http://{address}/remote/config?key=test").Result)!.ServerList[0].GamePort;
        return server;
    }
}
