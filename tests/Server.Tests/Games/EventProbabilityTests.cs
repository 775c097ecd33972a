namespace Eightfold.Server.Tests;

/// <summary>Developer requests that simulate many draws, to check the probabilities of events.</summary>
public sealed class EventProbabilityTests : ClientServerTestBase
{
    private const int DrawCount = 20_000;

    [Theory]
    [InlineData(GameEventType.EVENT_CELESTIAL_HAVEN, OpCode.EVENT_CELESTIAL_HAVEN_FAKE_SPIN)]
    [InlineData(GameEventType.EVENT_FROZEN_SPIN, OpCode.EVENT_FROZEN_LUCKY_SPIN_FAKE_SPIN)]
    public void PrizesMatchThePublishedProbabilities(GameEventType type, OpCode opCode)
    {
        using var server = StartServer();
        LogIn();
        var liveEvent = LiveEvents.All[type];
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, SimulateSpins(opCode).LogicCode);
        StartEvent(server, liveEvent);
        var previousAccount = DataAccountPlayer.Snapshot;
        var (drawCounts, wheel) = (SimulateSpins(opCode).Result.CountsBySlot, liveEvent.PrizeWheel!.GetData(liveEvent.ActiveContext!.Value)!);
        Assert.Equal(DrawCount, drawCounts.Values.Sum());
        var totalRate = wheel.Slots.Sum(slot => slot.Weight);
        foreach (var slot in wheel.Slots) Assert.Equal(slot.Weight / totalRate, drawCounts.GetValueOrDefault(slot.Id) / (float)DrawCount, 0.015f);
        FetchAccount();
        Assert.Empty(AccountComparison.FindDifferences(previousAccount, DataAccountPlayer.Account, DataAccountPlayer.Rules));
    }

    [Theory]
    [InlineData(GameEventType.EVENT_EASTER_BOX, OpCode.FAKE_EVENT_EASTER_BOX_CHECK_RATE)]
    [InlineData(GameEventType.EVENT_SECRET_BOX, OpCode.FAKE_EVENT_SECRET_BOX_CHECK_RATE)]
    public void BoxSimulationReportsAllDraws(GameEventType type, OpCode opCode)
    {
        using var server = StartServer();
        LogIn();
        StartEvent(server, LiveEvents.All[type]);
        Assert.Equal(DrawCount, SimulateBoxes(opCode).Split('\n').Sum(line => int.Parse(line.Split(": ")[1])));
    }

    [Fact]
    public void SimulationsAreOnlyForDevelopers()
    {
        using var server = new GameServer(Folder.Options() with { IsForDevelopers = false });
        NetworkConfig.ConfigurationServer = $"127.0.0.1:{server.ConfigurationPort}";
        LogIn();
        foreach (var liveEvent in (LiveEvent[])[LiveEvents.CelestialHaven, LiveEvents.EggHunt]) StartEvent(server, liveEvent);
        var answer = SimulateSpins(OpCode.EVENT_CELESTIAL_HAVEN_FAKE_SPIN);
        Assert.Equal((LogicCode.FEATURE_NOT_IMPLEMENTED, 0), (answer.LogicCode, answer.Result.CountsBySlot.Count));
        Assert.Equal("", SimulateBoxes(OpCode.FAKE_EVENT_EASTER_BOX_CHECK_RATE));
        var result = LogicCode.SUCCESS;
        Requests.AskInBackground<LogicCodeInBound>(OpCode.FAKE_EVENT_EASTER_BOX_NUMBER, new OutboundBuilder().PutInt(3),
            response => result = response.LogicCode);
        WaitUntilIdle();
        Assert.Equal(LogicCode.FEATURE_NOT_IMPLEMENTED, result);
    }

    private WheelTestResponse SimulateSpins(OpCode opCode)
    {
        WheelTestResponse? response = null;
        Requests.AskInBackground<WheelTestResponse>(opCode, new OutboundBuilder().PutShort(DrawCount), answer => response = answer);
        WaitUntilIdle();
        return response!;
    }

    private string SimulateBoxes(OpCode opCode)
    {
        var report = "";
        Requests.AskInBackground<StringInbound>(opCode, new OutboundBuilder().PutInt(DrawCount), answer => report = answer.ReceivedText);
        WaitUntilIdle();
        return report;
    }

    private void StartEvent(GameServer server, LiveEvent liveEvent)
    {
        server.Accounts.RunAndSave(() =>
            server.Feature<LiveEventFeature>().StartForDeveloper(server.Accounts.Open(NetworkController.ConnectionHandler!.PlayerId)!, liveEvent, day: 0));
        FetchAccount();
    }

    private void WaitUntilIdle() => Game.StepUntil(() => NetworkController.Instance.Requests.IsIdle);
}
