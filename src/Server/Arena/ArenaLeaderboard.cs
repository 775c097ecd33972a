namespace Eightfold.Server;

/// <summary>Leaderboard and matchmaking of the arena. It contains the accounts that have fought in this season, and bots.</summary>
public sealed class ArenaLeaderboard(GameServer server)
{
    private const int MaxRows = 50;

    /// <summary>Maximum accounts read in one query, since all other requests wait for it.</summary>
    private const int MaxAccountsRead = 2000;

    /// <summary>Elo difference within which opponents are searched first.</summary>
    private const int SearchRange = 150;

    /// <summary>Number of closest candidates from which opponents are drawn.</summary>
    private const int CandidateCount = 10;

    /// <summary>Number of latest opponents to avoid, if there are others.</summary>
    private const int RecentOpponentCount = 2;

    /// <summary>Cache duration of a leaderboard row.</summary>
    private const int RowCacheSeconds = 10;

    private const int MaxCachedRows = 1000;

    private readonly ArenaBots _bots = new(server);
    private readonly Dictionary<long, (ArenaRankingRow Row, long Until)> _rowCache = [];

    /// <summary>
    /// The current season. If the clock shows a time before the first season, it is wrong. A placeholder then keeps the
    /// arena open.
    /// </summary>
    internal EventRun CurrentSeason => EventCalendar.Of(server).GetRun(GameEventType.ARENA) ?? new EventRun { EventType = GameEventType.ARENA, EndTime = 1 };

    /// <summary>Updates the account's score on the board of its season.</summary>
    public void UpdateScore(Account account) =>
        server.Accounts.Store.SetScore(GetBoardName(account.Get<ArenaJournal>().Season), account.Id, account.Get<PlayerArena>().Elo);

    /// <summary>Changes the Elo of a bot after a fight against a player.</summary>
    /// <returns>Absolute change.</returns>
    internal int ChangeBotElo(long id, int change) => _bots.ChangeElo(CurrentSeason.Season, id, change);

    /// <summary>Returns the account's final position in a season, and deletes the board of the season before.</summary>
    /// <returns>Position among all players and bots, starting at 0.</returns>
    internal int CloseSeason(Account account, int season)
    {
        // Other accounts may still need the result of this season, but hardly that of the one before.
        server.Accounts.Store.ClearBoard(GetBoardName(season - 1));
        _bots.ClearSeason(season - 1);
        var elo = account.Get<PlayerArena>().Elo;
        return server.Accounts.Store.GetScores(GetBoardName(season), elo + 1, int.MaxValue, MaxRows).Count
            + _bots.GetCurrent(season, elapsed: 1, CurrentSeason.StartTime).Count(bot => bot.Elo > elo);
    }

    /// <summary>Returns the top of the leaderboard, and the account's position on it: as a number from 1, and in percent of all entries.</summary>
    internal (List<RankingRow> Rows, int Position, int Percent) GetServerBoard(Account account)
    {
        var (all, ownIndex) = GetEntriesWith(account, 0, int.MaxValue);
        return CreateRows(all, 0, MaxRows, ownIndex);
    }

    /// <summary>
    /// Returns the players of the account's rank. If there are too many for one leaderboard, they are split into groups
    /// by Elo, and the account's own group is returned.
    /// </summary>
    internal (List<RankingRow> Rows, int Position, int Percent) GetGroupBoard(Account account)
    {
        var rank = server.GetTable(AssetPaths.ArenaRanks).GetArenaRank(account.Get<PlayerArena>().Elo)!;
        var (all, ownIndex) = GetEntriesWith(account, rank.MinElo, rank.MaxElo);
        var groupCount = (all.Count - 1) / MaxRows + 1;
        var groupSize = (all.Count - 1) / groupCount + 1;
        return CreateRows(all, ownIndex / groupSize * groupSize, groupSize, ownIndex);
    }

    /// <summary>Finds opponents of similar strength, real players before bots.</summary>
    /// <param name="elo">Elo around which to search.</param>
    /// <param name="isBotRequired">Whether to leave out real players.</param>
    internal List<ArenaOpponentInfo> FindOpponents(Account account, int elo, int count, bool isBotRequired = false)
    {
        var (range, entries, journal) = (SearchRange, new List<Entry>(), account.Get<ArenaJournal>());
        // The range is extended until there are enough, since there are fewer players at the top and at the bottom.
        // Opponents that the player has just paid to replace are left out.
        for (; entries.Count < count && range < int.MaxValue / 4; range *= 2)
            entries = GetEntries(elo - range, elo + range)
                .FindAll(candidate => candidate.Id != account.Id && (candidate.Bot is not null || !isBotRequired)
                    && !journal.FoundOpponents.Exists(previousOpponent => previousOpponent.PlayerId == candidate.Id));
        var candidates = entries.OrderBy(candidate => Math.Abs(candidate.Elo - elo) - (candidate.Id > 0 ? SearchRange : 0)).Take(CandidateCount).ToArray();
        server.Random.Shuffle(candidates);
        // The latest opponents come last.
        var recent = journal.Battles.Take(RecentOpponentCount).Select(battle => battle.OtherPlayerInfo!.PlayerId).ToList();
        return candidates.OrderBy(candidate => recent.Contains(candidate.Id)).ThenByDescending(candidate => candidate.Id > 0)
            .Take(count).Select(GetOpponentInfo).ToList();
    }

