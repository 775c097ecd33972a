/*
 * Starts a server whose clock is set to an early day, logs a new player in, and asks for the
 * player's data, the events and the ranking. All three requests must succeed although no event has
 * begun yet.
 */
namespace Eightfold.Server.Tests;

/// <summary>An empty battery sets the clock to a day before the first event.</summary>
public sealed class ClockTests
{
    [Theory]
    [InlineData("2000-01-01")]
    [InlineData("2025-12-31")]
    [InlineData("2026-01-04")]
    public void AWrongClockShutsNobodyOut(string day)
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        using var server = new GameServer(folder.Options(new SetClock(day)) with { Calendar = null });
        using var client = new TestClient(server.Port, folder.Path, "somebody");
        client.Connect();
        world.StepUntil(() => client.Login.PlayerId > 0);
        var answers = new List<LogicCode>();
        // Only the result code at the start of each answer is read, so one reader fits all three
        // formats.
        client.On(OpCode.PLAYER_GET_DATA, new LogicCodeInBound(), answer => answers.Add(answer.LogicCode));
        client.On(OpCode.EVENT_DATA_GET, new LogicCodeInBound(), answer => answers.Add(answer.LogicCode));
        client.On(OpCode.RANKING_GET_DATA, new LogicCodeInBound(), answer => answers.Add(answer.LogicCode));
        client.Send(OpCode.PLAYER_GET_DATA, PlayerDataMask.Of(Enum.GetValues<PlayerDataType>()));
        client.Send(OpCode.EVENT_DATA_GET, PlayerDataMask.Of(PlayerDataType.BASIC_INFO));
        client.Send(OpCode.RANKING_GET_DATA, new UnknownOutbound().PutLong(-1));
        // The requests are sent without waiting in between, so the answers are counted before
        // their codes are compared.
        world.StepUntil(() => answers.Count == 3);
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.SUCCESS], answers);
    }
}
