namespace Eightfold.Server;

/// <summary>
/// Leaderboard for the best result of a season, with accounts and the bots of the arena. Bots play a number of
/// simulated runs in each season, of which the best one counts.
/// </summary>
/// <param name="name">Name of the board in the database.</param>
/// <param name="event">Event whose seasons apply; null for an all-time leaderboard.</param>
/// <param name="getScore">Returns the best score of an account in a season; 0 if there is none.</param>
/// <param name="scoreForStrength">
/// Returns the score of a bot with a given strength: 0 for the weakest bot, 1 for the strongest one in average form.
/// </param>
/// <param name="createRow">Creates the row of an account or bot. The player's name, avatar and level are added afterwards.</param>
internal sealed class SeasonBoard(
    GameServer server, string name, GameEventType? @event, Func<Account, int, long> getScore, Func<double, long> scoreForStrength,
    Func<SeasonBoard.Entry, RankingRow> createRow)
{
    private const int MaxRows = 50;

    /// <summary>Minimum number of runs of a bot in a season, and the range of additional ones.</summary>
    private const int MinRuns = 3, ExtraRuns = 18;

    /// <summary>Maximum deviation of a bot's strength in a season, as a fraction.</summary>
    private const double MaxStrengthDeviation = 0.12;

    /// <summary>Cache duration of a leaderboard row.</summary>
    private const int RowCacheSeconds = 10;

    private const int MaxCachedRows = 1000;

    /// <summary>Number of times in a season at which the scores of the bots are updated.</summary>
    private const int UpdatesPerSeason = 1000;

    private (int Season, int Update, List<Entry> Bots) _botCache = (-1, 0, []);

    private readonly Dictionary<long, (RankingRow Row, long Score, long Until)> _rowCache = [];

    /// <summary>Updates the account's score on the board.</summary>
    public void UpdateScore(Account account, int season)
    {
        if (@event is null) season = 0;
        if (getScore(account, season) is > 0 and var score) server.Accounts.Store.SetScore(GetBoardName(season), account.Id, score);
    }

    /// <summary>Returns the top rows, and the account's position from 1; 0 if it has no score yet.</summary>
    public (List<RankingRow> Rows, int Position, int Percent) GetRows(Account account)
    {
        var run = @event is { } type ? EventCalendar.Of(server).GetRun(type) : null;
        var season = run?.Season ?? 0;
        var bots = GetBots(season, run is null ? 1 : Math.Clamp((server.Now - run.StartTime) / (double)(run.EndTime - run.StartTime), 0, 1));
        UpdateScore(account, season);
        var rows = server.Accounts.Store.GetScores(GetBoardName(season), 1, long.MaxValue, MaxRows)
            .Select(row => new Entry(row.AccountId, row.Score)).Concat(bots)
            .OrderByDescending(entry => entry.Score).Take(MaxRows).Select(RowOf).ToList();
        var (position, percent) = GetPosition(account, season, bots);
        return (rows, position, percent);
    }

    /// <summary>Returns the account's final position in a season, and deletes the board of the season before.</summary>
    /// <returns>Position from 1, and the same in percent of all players; 0 if the account has no score.</returns>
    public (int Position, int Percent) CloseSeason(Account account, int season)
    {
        // Other accounts may still need the result of this season, but hardly that of the one before.
        server.Accounts.Store.ClearBoard(GetBoardName(season - 1));
        UpdateScore(account, season);
        return GetPosition(account, season, GetBots(season, elapsed: 1));
    }

    private string GetBoardName(int season) => $"{name} {season}";

    /// <summary>Returns the account's position. With equal scores, real players are ahead of bots.</summary>
    private (int Position, int Percent) GetPosition(Account account, int season, List<Entry> bots)
    {
        if (getScore(account, season) is not (> 0 and var score)) return default;
        var (ahead, all) = server.Accounts.Store.CountAhead(GetBoardName(season), account.Id, score);
        var position = ahead + bots.Count(bot => bot.Score > score) + 1;
        all += bots.Count;
        // Rounds up, so that the first of ten thousand is in the first percent, not in percent 0.
        return (position, (position * 100 + all - 1) / all);
    }

    private List<Entry> GetBots(int season, double elapsed)
    {
        var update = (int)(elapsed * UpdatesPerSeason);
        if (_botCache.Season == season && _botCache.Update == update) return _botCache.Bots;
        var (all, arenaBots) = (new List<Entry>(), server.ArenaLeaderboard.Bots);
        for (var i = 0; i < arenaBots.Count; i++)
            if ((double)i / (arenaBots.Count - 1) is var strength && GetBotScore(i, strength, season, (double)update / UpdatesPerSeason) is > 0 and var score)
                all.Add(new Entry(arenaBots[i].PlayerId, score, arenaBots[i], strength));
        _botCache = (season, update, all);
        return all;
    }

    /// <summary>
    /// Returns the best score of a bot so far. The random numbers are always the same for a bot and season, so the
    /// score never decreases.
    /// </summary>
    private long GetBotScore(int botIndex, double strength, int season, double elapsed)
    {
        var random = new Random(GetSeed(botIndex, season));
        var runCount = (int)(elapsed * (MinRuns + random.Next(ExtraRuns)) + random.NextDouble());
        var (seasonForm, best) = (1 + MaxStrengthDeviation * (2 * random.NextDouble() - 1), 0.0);
        for (var run = 0; run < runCount; run++) best = Math.Max(best, 0.55 + 0.45 * random.NextDouble());
        return runCount == 0 ? 0 : scoreForStrength(strength * seasonForm * best);
    }

    /// <summary>Unlike <see cref="System.HashCode"/>, this returns the same each time the program runs.</summary>
    private static int GetSeed(int botIndex, int season) => botIndex * 7919 + season * 104729;

    private RankingRow RowOf(Entry entry)
    {
        if (_rowCache.TryGetValue(entry.Id, out var cached) && cached.Score == entry.Score && server.Now < cached.Until) return cached.Row;
        if (_rowCache.Count > MaxCachedRows) _rowCache.Clear();
        var row = createRow(entry);
        if (entry.Bot is { } botInfo)
            (row.PlayerId, row.ServerId, row.PlayerName, row.AvatarId, row.PlayerLevel) =
                (botInfo.PlayerId, botInfo.ServerId, botInfo.PlayerName, botInfo.AvatarId, botInfo.PlayerLevel);
        else if (server.Accounts.Open(entry.Id)!.Info is var info)
            (row.PlayerId, row.ServerId, row.PlayerName, row.AvatarId, row.PlayerLevel) = (entry.Id, info.ServerId, info.Name, info.AvatarId, info.Level);
        _rowCache[entry.Id] = (row, entry.Score, entry.Bot is null ? server.Now + RowCacheSeconds : long.MaxValue);
        return row;
    }

    /// <param name="Bot">Null for a real player.</param>
    /// <param name="Strength">Strength of a bot, from 0 for the weakest to 1 for the strongest; 0 for a real player.</param>
    internal sealed record Entry(long Id, long Score, ArenaOpponentInfo? Bot = null, double Strength = 0);
}
