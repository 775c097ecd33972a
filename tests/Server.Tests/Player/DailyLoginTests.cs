namespace Eightfold.Server.Tests;

public sealed class DailyLoginTests
{
    /// <summary>Who leaves a day out goes on where he was; after the last day it begins anew.</summary>
    [Fact]
    public void EachDayPaysOnceAndAVideoAddsToIt()
    {
        using var world = new TestWorld();
        using var folder = new TemporaryFolder();
        var clock = new LaterClock();
        using var server = new GameServer(new ServerOptions(folder.Path, TestWorld.ContentFolder) { Clock = clock });
        using var client = new TestClient(server.Port, folder.Path, "somebody");
        FullRewardInbound? answer = null;
        client.On(OpCode.DAILY_REWARD_CLAIM, new FullRewardInbound(), given => answer = given);
        client.Connect();
        world.StepUntil(() => client.Login.PlayerId > 0);

        Assert.Equal((LogicCode.SUCCESS, 1000), (Claim(isWatchAd: true), answer!.FullReward.Rewards[0].Value));
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Claim(isWatchAd: false));
        clock.Days = 3;
        Assert.Equal((LogicCode.SUCCESS, 60), (Claim(isWatchAd: true), answer.FullReward.Rewards[0].Value));
        server.Accounts.Change(() => server.Accounts.Open(client.Login.PlayerId)!.Get<PlayerDailyLogin>().LandMark = 27);
        clock.Days = 4;
        Assert.Equal((LogicCode.SUCCESS, 1000), (Claim(isWatchAd: false), answer.FullReward.Rewards[0].Value));

        LogicCode Claim(bool isWatchAd)
        {
            answer = null;
            client.Send(OpCode.DAILY_REWARD_CLAIM, new UnknownOutbound().PutBool(isWatchAd).PutBool(false));
            world.StepUntil(() => answer is not null);
            return answer!.LogicCode;
        }
    }

    private sealed class LaterClock : TimeProvider
    {
        public int Days { get; set; }

        public override DateTimeOffset GetUtcNow() => base.GetUtcNow().AddDays(Days);
    }
}
