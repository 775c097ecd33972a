using System.Collections.Concurrent;
using System.Globalization;

namespace Eightfold.Server;

/// <summary>
/// When live events run. A row begins on a day and comes again after some, or with each week that is for its programme, or with
/// each account.
/// </summary>
public sealed class EventCalendar : IAsset<EventCalendar>
{
    private static readonly LiveEvent[] OfEachPlayer = [.. LiveEvents.All.Values.Where(live => live.OwnTime is not null)];

    private readonly ILookup<GameEventType, Row> _rows;

    /// <summary>What was asked last: one request looks here dozens of times.</summary>
    private Second _latest = new(-1, []);

    internal EventCalendar(List<SheetRow> rows, List<SheetRow> weeks)
    {
        var programmes = weeks.SelectMany(week => week.String("programmes").Split(' ').Select(programme => (programme, First: First(week))))
            .ToLookup(week => week.programme, week => week.First);
        _rows = rows.ToLookup(row => row.Enum<GameEventType>("event"), row => new Row(
            row.Int("data_id"), row.String("first_day") is var first && first == "Newcomer" ? null
                : char.IsDigit(first[0]) ? [First(row)]
                : [.. programmes[first]],
            Days(row, "after"), Days(row, "days"), Days(row, "every"), Math.Max(0, Days(row, "from_day") - TimeHelper.SecondsInDay)));
    }

    public static EventCalendar? Load(AssetStore assets, string name) =>
        Sheet.Read(assets, name) is { } rows && Sheet.Read(assets, name + "_weeks") is { } weeks ? new EventCalendar(rows, weeks) : null;

    /// <summary>What runs for this player, or for all: newcomers have events of their own.</summary>
    public static PlayerEventTimes Of(GameServer server, Account? account = null)
    {
        var times = server.Calendar.At(server.Now, account?.Info.CreatedTime ?? 0);
        foreach (var live in OfEachPlayer)
            if (account is not null && live.OwnTime!(account, server.Book) is { Start: > 0 } own)
                times.EventTimes[live.Type] = new EventTime { EventType = live.Type, StartTime = own.Start, EndTime = own.End, DataId = 1 };
        foreach (var (type, run) in server.Staged) times.EventTimes[type] = run;
        return times;
    }

    /// <summary>The run of each event that is on, or else its latest one.</summary>
    /// <param name="created">When the account was; it counts from the beginning of that day.</param>
    public PlayerEventTimes At(long now, long created = 0)
    {
        var second = _latest;
        if (second.Time != now) _latest = second = new Second(now, []);
        return new PlayerEventTimes { EventTimes = new(second.Runs.GetOrAdd(created - created % TimeHelper.SecondsInDay, joined => RunsAt(now, joined))) };
    }

    /// <summary>A run before that time; null where there was none of that number.</summary>
    public EventTime? Find(GameEventType type, int season, long before, long created)
    {
        EventTime? run;
        do
        {
            run = At(before - 1, created).GetEventTime(type);
            before = run?.StartTime ?? 0;
        }
        while (run?.Season > season);
        return run?.Season == season ? run : null;
    }

    private Dictionary<GameEventType, EventTime> RunsAt(long now, long joined)
    {
        var latest = new Dictionary<GameEventType, EventTime>();
        foreach (var rows in _rows)
        {
            // Runs of one event can come by turns. Each is a season of its own.
            var runs = rows.Select(row => row.Latest(now, joined)).Where(run => run.Number > 0).ToList();
            if (runs.FindAll(run => now >= joined + run.Row.Since) is not { Count: > 0 } seen) continue;
            var (row, start, _) = seen.MaxBy(run => (run.Start + run.Row.Length > now, run.Start));
            latest[rows.Key] = new EventTime
            {
                EventType = rows.Key, StartTime = start, EndTime = start + row.Length, DataId = row.DataId, Season = runs.Sum(run => run.Number)
            };
        }
        return latest;
    }

    /// <summary>That of an event which hasn't run yet.</summary>
    public int FirstDataId(GameEventType type) => _rows[type].FirstOrDefault()?.DataId ?? 1;

    private static long First(SheetRow row) =>
        DateTimeOffset.Parse(row.String("first_day"), CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal).ToUnixTimeSeconds();

    private static long Days(SheetRow row, string column) => row.Long(column) * TimeHelper.SecondsInDay;

    /// <param name="Runs">By the day on which an account was created.</param>
    private sealed record Second(long Time, ConcurrentDictionary<long, Dictionary<GameEventType, EventTime>> Runs);

    /// <summary>All times are in seconds.</summary>
    /// <param name="Firsts">In their order; null where each account has its own.</param>
    /// <param name="After">How long after these it begins.</param>
    /// <param name="Every">How long after the last of these it comes again; 0 when it doesn't.</param>
    /// <param name="Since">How old an account has to be.</param>
    private sealed record Row(int DataId, long[]? Firsts, long After, long Length, long Every, long Since)
    {
        /// <summary>The latest run that has begun, and the how many-th that is; 0 for none.</summary>
        public (Row Row, long Start, int Number) Latest(long now, long joined)
        {
            var firsts = Firsts ?? [joined];
            var found = Array.BinarySearch(firsts, now - After);
            var begun = found < 0 ? ~found : found + 1;
            if (begun == 0) return default;
            var again = Every > 0 ? (now - After - firsts[^1]) / Every : 0;
            return (this, firsts[begun - 1] + After + again * Every, begun + (int)again);
        }
    }
}
