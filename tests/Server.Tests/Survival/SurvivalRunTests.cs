namespace Eightfold.Server.Tests;

/// <summary>Rewards of survival runs, and refusal of implausible results.</summary>
public sealed class SurvivalRunTests : PlayerOnServer
{
    public SurvivalRunTests() : base("2026-01-20") => Change(account =>
    {
        Gates.Open(Server, account);
        account.Info.Money[MoneyType.SurvivalTicket] = 5;
    });

    [Fact]
    public void ARunIsPaidOnceForWhatItsTimeCanHold()
    {
        // No run has begun.
        Assert.Equal(LogicCode.BATTLE_NOT_FOUND, End(wave: 3, score: 100, seconds: 10));
        var tickets = Held(MoneyType.SurvivalTicket);
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.SURVIVAL_PLAY));
        Clock.Pass(TimeSpan.FromMinutes(1));
        // A duration beyond the elapsed time, a wave that can't be reached in it, and a score that these waves can't give.
        Assert.Equal([LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA],
            [End(wave: 7, score: 900, seconds: 600), End(wave: 90, score: 900, seconds: 60), End(wave: 7, score: 900_000, seconds: 60)]);
        Assert.Equal([LogicCode.SUCCESS, LogicCode.BATTLE_NOT_FOUND], [End(wave: 7, score: 2100, seconds: 60), End(wave: 7, score: 2100, seconds: 60)]);
        var own = Data<PlayerSurvival>(PlayerDataType.SURVIVAL);
        Assert.Equal((2100, 7, tickets - 1), (own.HighestScoreInSeason, own.HighestWave, Held(MoneyType.SurvivalTicket)));
        // The score is also granted as survival experience.
        Assert.Equal(2100, Held(MoneyType.SurvivalExp));
        // During the next run, the clock is set back.
        Ask(OpCode.SURVIVAL_PLAY);
        Clock.Pass(TimeSpan.FromHours(-2));
        Assert.Equal(LogicCode.SUCCESS, End(wave: 7, score: 2100, seconds: 600));
    }

    /// <summary>The game was killed in wave 7. The saved progress is rewarded once. Starting another battle discards it.</summary>
    [Fact]
    public void ABrokenRunIsWorthWhatWasSaved()
    {
        Ask(OpCode.SURVIVAL_PLAY);
        Clock.Pass(TimeSpan.FromMinutes(1));
        Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.SURVIVAL_SAVE, Run(wave: 6, score: 1500, seconds: 50)));
        Clock.Pass(TimeSpan.FromHours(2));
        var saved = Data<PlayerSurvival>(PlayerDataType.SURVIVAL).UnfinishedRun!;
        Assert.Equal((6, 1500), (saved.CurrentWave, saved.Score));
        Assert.Equal([LogicCode.SUCCESS, LogicCode.BATTLE_NOT_FOUND],
            [Ask(OpCode.SURVIVAL_COMPLETE, new OutboundBuilder().PutJson(saved)), Ask(OpCode.SURVIVAL_COMPLETE, new OutboundBuilder().PutJson(saved))]);
        Assert.Null(Data<PlayerSurvival>(PlayerDataType.SURVIVAL).UnfinishedRun);

        Ask(OpCode.SURVIVAL_PLAY);
        Ask(OpCode.SURVIVAL_SAVE, Run(wave: 1, score: 0, seconds: 0));
        Change(account => account.Info.Money[MoneyType.Stamina] = 50);
        Ask(OpCode.CAMPAIGN_STAGE_START, new OutboundBuilder().PutInt(CampaignConfig.FirstStage));
        Assert.Null(Data<PlayerSurvival>(PlayerDataType.SURVIVAL).UnfinishedRun);
    }

    /// <summary>The reward arrives by mail.</summary>
    [Fact]
    public void ASeasonPaysItsPlaceAndIsForgotten()
    {
        Ask(OpCode.SURVIVAL_PLAY);
        Clock.Pass(TimeSpan.FromMinutes(1));
        End(wave: 7, score: 2100, seconds: 60);
        Clock.Pass(TimeSpan.FromDays(14));
        Ask(OpCode.SURVIVAL_RESET_TALENT);
        var own = Data<PlayerSurvival>(PlayerDataType.SURVIVAL);
        Assert.Equal((0, 2100), (own.HighestScoreInSeason, own.HighestScoreLifeTime));
        Change(account => Assert.Contains(account.Get<PlayerMailbox>().PlayerMails,
            mail => mail.Subject == "mail_survival" && mail.ResourcesRewards.Count > 0));
    }

    /// <summary>Bots keep their scores, and more and more of them overtake an inactive player.</summary>
    [Fact]
    public void OthersRiseWithTheSeason()
    {
        Data<PlayerSurvival>(PlayerDataType.SURVIVAL);
        Assert.Equal(-1, Place());
        Change(account => account.Get<PlayerSurvival>().SetHighest(20_000, 22));
        Clock.Pass(TimeSpan.FromDays(1));
        var places = new List<int>();
        for (var day = 0; day < 10; day += 3)
        {
            places.Add(Place());
            Clock.Pass(TimeSpan.FromDays(3));
        }
        Assert.Equal(places.Order(), places);
        Assert.True(places[0] > 1 && places[^1] > places[0], string.Join(' ', places));

        int Place() => Ask<GameRankingInbound>(OpCode.RANKING_GET_DATA,
            new OutboundBuilder().PutLong(1L << (int)RankingType.RANKING_SURVIVAL)).Data[RankingType.RANKING_SURVIVAL].Rank;
    }

    /// <summary>The ranking uses the best wave and the time needed to reach it. Later attempts can't lower the rank.</summary>
    [Fact]
    public void EachWaveOfTheLadderCountsAndNoTryDoesHarm()
    {
        Change(account => account.Info.Money[MoneyType.Survival2Ticket] = 50);
        var places = new List<(int Place, int Wave, long Time)>();
        Climb(1, 3);
        Climb(1, 7);
        Climb(6, 6);
        Climb(6, 6);
        Assert.True(places[0].Place > places[1].Place);
        Assert.Equal([(3, 60), (7, 140), (7, 140), (7, 140)], places.ConvertAll(place => (place.Wave, place.Time)));
        Assert.Single(places.Skip(1).Select(place => place.Place).Distinct());

        // Wins all waves up to the last one given, and loses the next.
        void Climb(int from, int to)
        {
            for (var wave = from; wave <= to + 1; wave++)
            {
                Assert.Equal(LogicCode.SUCCESS, Wave(wave == from ? OpCode.SURVIVAL_RANDOM_PLAY : OpCode.SURVIVAL_RANDOM_CONTINUE, wave));
                if (wave <= to) Assert.Equal(LogicCode.SUCCESS, Ask(OpCode.SURVIVAL_RANDOM_WIN, new OutboundBuilder().PutInt(7500).PutLong(20).PutShort(wave)));
            }
            Ask(OpCode.SURVIVAL_RANDOM_LOSE);
            var board = (RankingBoard<Survival2RankingInbound>)Ask<GameRankingInbound>(OpCode.RANKING_GET_DATA,
                new OutboundBuilder().PutLong(1L << (int)RankingType.RANKING_SURVIVAL2)).Data[RankingType.RANKING_SURVIVAL2];
            var best = Data<PlayerSurvival2>(PlayerDataType.SURVIVAL2).BestResult;
            places.Add((board.Rank, best.Wave, best.Time));
        }
    }

    [Fact]
    public void EachCardIsPaidOnceAndHealthAndWavesAreCarriedOn()
    {
        Change(account => account.Info.Money[MoneyType.Gem] = 1000);
        Assert.Equal([LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK, LogicCode.SUCCESS], [Wave(OpCode.SURVIVAL_RANDOM_PLAY, 3), Wave(OpCode.SURVIVAL_RANDOM_PLAY, 1)]);
        Clock.Pass(TimeSpan.FromSeconds(30));
        var won = Ask<Survival2WinInbound>(OpCode.SURVIVAL_RANDOM_WIN, new OutboundBuilder().PutInt(7500).PutLong(20).PutShort(1));
        Assert.Equal((LogicCode.SUCCESS, 3), (won.LogicCode, won.BuffCardList.Count));
        var (paid, free) = (won.BuffCardList[^1], won.BuffCardList[0]);
        // The last card isn't free, and only one card can be taken.
        Assert.Equal([LogicCode.INVALID_INPUT_DATA, LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA],
            [Pick(paid, isPaid: false), Pick(paid, isPaid: true), Pick(paid, isPaid: true), Pick(free, isPaid: false)]);
        Assert.True(Held(MoneyType.Gem) is < 1000 and > 900);
        Assert.Equal([LogicCode.INVALID_INPUT_DATA, LogicCode.SUCCESS, LogicCode.SUCCESS],
            [Wave(OpCode.SURVIVAL_RANDOM_CONTINUE, 3), Wave(OpCode.SURVIVAL_RANDOM_CONTINUE, 2), Ask(OpCode.SURVIVAL_RANDOM_LOSE)]);
        // A lost run can't be continued. The next one starts at wave 1.
        Assert.Equal([LogicCode.BATTLE_NOT_FOUND, LogicCode.BATTLE_NOT_FOUND],
            [Wave(OpCode.SURVIVAL_RANDOM_CONTINUE, 3), Wave(OpCode.SURVIVAL_RANDOM_CONTINUE, 2)]);
        Assert.Equal((1, 1f), (Data<PlayerSurvival2>(PlayerDataType.SURVIVAL2).StartWave, Data<PlayerSurvival2>(PlayerDataType.SURVIVAL2).HealthPercent));

        LogicCode Pick(int card, bool isPaid) => Ask(OpCode.SURVIVAL_RANDOM_BUFF_CARD_PICK, new OutboundBuilder().PutShort(card).PutBool(isPaid).PutShort(1));
    }

    private LogicCode Wave(OpCode request, int wave) => Ask(request, new OutboundBuilder().PutShort(wave));

    private LogicCode End(int wave, int score, int seconds) => Ask(OpCode.SURVIVAL_COMPLETE, Run(wave, score, seconds));

    private long Held(MoneyType money) => Data<PlayerBasicInfo>(PlayerDataType.BASIC_INFO).GetMoney(money);

    private static OutboundBuilder Run(int wave, int score, int seconds) => new OutboundBuilder().PutJson(
        new SurvivalInfoMessage { CurrentWave = wave, Score = score, HeroesDamage = { [0] = 10 }, TotalTimePlay = seconds });
}
