namespace Eightfold.Server;

/// <summary>
/// Who stands where in a season that is about one's best: the accounts that have fought, and the made-up players of the arena
/// among them. These fight now and then, each at his pace; what they have reached stays, but others come past them.
/// </summary>
/// <param name="name">Of the board.</param>
/// <param name="event">Whose seasons it has; null for one that never ends.</param>
/// <param name="worth">What somebody reaches who is as good as that: 0 for the worst, 1 for the best on a usual day.</param>
internal sealed class SeasonBoard(GameServer server, string name, GameEventType? @event, Func<double, long> worth)
{
    private const int Places = 50;

    /// <summary>The laziest begin so many runs in a season, the others up to so many more.</summary>
    private const int Runs = 3, MoreRuns = 18;

    /// <summary>By how much a season can suit somebody more than others.</summary>
    private const double Form = 0.12;

    private EventTime? Season => @event is { } type ? EventCalendar.Of(server).GetEventTime(type) : null;

    /// <summary>The best, and where the account stands among all.</summary>
    /// <param name="own">0 for who has nothing to show yet.</param>
    public (List<Standing> Best, int Place, int Percent) Show(Account account, long own)
    {
        var season = Season;
        if (own > 0) server.Accounts.Store.Rank(BoardOf(season?.Season ?? 0), account.Id, own);
        var all = At(season?.Season ?? 0, season is null ? 1 : Math.Clamp((server.Now - season.StartTime) / (double)(season.EndTime - season.StartTime), 0, 1));
        var place = all.FindIndex(standing => standing.Id == account.Id) + 1;
        return ([.. all.Take(Places)], place, place * 100 / Math.Max(1, all.Count));
    }

    /// <summary>The season in which it stood there is over.</summary>
    /// <returns>Its place, from 1 on, and that as a share of all.</returns>
    public (int Place, int Percent) Leave(long own, int season)
    {
        // Others may still come to hear how this one ended, but hardly the one before.
        server.Accounts.Store.ClearBoard(BoardOf(season - 1));
        var all = At(season, passed: 1);
        var place = all.Count(standing => standing.Score > own) + 1;
        return (place, place * 100 / (all.Count + 1));
    }

    private string BoardOf(int season) => $"{name} {season}";

    private List<Standing> At(int season, double passed)
    {
        var all = server.Accounts.Store.Ranked(BoardOf(season), 1, long.MaxValue, Places).ConvertAll(row => new Standing(row.Account, row.Score));
        var people = server.Ladder.People;
        for (var i = 0; i < people.Count; i++)
            if (ReachedBy(i, (double)i / (people.Count - 1), season, passed) is > 0 and var score)
                all.Add(new Standing(people[i].PlayerId, score, people[i], (double)i / (people.Count - 1)));
        all.Sort((one, other) => other.Score.CompareTo(one.Score));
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

    /// <param name="Rival">Null for an account.</param>
    /// <param name="Skill">Of a rival.</param>
    internal sealed record Standing(long Id, long Score, ArenaOpponentInfo? Rival = null, double Skill = 0);
}
