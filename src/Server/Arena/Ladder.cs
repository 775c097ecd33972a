namespace Eightfold.Server;

/// <summary>Who stands where in the arena: the accounts that have fought in this season, and <see cref="Rivals"/> among them.</summary>
public sealed class Ladder(GameServer server)
{
    /// <summary>Of one board.</summary>
    private const int Places = 50;

    /// <summary>Of more players at once nobody is looked through: all others wait meanwhile.</summary>
    private const int MostPlayers = 2000;

    /// <summary>Points between two who are a match for each other.</summary>
    private const int Reach = 150;

    /// <summary>From so many of the nearest, opponents are drawn.</summary>
    private const int Nearest = 10;

    /// <summary>So many fights lie between two against the same one, if there are others.</summary>
    private const int Rest = 2;

    /// <summary>How old may be what others are told of somebody's heroes.</summary>
    private const int SecondsOfRow = 10;

    private const int MostRows = 1000;

    private readonly Rivals _rivals = new(server);
    private readonly Dictionary<long, (ArenaRankingInBound Row, long Until)> _rows = [];

    /// <summary>Before the first one, as a clock without a battery has it, everybody can play all the same.</summary>
    internal EventTime Season => EventCalendar.Of(server).GetEventTime(GameEventType.ARENA) ?? new EventTime { EventType = GameEventType.ARENA, EndTime = 1 };

    /// <summary>The account has gained or lost points, of whatever season they are.</summary>
    public void Rank(Account account) => server.Accounts.Store.Rank(BoardOf(account.Get<ArenaJournal>().Season), account.Id, account.Get<PlayerArena>().Elo);

    /// <summary>A made-up player has gained or lost points against somebody.</summary>
    /// <returns>By how much.</returns>
    internal int MoveRival(long id, int change) => _rivals.Move(Season.Season, id, change);

    /// <summary>The season in which it stood there is over.</summary>
    /// <returns>Its place among all, from 0 on.</returns>
    internal int Leave(Account account, int season)
    {
        // Others may still come to hear how this one ended, but hardly the one before.
        server.Accounts.Store.ClearBoard(BoardOf(season - 1));
        _rivals.Forget(season - 1);
        var elo = account.Get<PlayerArena>().Elo;
        return server.Accounts.Store.Ranked(BoardOf(season), elo + 1, int.MaxValue, Places).Count
            + _rivals.At(season, passed: 1, Season.StartTime).Count(rival => rival.Elo > elo);
    }

    /// <summary>The best of all.</summary>
    internal (List<RankingRow> Rows, int Place, int Percent) OfServer(Account account)
    {
        var (all, own) = Around(account, 0, int.MaxValue);
        return Show(all, 0, Places, own);
    }

    /// <summary>Those who have the account's rank. Too many for one group are several, the best in the first.</summary>
    internal (List<RankingRow> Rows, int Place, int Percent) OfGroup(Account account)
    {
        var rank = server.Rules(Loaders.RewardArenaData).GetArenaRank(account.Get<PlayerArena>().Elo)!;
        var (all, own) = Around(account, rank.EloMin, rank.EloMax);
        var groups = (all.Count - 1) / Places + 1;
        var size = (all.Count - 1) / groups + 1;
        return Show(all, own / size * size, size, own);
    }

    /// <summary>Some who are a match for the account, other players before made-up ones.</summary>
    /// <param name="elo">Around which they are sought.</param>
    internal List<ArenaOpponentInfo> Find(Account account, int elo, int number)
    {
        var (reach, standings, journal) = (Reach, new List<Standing>(), account.Get<ArenaJournal>());
        // Far above and far below there are fewer. Whom he has passed over he doesn't pay to see again.
        for (; standings.Count < number && reach < int.MaxValue / 4; reach *= 2)
            standings = Between(elo - reach, elo + reach).FindAll(other => other.Id != account.Id && !journal.Found.Exists(seen => seen.PlayerId == other.Id));
        var near = standings.OrderBy(other => Math.Abs(other.Elo - elo) - (other.Id > 0 ? Reach : 0)).Take(Nearest).ToArray();
        server.Random.Shuffle(near);
        // Whom he has just fought he meets again when others have had their turn.
        var met = journal.Battles.Take(Rest).Select(battle => battle.OtherPlayerInfo!.PlayerId).ToList();
        return near.OrderBy(other => met.Contains(other.Id)).ThenByDescending(other => other.Id > 0).Take(number).Select(CardOf).ToList();
    }

