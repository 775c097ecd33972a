namespace Eightfold.Server;

/// <summary>Leaderboards of the modes in which the best result of a season counts.</summary>
internal sealed class SeasonBoards
{
    /// <summary>Exclusive upper limit of a run's duration in seconds, for encoding it in a score. No run takes that long.</summary>
    private const long MaxRunSeconds = 1_000_000;

    private readonly GameServer _server;
    private readonly SeasonBoard _allTimeSurvival, _survival, _survivalEvent, _bossTrial;

    public SeasonBoards(GameServer server)
    {
        _server = server;
        _survival = new(server, "survival", GameEventType.SURVIVAL,
            (account, season) => account.Get<PlayerSurvival>() is var record && record.CurrentSeason == season ? record.SeasonHighScore : 0,
            GetSurvivalScore,
            entry => CreateSurvivalRow(entry, record => record.HighScoreWave));
        _allTimeSurvival = new(server, "survival ever", null, (account, _) => account.Get<PlayerSurvival>().AllTimeHighScore,
            strength => GetSurvivalScore(strength * 1.1),
            entry => CreateSurvivalRow(entry, record => record.AllTimeHighScoreWave));
        _survivalEvent = new(server, "waves", GameEventType.SURVIVAL2,
            (account, season) => account.Get<PlayerSurvival2>() is var record
                && record.CurrentSeason == season
                && record.BestResult is { Wave: > 0 } best ? EncodeScore(best.Wave, best.Time) : 0, GetSurvivalEventScore, CreateSurvivalEventRow);
        _bossTrial = new(server, "trial", GameEventType.EVENT_BOSS_TRIAL,
            (account, season) => BossTrialBattles.BestResultOf(account, season) is { } best ? EncodeScore((int)best.Difficulty, best.Time) : 0,
            GetTrialScore, CreateTrialRow);
    }

    /// <summary>Returns the top rows of a leaderboard, and the account's position on it.</summary>
    public (List<RankingRow> Rows, int Position, int Percent) GetRows(RankingType type, Account account) => (type switch
    {
        RankingType.RANKING_SURVIVAL => _survival,
        RankingType.RANKING_SURVIVAL_HALL_OF_FAME => _allTimeSurvival,
        RankingType.RANKING_SURVIVAL2 => _survivalEvent,
        _ => _bossTrial,
    }).GetRows(account);

    /// <summary>Updates the account's score after a battle.</summary>
    public void UpdateScores(Account account, TypeMode mode, int season)
    {
        SeasonBoard[] boards = mode switch
        {
            TypeMode.SurvivalMode => [_survival, _allTimeSurvival],
            TypeMode.Survival2Mode => [_survivalEvent],
            TypeMode.EventBossTrialMode => [_bossTrial],
            _ => [],
        };
        foreach (var board in boards) board.UpdateScore(account, season);
    }

    /// <summary>Mails the reward for the account's position in a past season.</summary>
    public void MailReward(Account account, GameEventType eventType, int season)
    {
        var (board, rewardTable, subject) = eventType switch
        {
            GameEventType.SURVIVAL => (_survival, AssetPaths.SurvivalRankRewards, "mail_survival"),
            GameEventType.SURVIVAL2 => (_survivalEvent, AssetPaths.Survival2RankRewards, "mail_waves"),
            GameEventType.EVENT_BOSS_TRIAL => (_bossTrial, AssetPaths.BossTrialRankRewards, "mail_boss_trial"),
            _ => default,
        };
        if (board?.CloseSeason(account, season) is not (> 0 and var position, var percent)
            || _server.GetTable(rewardTable).Find(position, percent) is not { } rankReward)
            return;
        _server.Mails.Send(account, new PlayerMail
        {
            SubjectKey = subject, ContentKey = "mail_survival_content", SenderName = "Eightfold", SenderType = PlayerMail.FormattedSenderType,
            ContentArguments = [$"{position}"], ResourceRewards = rankReward.Rewards.ConvertAll(reward => MailAttachment.Of(reward)),
        });
    }

    /// <summary>
    /// Returns the survival score of a bot, fitted to measured runs. The strength is 0 for the weakest bot and about 1
    /// for the strongest. The score grows faster than the strength, since later waves are worth more.
    /// </summary>
    private static long GetSurvivalScore(double strength) => (long)(2_500 + 125_000 * strength * strength);

    /// <summary>Estimates the wave that a survival run with this score has reached.</summary>
    private static int EstimateWave(long score) => 2 + (int)(0.142 * Math.Sqrt(score));

    private static long GetSurvivalEventScore(double strength)
    {
        var wave = Math.Clamp((int)(21 * strength), 1, 20);
        return EncodeScore(wave, (long)(wave * (95 - 45 * strength)));
    }

    /// <summary>Stronger bots choose a higher difficulty. At the same difficulty, they are faster.</summary>
    private static long GetTrialScore(double strength)
    {
        var difficulty = Math.Clamp(3 * strength, 0, 2.99);
        return EncodeScore(1 + (int)difficulty, (long)(165 - 80 * (difficulty % 1)));
    }

    /// <summary>Combines progress and duration in one score. More progress is always better; with equal progress, less time is.</summary>
    private static long EncodeScore(int progress, long time) => (progress - 1) * MaxRunSeconds + MaxRunSeconds - 1 - Math.Min(time, MaxRunSeconds - 1);

    private static (int Progress, long Time) DecodeScore(long score) => ((int)(score / MaxRunSeconds) + 1, MaxRunSeconds - 1 - score % MaxRunSeconds);

    /// <param name="getWave">Returns the wave that the player has reached with this score; 0 if it is unknown.</param>
    private SurvivalRankingRow CreateSurvivalRow(SeasonBoard.Entry entry, Func<PlayerSurvival, int> getWave) => new()
    {
        Score = entry.Score, HeroList = TeamOf(entry, TypeMode.SurvivalMode),
        Wave = entry.Bot is null && getWave(_server.Accounts.Open(entry.Id)!.Get<PlayerSurvival>()) is > 0 and var wave ? wave : EstimateWave(entry.Score),
    };

    private static Survival2RankingRow CreateSurvivalEventRow(SeasonBoard.Entry entry)
    {
        var (wave, time) = DecodeScore(entry.Score);
        return new() { Wave = wave, TotalClearTime = time };
    }

    private BossTrialRankingRow CreateTrialRow(SeasonBoard.Entry entry)
    {
        var ((difficulty, time), heroes) = (DecodeScore(entry.Score), TeamOf(entry, TypeMode.EventBossTrialMode));
        return new() { Difficulty = (DifficultyLevel)difficulty, BattleTime = time, HeroList = heroes, FirstHeroId = heroes[0].HeroId };
    }

    private List<PlayerHero> TeamOf(SeasonBoard.Entry entry, TypeMode mode) =>
        entry.Bot is null ? _server.Accounts.Open(entry.Id)!.Heroes.GetOwnFormation(mode) : _server.ArenaLeaderboard.GetBotTeam(entry.Strength);
}
