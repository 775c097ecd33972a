/*
 * Plays through requests of several game modes and reads the quest counters afterwards. The
 * constructor prepares the account for all tests: features unlocked, a second hero, money for the
 * entries and a running hero pass. Counters add up within a test, so the order of the requests is
 * part of what is checked. They are read with FetchData, or with ChangeAccount where the progress
 * of an event is needed.
 */
namespace Eightfold.Server.Tests;

/// <summary>Actions that count for quests, in all places where the player can do them.</summary>
public sealed class QuestProgressTests : ServerTestBase
{
    /// <summary>
    /// Enemy ids, used as keys of the kill counters.
    /// </summary>
    private const int Walker = 0, Lamia = 10;

    /// <summary>
    /// Features are unlocked before the pass is started. The single survival ticket is enough for
    /// the one run that a test plays.
    /// </summary>
    public QuestProgressTests() : base("2026-07-20") => ChangeAccount(account =>
    {
        FeatureUnlocker.UnlockAll(Server, account);
        (account.Info.Money[MoneyType.Stamina], account.Info.Money[MoneyType.Survival2Ticket]) = (500, 1);
        account.Heroes.AddNewHero(PlayerHeroes.DeraZududedId, Server.RuleBook);
        Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.DeraZududedPass, day: 0);
    });

    /// <summary>Both heroes are in the campaign's formation, but only one of them fights in the tower.</summary>
    [Fact]
    public void BossCountsForHeroWhoFought()
    {
        const int BossQuest = 6;
        // The other hero has to go first and leave the counter at 0. In the opposite order, both
        // results would be 1.
        Assert.Equal([0, 1], new[] { 0, PlayerHeroes.DeraZududedId }.Select(hero =>
        {
            var floor = new TowerPlayMessage { FloorId = 1, Difficulty = (int)DifficultyLevel.Normal, HeroIds = [hero] };
            Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.TOWER_PLAY, new OutboundBuilder().PutJson(floor)));
            // The battle is lost, but its reported kill still counts. The heroes who fought follow
            // the result in the same body.
            Ask(OpCode.TOWER_LOSE, new OutboundBuilder().PutJson(new TowerResultMessage { KillsByEnemy = { [Lamia] = 1 } }).PutIntList([hero]));
            return FetchData<PlayerDeraZududedPass>(PlayerDataType.DERA_ZUDUDED_PASS).Quests.QuestProgress[BossQuest].Progress;
        }));
    }

    /// <summary>The results of these modes don't contain the kills.</summary>
    [Fact]
    public void VictoriesWithoutReportedKillsCountAllEnemies()
    {
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.SURVIVAL_RANDOM_PLAY, new OutboundBuilder().PutShort(1)));
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.SURVIVAL_RANDOM_WIN, new OutboundBuilder().PutInt(7500).PutLong(20).PutShort(1)));
        // The survival run has walkers but no boss, so the boss counted later can only come from
        // the trial.
        Assert.Equal(0, CountKills(Lamia));
        var walkers = CountKills(Walker);
        Assert.True(walkers > 0);
        // The defeat comes first and must leave both counters unchanged. The victory then adds one
        // boss and more walkers to the same starting value.
        foreach (var isWin in (bool[])[false, true])
        {
            Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.EVENT_TRIAL_BOSS_BATTLE_PLAY, new OutboundBuilder().PutInt(1)));
            // Victory and defeat differ just in the list of completed quests.
            Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.EVENT_TRIAL_BOSS_BATTLE, new OutboundBuilder().PutJson(
                new BossTrialResultMessage { Difficulty = 1, DurationSeconds = 70, CompletedQuests = isWin ? [4] : [] })));
            Assert.Equal((isWin ? 1 : 0, isWin), (CountKills(Lamia), CountKills(Walker) > walkers));
        }

        // An enemy that was never killed has no entry and counts as 0.
        int CountKills(int enemy) => FetchData<PlayerStatistics>(PlayerDataType.STATISTICS).KillsByEnemy.GetValueOrDefault(enemy);
    }

    /// <summary>The login has completed one quest. Claiming its reward doesn't count again.</summary>
    [Fact]
    public void DailyQuestCountsOnceItIsCompleted()
    {
        const int LoginQuest = 1, Achievement = 25;
        Assert.Equal(1, CountCompletedQuests());
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.QUEST_CLAIM, new OutboundBuilder().PutByte(LoginQuest)));
        // A claim that counted as another completed quest would give 2 here.
        Assert.Equal(1, CountCompletedQuests());

        long CountCompletedQuests() => FetchData<PlayerAchievement>(PlayerDataType.ACHIEVEMENT).AchievementProgress[Achievement].Progress;
    }

    /// <summary>A change of the training also brings the rewards, but there are none right after its start.</summary>
    [Fact]
    public void EachCollectionOfTrainingRewardsCounts()
    {
        const int TrainingQuest = 5, StageId = CampaignConfig.FirstStageId;
        ChangeAccount(account =>
        {
            // The training takes place on this stage, so it is won first.
            account.Get<PlayerCampaign>().RecordVictory(StageId, questMask: 1);
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.NewServerQuests, day: 0);
        });
        // The calls run from left to right. The start and the immediate change collect nothing,
        // the change after a minute makes 1, and the claim after another minute makes 2.
        Assert.Equal([0, 0, 1, 2], [ChangeHero(0), ChangeHero(7), ChangeHero(0, afterSeconds: 60), Collect(afterSeconds: 60)]);

        long ChangeHero(int hero, int afterSeconds = 0) =>
            Count(OpCode.CAMPAIGN_TRAIN_BIND, new OutboundBuilder().PutByte(hero).PutInt(StageId), afterSeconds);

        long Collect(int afterSeconds) => Count(OpCode.CAMPAIGN_TRAIN_CLAIM, new OutboundBuilder().PutBool(false).PutBool(false), afterSeconds);

        // The clock moves before the request, so that the training has earned something by the
        // time it is handled.
        long Count(OpCode request, OutboundBuilder body, int afterSeconds)
        {
            var count = 0L;
            Clock.Advance(TimeSpan.FromSeconds(afterSeconds));
            Assert.Equal(LogicCode.SUCCESS, Ask(request, body));
            // Changes nothing, but gives access to the server's account, from which the counter is
            // copied into the local variable.
            ChangeAccount(account => count =
                ((IEventQuestProgress)Server.Feature<LiveEventFeature>().FindProgress(account, LiveEvents.NewServerQuests).Progress!)
                .QuestProgress[TrainingQuest].Progress);
            return count;
        }
    }
}
