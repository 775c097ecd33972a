using Eightfold.Tests;

namespace Eightfold.Server.Tests;

/// <summary>Developer requests that simulate many draws, to check the probabilities of events.</summary>
public sealed class EventTrialTests : RealClient
{
    private const int Times = 20_000;

    [Theory]
    [InlineData(GameEventType.EVENT_CELESTIAL_HAVEN, OpCode.EVENT_CELESTIAL_HAVEN_FAKE_SPIN)]
    [InlineData(GameEventType.EVENT_FROZEN_SPIN, OpCode.EVENT_FROZEN_LUCKY_SPIN_FAKE_SPIN)]
    public void EachPrizeComesAsOftenAsPlayersAreTold(GameEventType type, OpCode trial)
    {
        using var server = Serve();
        Begin();
        var live = LiveEvents.All[type];
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Turn(trial).LogicCode);
        Stage(server, live);
        var before = DataAccountPlayer.Snapshot;
        var (drawn, wheel) = (Turn(trial).Result.ResultIds, live.PrizeWheel!.GetData(live.ActiveContext!.Value)!);
        Assert.Equal(Times, drawn.Values.Sum());
        var all = wheel.Slots.Sum(slot => slot.Rate);
        foreach (var slot in wheel.Slots) Assert.Equal(slot.Rate / all, drawn.GetValueOrDefault(slot.Id) / (float)Times, 0.015f);
        Fetch();
        Assert.Empty(AccountComparison.FindDifferences(before, DataAccountPlayer.Account, DataAccountPlayer.Rules));
    }

    [Theory]
    [InlineData(GameEventType.EVENT_EASTER_BOX, OpCode.FAKE_EVENT_EASTER_BOX_CHECK_RATE)]
    [InlineData(GameEventType.EVENT_SECRET_BOX, OpCode.FAKE_EVENT_SECRET_BOX_CHECK_RATE)]
    public void EachBoxIsReported(GameEventType type, OpCode trial)
    {
        using var server = Serve();
        Begin();
        Stage(server, LiveEvents.All[type]);
        Assert.Equal(Times, Report(trial).Split('\n').Sum(line => int.Parse(line.Split(": ")[1])));
    }

    [Fact]
    public void OthersAreToldNothing()
    {
        using var server = new GameServer(Folder.Options() with { IsForDevelopers = false });
        NetworkConfig.ConfigurationServer = $"127.0.0.1:{server.ConfigurationPort}";
        Begin();
        foreach (var live in (LiveEvent[])[LiveEvents.CelestialHaven, LiveEvents.EggHunt]) Stage(server, live);
        var answer = Turn(OpCode.EVENT_CELESTIAL_HAVEN_FAKE_SPIN);
        Assert.Equal((LogicCode.FEATURE_NOT_IMPLEMENTED, 0), (answer.LogicCode, answer.Result.ResultIds.Count));
        Assert.Equal("", Report(OpCode.FAKE_EVENT_EASTER_BOX_CHECK_RATE));
        var refusal = LogicCode.SUCCESS;
        Requests.AskInBackground<LogicCodeInBound>(OpCode.FAKE_EVENT_EASTER_BOX_NUMBER, new OutboundBuilder().PutInt(3), told => refusal = told.LogicCode);
        Settle();
        Assert.Equal(LogicCode.FEATURE_NOT_IMPLEMENTED, refusal);
    }

    private WheelTestResponse Turn(OpCode trial)
    {
        WheelTestResponse? told = null;
        Requests.AskInBackground<WheelTestResponse>(trial, new OutboundBuilder().PutShort(Times), answer => told = answer);
        Settle();
        return told!;
    }

    private string Report(OpCode trial)
    {
        var report = "";
        Requests.AskInBackground<StringInbound>(trial, new OutboundBuilder().PutInt(Times), answer => report = answer.Result);
        Settle();
        return report;
    }

    private void Stage(GameServer server, LiveEvent live)
    {
        server.Accounts.Change(() =>
            server.Feature<LiveEventFeature>().StartForDeveloper(server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!, live, day: 0));
        Fetch();
    }

    private void Settle() => Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
}