    /// <summary>All bots, weakest first. Other leaderboards use them too.</summary>
    internal IReadOnlyList<ArenaOpponentInfo> Bots => _bots.All;

    /// <summary>Returns the heroes of the bot with this relative strength.</summary>
    /// <param name="strength">0 for the weakest bot, 1 for the strongest.</param>
    internal List<PlayerHero> GetBotTeam(double strength) => _bots.GetTeam(strength);

    /// <summary>Returns what other players see of an account: name, avatar, level, Elo and heroes.</summary>
    internal ArenaOpponentInfo GetOpponentInfo(Account account)
    {
        var (info, arena) = (account.Info, account.Get<PlayerArena>());
        return new ArenaOpponentInfo
        {
            PlayerId = account.Id, ServerId = info.ServerId, PlayerName = info.Name, AvatarId = info.AvatarId, PlayerLevel = info.Level, Elo = arena.Elo,
            VipIapLevel = info.VipLevel, IsVipIapVisible = info.IsVipVisible, VipIaaLevel = info.VipIaaLevel, IsVipIaaVisible = info.IsVipIaaVisible,
            Heroes = account.Heroes.GetOwnFormation(TypeMode.PVPMode),
        };
    }

    private static string GetBoardName(int season) => $"arena {season}";

    private ArenaOpponentInfo GetOpponentInfo(Entry entry) => entry.Bot ?? GetOpponentInfo(server.Accounts.Open(entry.Id)!);

    private IEnumerable<ArenaOpponentInfo> GetCurrentBots() =>
        _bots.GetCurrent(CurrentSeason.Season,
            Math.Clamp((server.Now - CurrentSeason.StartTime) / (double)(CurrentSeason.EndTime - CurrentSeason.StartTime), 0, 1), server.Now);

    /// <summary>Returns the players and bots in a range of Elo, best first. With equal Elo, players are ahead of bots.</summary>
    private List<Entry> GetEntries(int minElo, int maxElo)
    {
        var all = server.Accounts.Store.GetScores(GetBoardName(CurrentSeason.Season), minElo, maxElo, MaxAccountsRead)
            .ConvertAll(row => new Entry(row.AccountId, (int)row.Score));
        all.AddRange(GetCurrentBots().Where(bot => bot.Elo >= minElo && bot.Elo <= maxElo).Select(bot => new Entry(bot.PlayerId, bot.Elo, bot)));
        return [.. all.OrderByDescending(entry => entry.Elo)];
    }

    /// <summary>
    /// Returns the leaderboard and the account's index on it. An account that hasn't fought in this season is inserted
    /// by its Elo, but only in its own view.
    /// </summary>
    private (List<Entry> All, int OwnIndex) GetEntriesWith(Account account, int minElo, int maxElo)
    {
        var all = GetEntries(minElo, maxElo);
        if (all.FindIndex(entry => entry.Id == account.Id) is >= 0 and var index) return (all, index);
        var elo = account.Get<PlayerArena>().Elo;
        var ownIndex = all.Count(entry => entry.Elo > elo);
        all.Insert(ownIndex, new Entry(account.Id, elo));
        return (all, ownIndex);
    }

    private (List<RankingRow> Rows, int Position, int Percent) CreateRows(List<Entry> all, int firstIndex, int count, int ownIndex) =>
        ([.. all.Skip(firstIndex).Take(count).Select(RowOf)], ownIndex - firstIndex + 1, (ownIndex + 1) * 100 / all.Count);

    private ArenaRankingRow RowOf(Entry entry)
    {
        if (_rowCache.TryGetValue(entry.Id, out var cached) && cached.Row.Elo == entry.Elo && server.Now < cached.Until) return cached.Row;
        if (_rowCache.Count > MaxCachedRows) _rowCache.Clear();
        var row = RowOf(GetOpponentInfo(entry));
        _rowCache[entry.Id] = (row, server.Now + RowCacheSeconds);
        return row;
    }

    private static ArenaRankingRow RowOf(ArenaOpponentInfo opponent) => new()
    {
        PlayerId = opponent.PlayerId, ServerId = opponent.ServerId, PlayerName = opponent.PlayerName, AvatarId = opponent.AvatarId,
        PlayerLevel = opponent.PlayerLevel,
        Elo = opponent.Elo, HeroList = opponent.Heroes,
    };

    /// <summary>Reduces gear to type, level and main stat, without bonuses and runes: otherwise fifty players may not fit into one answer.</summary>
    internal static List<PlayerHero> ReduceGear(List<PlayerHero> heroes) => heroes.ConvertAll(hero => new PlayerHero(hero.HeroId)
    {
        CostumeId = hero.CostumeId, Level = hero.Level, LevelsBySkill = hero.LevelsBySkill, StatUpgradeLevels = hero.StatUpgradeLevels,
        Equipment = hero.Equipment.ToDictionary(worn => worn.Key, worn => new EquipmentPiece
        {
            Id = worn.Value.Id, Level = worn.Value.Level, AwakeningStars = worn.Value.AwakeningStars, MainStatValue = MathF.Round(worn.Value.MainStatValue, 3),
        }),
    });

    /// <param name="Bot">Null for a real player.</param>
    private sealed record Entry(long Id, int Elo, ArenaOpponentInfo? Bot = null);
}
