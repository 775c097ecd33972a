namespace Eightfold.Server.Tests;

/// <summary>The boss trial, as the server pays it.</summary>
public sealed class BossTrialTests : PlayerOnServer
{
    private long Medals => Data<PlayerBasicInfo>(PlayerDataType.BASIC_INFO).GetMoney(MoneyType.HonorMedal);

    [Fact]
    public void AVictoryIsPaidEachTimeAndEachTaskOnce()
    {
        Change(account =>
        {
            Server.Feature<LiveEventFeature>().Stage(account, LiveEvents.BossTrial, day: 0);
            Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)MoneyType.Stamina, 100));
        });
        Assert.Equal(LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK, Begin(difficulty: 2));
        // Who loses has met no task, whatever he did on the way.
        Assert.Equal([0, 90, 90, 160], [Fight(), Fight(1, 4), Fight(2, 4), Fight(1, 2, 4) + 90]);
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, End(4).LogicCode);
        Assert.Equal(250, Medals);
        Change(account =>
        {
            var record = Record(account);
            Assert.Equal([1, 2, 4], record.QuestCompleteMap[1]);
            Assert.Equal(70, Assert.Single(record.SeasonHighestScoreMap).Value);
        });
    }

    /// <summary>The next boss finds nobody's times, and whoever was fast with the last one has a letter.</summary>
    [Fact]
    public void ASeasonThatIsOverIsPaidOnce()
    {
        Change(account => Record(account).SeasonHighestScoreMap[1] = 40);
        var letters = Enumerable.Range(0, 2).Select(_ =>
        {
            Change(account => Server.BeginDay(account, isForced: true));
            return Data<PlayerMailbox>(PlayerDataType.MAIL).PlayerMails.FindAll(mail => mail.Subject == "mail_boss_trial");
        }).ToList();
        Assert.Equal([1, 1], letters.ConvertAll(found => found.Count));
        Assert.Equal(1000, letters[0][0].ResourcesRewards.Find(reward => reward.Type == TypeResources.Money)!.Value);
    }

    private static PlayerEventBossTrial Record(Account account) => (PlayerEventBossTrial)account.Get(GameEventType.EVENT_BOSS_TRIAL, LiveEvents.BossTrial.Begin);

    private long Fight(params int[] tasks)
    {
        Assert.Equal(LogicCode.SUCCESS, Begin());
        return End(tasks).FullReward.Rewards.Where(earned => earned is { Type: TypeResources.Money, Id: (int)MoneyType.HonorMedal }).Sum(earned => earned.Value);
    }

    private LogicCode Begin(int difficulty = 1) => Ask<BattleLogicCodeInBound>(OpCode.EVENT_TRIAL_BOSS_BATTLE_PLAY, new UnknownOutbound().PutInt(difficulty)).LogicCode;

    private FullRewardInbound End(params int[] tasks) => Ask<FullRewardInbound>(
        OpCode.EVENT_TRIAL_BOSS_BATTLE, new UnknownOutbound().PutJson(new CompleteTrialBoss { Difficult = 1, BattleTime = 70 + tasks.Length % 2, StarComplete = [.. tasks] }));
}
