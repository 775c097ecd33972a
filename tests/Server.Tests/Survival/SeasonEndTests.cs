/*
 * Checks what becomes of battles that start just before midnight and finish in the next season or
 * after an event's deadline. The constructor prepares one account and leaves the clock at Sunday,
 * 23:50. The battle tests start through a request, move the clock past midnight, send the result,
 * and then compare rewards, mails and stored scores. This order matters, because a start after the
 * clock change belongs to the new season or is refused. The costume test instead moves the clock
 * from week to week.
 */
namespace Eightfold.Server.Tests;

/// <summary>
/// On this night, several seasons and the expeditions end. Battles that continue past midnight are still rewarded, but
/// don't count for the new season.
/// </summary>
public sealed class SeasonEndTests : ServerTestBase
{
    private const string Sunday = "2026-01-18", Monday = "2026-01-19";

    public SeasonEndTests() : base(Sunday)
    {
        ChangeAccount(account =>
        {
            Server.BeginDay(account);
            FeatureUnlocker.UnlockAll(Server, account);
            foreach (var money in (MoneyType[])[MoneyType.SurvivalTicket, MoneyType.Survival2Ticket, MoneyType.Stamina]) account.Info.Money[money] = 50;
            // With day 6, the challenge is still open on Sunday at 23:50 and over on Monday at
            // 00:01. The expedition test at the end depends on both.
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.ExpeditionChallenge, day: 6);
        });
        Clock.Set(Sunday, "23:50");
    }

    /// <summary>
    /// Fetches the data again at each use, so the result reflects the clock and the requests up to
    /// that moment.
    /// </summary>
    private PlayerSurvival Survival => FetchData<PlayerSurvival>(PlayerDataType.SURVIVAL);

    /// <param name="isInterrupted">Whether the game was killed, and restarted later.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void SurvivalRunCountsForSeasonOfItsStart(bool isInterrupted)
    {
        // With this record, the run starts at wave 11.
        ChangeAccount(account => account.Get<PlayerSurvival>().UpdateHighScores(5_000, 20));
        var start = Ask<SurvivalStartResponse>(OpCode.SURVIVAL_PLAY).Start;
        var run = new SurvivalRunMessage { CurrentWave = start.StartWave, Score = start.StartScore, DamageByHero = { [0] = 10 } };
        // The save is sent inside the assertion. Without it, there would be no stored run to read
        // back on Monday.
        Assert.Equal((11, LogicCode.SUCCESS), (start.StartWave, Ask(OpCode.SURVIVAL_SAVE, new OutboundBuilder().PutJson(run))));
        Clock.Set(Monday, isInterrupted ? "08:00" : "00:01");
        if (isInterrupted) ChangeAccount(Server.StartGame);
        // Read before the run is completed, so that the difference below is only what this run has
        // paid.
        var experience = GetBalance(MoneyType.SurvivalExp);
        // The result is built from what the server still holds after midnight, not from the local
        // message. This also proves that the change of season keeps the unfinished run.
        run = Survival.UnfinishedRun!;
        // The elements are evaluated from left to right: the first request ends the run, so the
        // second finds none.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.BATTLE_NOT_FOUND], [Complete(), Complete()]);

        Assert.Equal(start.StartScore, GetBalance(MoneyType.SurvivalExp) - experience);
        // The new season stays at 0 because the run belongs to the old one. The all-time score
        // stays at the 5,000 set above.
        Assert.Equal((0, 5_000, true), (Survival.SeasonHighScore, Survival.AllTimeHighScore, Survival.UnfinishedRun is null));
        Assert.Contains(FetchData<PlayerMailbox>(PlayerDataType.MAIL).GeneralMails, mail => mail.SubjectKey == "mail_survival");

        LogicCode Complete() => Ask(OpCode.SURVIVAL_COMPLETE, new OutboundBuilder().PutJson(run));
    }

    /// <summary>A wave that was already won isn't rewarded again because a new season has begun.</summary>
    [Fact]
    public void WaveOfPastSeasonCannotBeContinued()
    {
        // Wave 1 is won once and then started again, so that a second battle in the same wave is
        // open when the season ends.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.SUCCESS],
            [StartWave(OpCode.SURVIVAL_RANDOM_PLAY, 1), Win(1).LogicCode, StartWave(OpCode.SURVIVAL_RANDOM_PLAY, 1)]);
        Clock.Set(Monday, "00:01");
        // This win belongs to the battle started on Sunday. Wave 1 had already been rewarded in
        // that season, so nothing is paid.
        Assert.Empty(Win(1).FullReward.Resources);
        // Wave 2 can't follow from Sunday's win. The new season has to be started at wave 1, and
        // its first win there is rewarded again.
        Assert.Equal([LogicCode.INVALID_INPUT_DATA, LogicCode.SUCCESS],
            [StartWave(OpCode.SURVIVAL_RANDOM_CONTINUE, 2), StartWave(OpCode.SURVIVAL_RANDOM_PLAY, 1)]);
        Assert.NotEmpty(Win(1).FullReward.Resources);

        Survival2WinInbound Win(int wave) =>
            Ask<Survival2WinInbound>(OpCode.SURVIVAL_RANDOM_WIN, new OutboundBuilder().PutInt(7500).PutLong(20).PutShort(wave));

        LogicCode StartWave(OpCode request, int wave) => Ask(request, new OutboundBuilder().PutShort(wave));
    }

    /// <summary>It is the player's only battle. So the first season is rewarded, and the next one isn't.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void ArenaBattleCountsForSeasonOfItsStart(bool isInterrupted)
    {
        ChangeAccount(account => (account.Get<PlayerArena>().Elo, account.Info.Money[MoneyType.PVPTicket]) = (2000, 5));
        var opponentId = Ask<ArenaOpponentInbound>(OpCode.ARENA_OPPONENT_FIND,
            new OutboundBuilder().PutLong(0).PutBool(false).PutBool(false)).Opponents[0].PlayerId;
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.ARENA_PLAY, new OutboundBuilder().PutLong(opponentId).PutBool(false)));
        Clock.Set(Monday, "00:01");
        if (isInterrupted) ChangeAccount(Server.StartGame);
        else
            Assert.True(Ask<ArenaBattleResultInbound>(OpCode.ARENA_COMPLETE,
                new OutboundBuilder().PutLong(opponentId).PutBool(true)) is { OldElo: 2000, EloChange: > 0 });
        // The first pass sees the mail for the season of the battle. The second is a week later,
        // after a season without any battle, and must still find just that one mail. The rating
        // has dropped below 1950 in both passes, even if the battle was won at 2000.
        foreach (var day in (string[])[Monday, "2026-01-26"])
        {
            Clock.Set(day);
            Assert.True(FetchData<PlayerArena>(PlayerDataType.ARENA).Elo < 1950);
            Assert.Single(FetchData<PlayerMailbox>(PlayerDataType.MAIL).GeneralMails, mail => mail.SubjectKey == "mail_arena");
        }
    }

    /// <summary>After some months, every costume was lent once.</summary>
    [Fact]
    public void EachSurvival2SeasonLendsAnotherCostume()
    {
        var costumes = Server.GetTable(AssetPaths.Costumes);
        // Leaves out costumes whose id equals the id of their hero.
        var specialCostumes = costumes.All.Where(costume => costume.Id != costume.RequiredHeroId).ToList();
        var lentCostumes = new HashSet<int>();
        // Takes one sample per week, as many as there are special costumes. The set ignores
        // duplicates, so a single repeated costume would leave it one short and fail the test.
        for (var week = 0; week < specialCostumes.Count; week++)
        {
            var season = FetchData<PlayerSurvival2>(PlayerDataType.SURVIVAL2);
            Assert.Equal(season.HeroId, costumes[season.CostumeId]!.RequiredHeroId);
            lentCostumes.Add(season.CostumeId);
            Clock.Advance(TimeSpan.FromDays(7));
        }
        Assert.Equal(specialCostumes.Count, lentCostumes.Count);
    }

    [Fact]
    public void BossTrialVictoryAfterDeadlineIsRewarded()
    {
        // The calendar in TemporaryFolder opens the trial for 14 days from 2026-07-20, so August 2
        // is its last day. The battle starts a minute before the end and is reported a minute
        // after it.
        Clock.Set("2026-08-02", "23:59");
        Assert.Equal(LogicCode.SUCCESS, Begin());
        Clock.Set("2026-08-03", "00:01");
        var result = Ask<FullRewardInbound>(OpCode.EVENT_TRIAL_BOSS_BATTLE,
            new OutboundBuilder().PutJson(new BossTrialResultMessage { Difficulty = 1, DurationSeconds = 70, CompletedQuests = [1, 4] }));
        Assert.Contains(result.FullReward.Resources, reward => reward is { Type: ResourceType.Money, Id: (int)MoneyType.HonorMedal, Value: 90 });
        // The time counts for the ranking as well, but no new battle can begin.
        Assert.Contains(FetchData<PlayerMailbox>(PlayerDataType.MAIL).GeneralMails, mail => mail.SubjectKey == "mail_boss_trial");
        Assert.Equal(LogicCode.EVENT_OVER, Begin());

        LogicCode Begin() => Ask<BattleLogicCodeInBound>(OpCode.EVENT_TRIAL_BOSS_BATTLE_PLAY, new OutboundBuilder().PutInt(1)).LogicCode;
    }

    [Fact]
    public void ExpeditionFinishedAfterDeadlineIsRewarded()
    {
        ChangeAccount(account => Server.Rewards.Grant(account, [new Resource(ResourceType.EventExpeditionMap, 3, 1)]));
        // Requests name the map by its UId, which is only known once the map is in the inventory.
        var map = FetchData<PlayerInventory>(PlayerDataType.INVENTORY).ExpeditionMaps[0];
        Assert.Equal(LogicCode.SUCCESS, StartExpedition());
        Clock.Set(Monday, "00:01");
        var result = Ask<FullRewardInbound>(
            OpCode.EVENT_EXPEDITION_CHALLENGE_COMPLETE,
            new OutboundBuilder().PutJson(new ExpeditionResultMessage { MapUid = map.UId, MapRarity = map.Id, HeroIds = [0] }));
        Assert.NotEmpty(result.FullReward.Resources);
        // The same request succeeded before midnight, so only the deadline explains the refusal.
        Assert.Equal(LogicCode.EVENT_OVER, StartExpedition());

        LogicCode StartExpedition() =>
            Ask<BattleLogicCodeInBound>(OpCode.EVENT_EXPEDITION_CHALLENGE_PLAY, new OutboundBuilder().PutInt(map.UId).PutShort(map.Id)).LogicCode;
    }

    private long GetBalance(MoneyType money) => FetchData<PlayerBasicInfo>(PlayerDataType.BASIC_INFO).GetMoney(money);
}
