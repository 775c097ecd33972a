namespace Eightfold.Server;

/// <summary>
/// Who stands where in a season that is about one's best: the accounts that have fought, and the made-up players of the arena
/// among them. These fight now and then, each at his pace; what they have reached stays, but others come past them.
/// </summary>
/// <param name="name">Of the board.</param>
/// <param name="event">Whose seasons it has; null for one that never ends.</param>
/// <param name="own">What an account has reached in a season; 0 for nothing.</param>
/// <param name="worth">What somebody reaches who is as good as that: 0 for the worst, 1 for the best on a usual day.</param>
/// <param name="write">A row of it.</param>
internal sealed class SeasonBoard(
    GameServer server, string name, GameEventType? @event, Func<Account, int, long> own, Func<double, long> worth, Func<SeasonBoard.Standing, RankingRow> write)
{
    private const int Places = 50;

    /// <summary>The laziest begin so many runs in a season, the others up to so many more.</summary>
    private const int Runs = 3, MoreRuns = 18;

    /// <summary>By how much a season can suit somebody more than others.</summary>
    private const double Form = 0.12;

    /// <summary>How old may be what others are told of somebody's heroes.</summary>
    private const int SecondsOfRow = 10;

    private const int MostRows = 1000;

    /// <summary>So often in a season the made-up players are looked at anew.</summary>
    private const int Looks = 1000;

    private (int Season, int Look, List<Standing> Rivals) _last = (-1, 0, []);

    private readonly Dictionary<long, (RankingRow Row, long Score, long Until)> _rows = [];

    /// <summary>The account has fought: others see at once how far it has come.</summary>
    public void Enter(Account account, int season)
    {
        if (@event is null) season = 0;
        if (own(account, season) is > 0 and var score) server.Accounts.Store.Rank(BoardOf(season), account.Id, score);
    }

    /// <summary>The best, and where the account stands among all: from 1 on, 0 for who has nothing to show yet.</summary>
    public (List<RankingRow> Rows, int Place, int Percent) Show(Account account)
    {
        var run = @event is { } type ? EventCalendar.Of(server).GetEventTime(type) : null;
        var season = run?.Season ?? 0;
        var rivals = Rivals(season, run is null ? 1 : Math.Clamp((server.Now - run.StartTime) / (double)(run.EndTime - run.StartTime), 0, 1));
        Enter(account, season);
        var rows = server.Accounts.Store.Ranked(BoardOf(season), 1, long.MaxValue, Places).Select(row => new Standing(row.Account, row.Score)).Concat(rivals)
            .OrderByDescending(standing => standing.Score).Take(Places).Select(RowOf).ToList();
        var (place, percent) = PlaceOf(account, season, rivals);
        return (rows, place, percent);
    }

    /// <summary>The season in which it stood there is over.</summary>
    /// <returns>Its place, as the board has shown it at last, and that as a share of all; 0 for who has never fought.</returns>
    public (int Place, int Percent) Leave(Account account, int season)
    {
        // Others may still come to hear how this one ended, but hardly the one before.
        server.Accounts.Store.ClearBoard(BoardOf(season - 1));
        Enter(account, season);
        return PlaceOf(account, season, Rivals(season, passed: 1));
    }

    private string BoardOf(int season) => $"{name} {season}";

    /// <summary>Of equals, players stand before those who are made up.</summary>
    private (int Place, int Percent) PlaceOf(Account account, int season, List<Standing> rivals)
    {
        if (own(account, season) is not (> 0 and var score)) return default;
        var (before, all) = server.Accounts.Store.Before(BoardOf(season), account.Id, score);
        var place = before + rivals.Count(rival => rival.Score > score) + 1;
        all += rivals.Count;
        // The first of ten thousand belongs to the first percent.
        return (place, (place * 100 + all - 1) / all);
    }

    private List<Standing> Rivals(int season, double passed)
    {
        var look = (int)(passed * Looks);
        if (_last.Season == season && _last.Look == look) return _last.Rivals;
        var (all, people) = (new List<Standing>(), server.Ladder.People);
        for (var i = 0; i < people.Count; i++)
            if ((double)i / (people.Count - 1) is var skill && ReachedBy(i, skill, season, (double)look / Looks) is > 0 and var score)
                all.Add(new Standing(people[i].PlayerId, score, people[i], skill));
        _last = (season, look, all);
        return all;
    }

    /// <summary>His best run so far: with each one more it can only have become better.</summary>
    private long ReachedBy(int person, double skill, int season, double passed)
    {
        var dice = new Random(HashCode(person, season));
        var runs = (int)(passed * (Runs + dice.Next(MoreRuns)) + dice.NextDouble());
        var (form, best) = (1 + Form * (2 * dice.NextDouble() - 1), 0.0);
        for (var run = 0; run < runs; run++) best = Math.Max(best, 0.55 + 0.45 * dice.NextDouble());
        return runs == 0 ? 0 : worth(skill * form * best);
    }

    /// <summary>The same each time the program runs.</summary>
    private static int HashCode(int person, int season) => person * 7919 + season * 104729;

    private RankingRow RowOf(Standing standing)
    {
        if (_rows.TryGetValue(standing.Id, out var known) && known.Score == standing.Score && server.Now < known.Until) return known.Row;
        if (_rows.Count > MostRows) _rows.Clear();
        var row = write(standing);
        if (standing.Rival is { } card)
            (row.PlayerId, row.Server, row.PlayerName, row.PlayerAvatar, row.PlayerLevel) =
                (card.PlayerId, card.Server, card.PlayerName, card.PlayerAvatar, card.PlayerLevel);
        else if (server.Accounts.Open(standing.Id)!.Info is var info)
            (row.PlayerId, row.Server, row.PlayerName, row.PlayerAvatar, row.PlayerLevel) = (standing.Id, info.Server, info.Name, info.Avatar, info.Level);
        _rows[standing.Id] = (row, standing.Score, standing.Rival is null ? server.Now + SecondsOfRow : long.MaxValue);
        return row;
    }

    /// <param name="Rival">Null for an account.</param>
    /// <param name="Skill">Of a rival.</param>
    internal sealed record Standing(long Id, long Score, ArenaOpponentInfo? Rival = null, double Skill = 0);
}
