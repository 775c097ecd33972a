/*
 * Plays both survival modes through server requests and checks which results are accepted, what
 * they pay, and how they appear in the rankings. For the first mode, a run is opened, optionally
 * saved, and completed with a message from CreateRunMessage. For the second, waves are started,
 * won and lost one by one. The clock moves only when a test moves it, so the time that the server
 * sees between two requests is exact. The tests begin on 2026-01-20, the second day of a 14-day
 * season in the calendar of TemporaryFolder.
 */
namespace Eightfold.Server.Tests;

/// <summary>Rewards of survival runs, and refusal of implausible results.</summary>
public sealed class SurvivalRunTests : ServerTestBase
{
    public SurvivalRunTests() : base("2026-01-20") => ChangeAccount(account =>
    {
        FeatureUnlocker.UnlockAll(Server, account);
        account.Info.Money[MoneyType.SurvivalTicket] = 5;
    });

    [Fact]
    public void RunIsRewardedOnceIfPlausible()
    {
        // No run has begun.
        Assert.Equal(LogicCode.BATTLE_NOT_FOUND, CompleteRun(wave: 3, score: 100, seconds: 10));
        // Read before the start, which takes one ticket. The refused results below must not take
        // another.
        var tickets = GetBalance(MoneyType.SurvivalTicket);
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.SURVIVAL_PLAY));
        // Sets the limit for the results below: 60 seconds are accepted, and 600 are not.
        Clock.Advance(TimeSpan.FromMinutes(1));
        // Implausible: a duration beyond the elapsed time, a wave that can't be reached in it, and a score that these waves can't give.
        Assert.Equal([LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA],
            [CompleteRun(wave: 7, score: 900, seconds: 600), CompleteRun(wave: 90, score: 900, seconds: 60),
                CompleteRun(wave: 7, score: 900_000, seconds: 60)]);
        Assert.Equal([LogicCode.SUCCESS, LogicCode.BATTLE_NOT_FOUND],
            [CompleteRun(wave: 7, score: 2100, seconds: 60), CompleteRun(wave: 7, score: 2100, seconds: 60)]);
        var survival = FetchData<PlayerSurvival>(PlayerDataType.SURVIVAL);
        Assert.Equal((2100, 7, tickets - 1), (survival.SeasonHighScore, survival.HighScoreWave, GetBalance(MoneyType.SurvivalTicket)));
        // The score is also granted as survival experience.
        Assert.Equal(2100, GetBalance(MoneyType.SurvivalExp));
        // During the next run, the clock is set back.
        Ask(OpCode.SURVIVAL_PLAY);
        // The elapsed time is now negative. The 600 seconds that were refused above must be
        // accepted here, so that a clock change doesn't cost the player the run.
        Clock.Advance(TimeSpan.FromHours(-2));
        Assert.Equal(LogicCode.SUCCESS, CompleteRun(wave: 7, score: 2100, seconds: 600));
    }

    /// <summary>The game was killed in wave 7. The saved progress is rewarded once. Starting another battle discards it.</summary>
    [Fact]
    public void InterruptedRunIsRewardedForSavedProgress()
    {
        Ask(OpCode.SURVIVAL_PLAY);
        Clock.Advance(TimeSpan.FromMinutes(1));
        // The 50 seconds lie within the minute that has passed since the start.
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.SURVIVAL_SAVE, CreateRunMessage(wave: 6, score: 1500, seconds: 50)));
        Clock.Advance(TimeSpan.FromHours(2));
        // Two hours later, the run is completed with the message that the server has stored, as a
        // restarted game would do.
        var saved = FetchData<PlayerSurvival>(PlayerDataType.SURVIVAL).UnfinishedRun!;
        Assert.Equal((6, 1500), (saved.CurrentWave, saved.Score));
        Assert.Equal([LogicCode.SUCCESS, LogicCode.BATTLE_NOT_FOUND],
            [Ask(OpCode.SURVIVAL_COMPLETE, new OutboundBuilder().PutJson(saved)), Ask(OpCode.SURVIVAL_COMPLETE, new OutboundBuilder().PutJson(saved))]);
        Assert.Null(FetchData<PlayerSurvival>(PlayerDataType.SURVIVAL).UnfinishedRun);

        Ask(OpCode.SURVIVAL_PLAY);
        // No time has passed since the start, so the progress is saved with a duration of 0. It
        // only has to exist, so that the campaign battle has something to discard.
        Ask(OpCode.SURVIVAL_SAVE, CreateRunMessage(wave: 1, score: 0, seconds: 0));
        // The constructor grants survival tickets only, and the campaign stage needs stamina.
        ChangeAccount(account => account.Info.Money[MoneyType.Stamina] = 50);
        Ask(OpCode.CAMPAIGN_STAGE_START, new OutboundBuilder().PutInt(CampaignConfig.FirstStageId));
        Assert.Null(FetchData<PlayerSurvival>(PlayerDataType.SURVIVAL).UnfinishedRun);
    }

    /// <summary>An empty cell in the table means that runs have no checkpoints.</summary>
    [Fact]
    public void RunWithoutCheckpointsBeginsAtFirstWave()
    {
        // Replaces one file and returns null for the others. The data row starts with a comma,
        // which leaves loop_check_point empty.
        Server.Content.TextOverride = file => file != "conf/survival/config/survival_config.csv" ? null : """
            loop_check_point,season_ticket,limit_ads_ticket,limit_buy_ticket,ticket_cost_money_type,ticket_cost_money_value
            ,14,2,3,1,40
            """;
        // The same record makes a run start at wave 11 in SeasonEndTests. Here it must have no
        // effect.
        ChangeAccount(account => account.Get<PlayerSurvival>().UpdateHighScores(5_000, 20));
        Assert.Equal(1, Ask<SurvivalStartResponse>(OpCode.SURVIVAL_PLAY).Start.StartWave);
    }

    /// <summary>The reward for the rank arrives by mail.</summary>
    [Fact]
    public void SeasonEndRewardsRankAndResetsScore()
    {
        Ask(OpCode.SURVIVAL_PLAY);
        Clock.Advance(TimeSpan.FromMinutes(1));
        CompleteRun(wave: 7, score: 2100, seconds: 60);
        // Leads from January 20 to February 3, one day after the next season has begun.
        Clock.Advance(TimeSpan.FromDays(14));
        // The answer isn't checked. The request only gives the server a reason to handle the
        // account after the season has changed.
        Ask(OpCode.SURVIVAL_RESET_TALENT);
        var survival = FetchData<PlayerSurvival>(PlayerDataType.SURVIVAL);
        Assert.Equal((0, 2100), (survival.SeasonHighScore, survival.AllTimeHighScore));
        ChangeAccount(account => Assert.Contains(account.Get<PlayerMailbox>().GeneralMails,
            mail => mail.SubjectKey == "mail_survival" && mail.ResourceRewards.Count > 0));
    }

    /// <summary>Each ranking shows the wave that the player has reached, also when the season is over.</summary>
    [Fact]
    public void RankingsShowWaveOfBestRun()
    {
        FetchData<PlayerSurvival>(PlayerDataType.SURVIVAL);
        ChangeAccount(account => account.Get<PlayerSurvival>().UpdateHighScores(190_000, 50));
        Assert.Equal([50, 50], [GetWave(RankingType.RANKING_SURVIVAL), GetWave(RankingType.RANKING_SURVIVAL_HALL_OF_FAME)]);
        // The season's own ranking has started over by then, so only the hall of fame is checked
        // again.
        Clock.Advance(TimeSpan.FromDays(14));
        Assert.Equal(50, GetWave(RankingType.RANKING_SURVIVAL_HALL_OF_FAME));

        // The request takes a bit mask with one bit per ranking type, and the answer is keyed by
        // type. The player's row is found by its score, so the value must match the one set above.
        // If no row has it, the test stops with an exception.
        long GetWave(RankingType type) => ((RankingBoard<SurvivalRankingRow>)Ask<GameRankingInbound>(
            OpCode.RANKING_GET_DATA, new OutboundBuilder().PutLong(1L << (int)type)).Data[type]).RankingList.Find(row => row.Score == 190_000)!.Wave;
    }

    /// <summary>Bots keep their scores, and more and more of them overtake an inactive player.</summary>
    [Fact]
    public void BotsOvertakePlayerDuringSeason()
    {
        FetchData<PlayerSurvival>(PlayerDataType.SURVIVAL);
        // Without a score in this season, the player has no rank, which is reported as -1.
        Assert.Equal(-1, GetRank());
        ChangeAccount(account => account.Get<PlayerSurvival>().UpdateHighScores(20_000, 22));
        Clock.Advance(TimeSpan.FromDays(1));
        var ranks = new List<int>();
        // Takes four samples, on January 21, 24, 27 and 30. All of them lie before the season ends
        // on February 2.
        for (var day = 0; day < 10; day += 3)
        {
            ranks.Add(GetRank());
            Clock.Advance(TimeSpan.FromDays(3));
        }
        // Equal neighbours are allowed, but the rank number must never fall. The next line also
        // demands that it has grown overall, and that some bot was ahead from the start.
        Assert.Equal(ranks.Order(), ranks);
        Assert.True(ranks[0] > 1 && ranks[^1] > ranks[0], string.Join(' ', ranks));

        int GetRank() => Ask<GameRankingInbound>(OpCode.RANKING_GET_DATA,
            new OutboundBuilder().PutLong(1L << (int)RankingType.RANKING_SURVIVAL)).Data[RankingType.RANKING_SURVIVAL].Rank;
    }

    /// <summary>The ranking uses the best wave and the time needed to reach it. Later attempts can't lower the rank.</summary>
    [Fact]
    public void RankingUsesBestWaveAndItsTime()
    {
        // The constructor grants tickets for the other mode only.
        ChangeAccount(account => account.Info.Money[MoneyType.Survival2Ticket] = 50);
        var results = new List<(int Rank, int Wave, long Time)>();
        PlayWaves(1, 3);
        PlayWaves(1, 7);
        // Wave 6 can be started directly, since wave 7 has been won before. These runs win a
        // single wave each, so they must change neither the best result nor the rank.
        PlayWaves(6, 6);
        PlayWaves(6, 6);
        Assert.True(results[0].Rank > results[1].Rank);
        // Each win reports a time of 20, and the times of a run add up: 3 waves give 60, and 7
        // waves give 140.
        Assert.Equal([(3, 60), (7, 140), (7, 140), (7, 140)], results.ConvertAll(result => (result.Wave, result.Time)));
        Assert.Single(results.Skip(1).Select(result => result.Rank).Distinct());

        // Wins all waves up to the last one given, and loses the next.
        void PlayWaves(int firstWave, int lastWave)
        {
            // Runs one wave beyond the last win. PlayWaves(1, 3) starts waves 1 to 4, wins three
            // and loses the fourth.
            for (var wave = firstWave; wave <= lastWave + 1; wave++)
            {
                // Only the first wave opens a run. Later waves must continue it, or the times
                // wouldn't add up.
                Assert.Equal(LogicCode.SUCCESS, StartWave(wave == firstWave ? OpCode.SURVIVAL_RANDOM_PLAY : OpCode.SURVIVAL_RANDOM_CONTINUE, wave));
                if (wave <= lastWave)
                    Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.SURVIVAL_RANDOM_WIN, new OutboundBuilder().PutInt(7500).PutLong(20).PutShort(wave)));
            }
            Ask(OpCode.SURVIVAL_RANDOM_LOSE);
            var ranking = (RankingBoard<Survival2RankingRow>)Ask<GameRankingInbound>(OpCode.RANKING_GET_DATA,
                new OutboundBuilder().PutLong(1L << (int)RankingType.RANKING_SURVIVAL2)).Data[RankingType.RANKING_SURVIVAL2];
            var best = FetchData<PlayerSurvival2>(PlayerDataType.SURVIVAL2).BestResult;
            results.Add((ranking.Rank, best.Wave, best.Time));
        }
    }

    [Fact]
    public void OneCardPerWaveAndLostRunStartsOver()
    {
        ChangeAccount(account => account.Info.Money[MoneyType.Gem] = 1000);
        // Wave 3 is locked for an account that hasn't won any wave.
        Assert.Equal([LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK, LogicCode.SUCCESS],
            [StartWave(OpCode.SURVIVAL_RANDOM_PLAY, 3), StartWave(OpCode.SURVIVAL_RANDOM_PLAY, 1)]);
        Clock.Advance(TimeSpan.FromSeconds(30));
        var result = Ask<Survival2WinInbound>(OpCode.SURVIVAL_RANDOM_WIN, new OutboundBuilder().PutInt(7500).PutLong(20).PutShort(1));
        Assert.Equal((LogicCode.SUCCESS, 3), (result.LogicCode, result.OfferedCards.Count));
        var (paidCard, freeCard) = (result.OfferedCards[^1], result.OfferedCards[0]);
        // The last card isn't free, and only one card can be taken.
        Assert.Equal([LogicCode.INVALID_INPUT_DATA, LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA],
            [PickCard(paidCard, isPaid: false), PickCard(paidCard, isPaid: true), PickCard(paidCard, isPaid: true), PickCard(freeCard, isPaid: false)]);
        // One card was paid for, at a price below 100 gems.
        Assert.True(GetBalance(MoneyType.Gem) is < 1000 and > 900);
        // Only wave 1 has been won, so wave 3 can't follow yet, but wave 2 can.
        Assert.Equal([LogicCode.INVALID_INPUT_DATA, LogicCode.SUCCESS, LogicCode.SUCCESS],
            [StartWave(OpCode.SURVIVAL_RANDOM_CONTINUE, 3), StartWave(OpCode.SURVIVAL_RANDOM_CONTINUE, 2), Ask(OpCode.SURVIVAL_RANDOM_LOSE)]);
        // A lost run can't be continued. The next one starts at wave 1.
        Assert.Equal([LogicCode.BATTLE_NOT_FOUND, LogicCode.BATTLE_NOT_FOUND],
            [StartWave(OpCode.SURVIVAL_RANDOM_CONTINUE, 3), StartWave(OpCode.SURVIVAL_RANDOM_CONTINUE, 2)]);
        Assert.Equal((1, 1f),
            (FetchData<PlayerSurvival2>(PlayerDataType.SURVIVAL2).StartWave, FetchData<PlayerSurvival2>(PlayerDataType.SURVIVAL2).HealthFraction));

        LogicCode PickCard(int card, bool isPaid) =>
            Ask(OpCode.SURVIVAL_RANDOM_BUFF_CARD_PICK, new OutboundBuilder().PutShort(card).PutBool(isPaid).PutShort(1));
    }

    /// <summary>
    /// Starting and continuing a run take the same content, so the request code alone decides which
    /// of them is meant.
    /// </summary>
    private LogicCode StartWave(OpCode request, int wave) => Ask(request, new OutboundBuilder().PutShort(wave));

    private LogicCode CompleteRun(int wave, int score, int seconds) => Ask(OpCode.SURVIVAL_COMPLETE, CreateRunMessage(wave, score, seconds));

    private long GetBalance(MoneyType money) => FetchData<PlayerBasicInfo>(PlayerDataType.BASIC_INFO).GetMoney(money);

    /// <summary>
    /// The initializer of DamageByHero adds an entry to the dictionary that the message already
    /// has, and doesn't replace it.
    /// </summary>
    private static OutboundBuilder CreateRunMessage(int wave, int score, int seconds) => new OutboundBuilder().PutJson(
        new SurvivalRunMessage { CurrentWave = wave, Score = score, DamageByHero = { [0] = 10 }, DurationSeconds = seconds });
}