    /// <summary>The made-up players, the weakest first. Other boards know them too.</summary>
    internal IReadOnlyList<ArenaOpponentInfo> People => _rivals.People;

    /// <summary>The heroes of a made-up player.</summary>
    /// <param name="skill">From 0 to 1.</param>
    internal List<PlayerHero> TeamAt(double skill) => _rivals.TeamAt(skill);

    internal ArenaOpponentInfo CardOf(Account account)
    {
        var (info, arena) = (account.Info, account.Get<PlayerArena>());
        return new ArenaOpponentInfo
        {
            PlayerId = account.Id, Server = info.Server, PlayerName = info.Name, PlayerAvatar = info.Avatar, PlayerLevel = info.Level, Elo = arena.Elo,
            VipIapLevel = info.VipLevel, IsShowVipIap = info.IsShowVip, VipIaaLevel = info.VipIaaLevel, IsShowVipIaa = info.IsShowVipIaa,
            Heroes = account.Heroes.GetOwnFormation(TypeMode.PVPMode),
        };
    }

    private static string BoardOf(int season) => $"arena {season}";

    private ArenaOpponentInfo CardOf(Standing standing) => standing.Rival ?? CardOf(server.Accounts.Open(standing.Id)!);

    private IEnumerable<ArenaOpponentInfo> Rivals() =>
        _rivals.At(Season.Season, Math.Clamp((server.Now - Season.StartTime) / (double)(Season.EndTime - Season.StartTime), 0, 1), server.Now);

    private List<Standing> Between(int from, int to)
    {
        var all = server.Accounts.Store.Ranked(BoardOf(Season.Season), from, to, MostPlayers).ConvertAll(row => new Standing(row.Account, (int)row.Score));
        all.AddRange(Rivals().Where(rival => rival.Elo >= from && rival.Elo <= to).Select(rival => new Standing(rival.PlayerId, rival.Elo, rival)));
        all.Sort((one, other) => other.Elo.CompareTo(one.Elo));
        return all;
    }

    /// <summary>The account among others. Who hasn't fought yet in this season sees where he would stand; nobody else does.</summary>
    private (List<Standing> All, int Own) Around(Account account, int from, int to)
    {
        var all = Between(from, to);
        if (all.FindIndex(standing => standing.Id == account.Id) is >= 0 and var place) return (all, place);
        var elo = account.Get<PlayerArena>().Elo;
        var own = all.Count(standing => standing.Elo > elo);
        all.Insert(own, new Standing(account.Id, elo));
        return (all, own);
    }

    private (List<RankingRow> Rows, int Place, int Percent) Show(List<Standing> all, int from, int number, int own) =>
        ([.. all.Skip(from).Take(number).Select(RowOf)], own - from + 1, (own + 1) * 100 / all.Count);

    private ArenaRankingInBound RowOf(Standing standing)
    {
        if (_rows.TryGetValue(standing.Id, out var known) && known.Row.Elo == standing.Elo && server.Now < known.Until) return known.Row;
        if (_rows.Count > MostRows) _rows.Clear();
        var row = RowOf(CardOf(standing));
        _rows[standing.Id] = (row, server.Now + SecondsOfRow);
        return row;
    }

    private static ArenaRankingInBound RowOf(ArenaOpponentInfo card) => new()
    {
        PlayerId = card.PlayerId, Server = card.Server, PlayerName = card.PlayerName, PlayerAvatar = card.PlayerAvatar, PlayerLevel = card.PlayerLevel,
        Elo = card.Elo, HeroList = card.Heroes,
    };

    /// <summary>Fifty players with all that they wear may not fit into one answer: what a piece is and its main stat, but not its bonuses and runes.</summary>
    internal static List<PlayerHero> AsShown(List<PlayerHero> heroes) => heroes.ConvertAll(hero => new PlayerHero(hero.HeroId)
    {
        Skin = hero.Skin, Level = hero.Level, Skills = hero.Skills, StatsUpgrade = hero.StatsUpgrade,
        Equipment = hero.Equipment.ToDictionary(worn => worn.Key, worn => new PlayerEquipment
        {
            Id = worn.Value.Id, Level = worn.Value.Level, AwakenStar = worn.Value.AwakenStar, MainValue = MathF.Round(worn.Value.MainValue, 3),
        }),
    });

    /// <param name="Rival">Null for an account.</param>
    private sealed record Standing(long Id, int Elo, ArenaOpponentInfo? Rival = null);
}
