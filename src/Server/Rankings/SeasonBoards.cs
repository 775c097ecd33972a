namespace Eightfold.Server;

/// <summary>The boards of those modes in which one's best of a season counts.</summary>
internal sealed class SeasonBoards
{
    /// <summary>More than any wave, or any boss, can take.</summary>
    private const long MostTime = 1_000_000;

    private readonly GameServer _server;
    private readonly SeasonBoard _ever, _season, _waves, _trial;

    public SeasonBoards(GameServer server)
    {
        _server = server;
        _season = new(server, "survival", GameEventType.SURVIVAL,
            (account, season) => account.Get<PlayerSurvival>() is var own && own.CurrentSeason == season ? own.HighestScoreInSeason : 0, ScoreAt,
            standing =>
                Survivor(standing, standing.Rival is null ? _server.Accounts.Open(standing.Id)!.Get<PlayerSurvival>().HighestWave : WaveAt(standing.Score)));
        _ever = new(server, "survival ever", null, (account, _) => account.Get<PlayerSurvival>().HighestScoreLifeTime, skill => ScoreAt(skill * 1.1),
            standing => Survivor(standing, WaveAt(standing.Score)));
        _waves = new(server, "waves", GameEventType.SURVIVAL2,
            (account, season) => account.Get<PlayerSurvival2>() is var own
                && own.CurrentSeason == season
                && own.Best is { Wave: > 0 } best ? Encode(best.Wave, best.Time) : 0, WavesAt, Climber);
        _trial = new(server, "trial", GameEventType.EVENT_BOSS_TRIAL,
            (account, season) => BossTrialBattles.BestOf(account, season) is { } best ? Encode((int)best.Difficulty, best.Time) : 0, TrialAt, Hunter);
    }

    /// <summary>What it shows, and where the account stands on it.</summary>
    public (List<RankingRow> Rows, int Place, int Percent) Show(RankingType type, Account account) => (type switch
    {
        RankingType.RANKING_SURVIVAL => _season,
        RankingType.RANKING_SURVIVAL_HALL_OF_FAME => _ever,
        RankingType.RANKING_SURVIVAL2 => _waves,
        _ => _trial,
    }).Show(account);

    /// <summary>The account has fought in a season: others see at once what came of it.</summary>
    public void Enter(Account account, TypeMode mode, int season)
    {
        SeasonBoard[] boards = mode switch
        {
            TypeMode.SurvivalMode => [_season, _ever],
            TypeMode.Survival2Mode => [_waves],
            TypeMode.EventBossTrialMode => [_trial],
            _ => [],
        };
        foreach (var board in boards) board.Enter(account, season);
    }

    /// <summary>Who has fought in a season that is over is paid by his place.</summary>
    public void Pay(Account account, GameEventType mode, int season)
    {
        var (board, ranks, subject) = mode switch
        {
            GameEventType.SURVIVAL => (_season, Loaders.RewardSurvivalData, "mail_survival"),
            GameEventType.SURVIVAL2 => (_waves, Loaders.Survival2RankReward, "mail_waves"),
            GameEventType.EVENT_BOSS_TRIAL => (_trial, Loaders.EventBossTrialLeaderBoard, "mail_boss_trial"),
            _ => default,
        };
        if (board?.Leave(account, season) is not (> 0 and var place, var percent) || _server.Rules(ranks).Find(place, percent) is not { } reached) return;
        _server.Mails.Send(account, new PlayerMail
        {
            Subject = subject, Content = "mail_survival_content", SenderName = "Eightfold", SenderType = PlayerMail.Formatted,
            ContentMetadata = [$"{place:N0}"], ResourcesRewards = reached.Rewards.ConvertAll(reward => Reward.Of(reward)),
        });
    }

    /// <summary>As it was measured: with good heroes one comes further, and each wave is worth more than the one before.</summary>
    private static long ScoreAt(double skill) => (long)(2_500 + 125_000 * skill * skill);

    private static int WaveAt(long score) => 2 + (int)(0.142 * Math.Sqrt(score));

    private static long WavesAt(double skill)
    {
        var wave = Math.Clamp((int)(21 * skill), 1, 20);
        return Encode(wave, (long)(wave * (95 - 45 * skill)));
    }

    /// <summary>The better dare more, and of those who dare as much they are the faster.</summary>
    private static long TrialAt(double skill)
    {
        var daring = Math.Clamp(3 * skill, 0, 2.99);
        return Encode(1 + (int)daring, (long)(165 - 80 * (daring % 1)));
    }

    /// <summary>To have come further is better, and of equals the fastest are.</summary>
    private static long Encode(int reached, long time) => (reached - 1) * MostTime + MostTime - 1 - Math.Min(time, MostTime - 1);

    private static (int Reached, long Time) Decode(long score) => ((int)(score / MostTime) + 1, MostTime - 1 - score % MostTime);

    private SurvivalRankingInbound Survivor(SeasonBoard.Standing standing, int wave) =>
        new() { Score = standing.Score, Wave = wave, HeroList = TeamOf(standing, TypeMode.SurvivalMode) };

    private static Survival2RankingInbound Climber(SeasonBoard.Standing standing)
    {
        var (wave, time) = Decode(standing.Score);
        return new() { Wave = wave, TotalClearTime = time };
    }

    private EventBossTrialRanking Hunter(SeasonBoard.Standing standing)
    {
        var ((difficulty, time), heroes) = (Decode(standing.Score), TeamOf(standing, TypeMode.EventBossTrialMode));
        return new() { Difficulty = (DifficultLevel)difficulty, BattleTime = time, HeroList = heroes, FirstHeroId = heroes[0].HeroId };
    }

    private List<PlayerHero> TeamOf(SeasonBoard.Standing standing, TypeMode mode) =>
        standing.Rival is null ? _server.Accounts.Open(standing.Id)!.Heroes.GetOwnFormation(mode) : _server.Ladder.TeamAt(standing.Skill);
}
