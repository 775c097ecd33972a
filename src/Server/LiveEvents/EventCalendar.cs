using System.Collections.Concurrent;
using System.Globalization;

namespace Eightfold.Server;

/// <summary>
/// Schedule of the live events. Each row of the table defines when an event runs: from a date and then at an interval,
/// in the weeks of a programme, which a second table lists, or from the creation of each account.
/// </summary>
public sealed class EventCalendar : IAsset<EventCalendar>
{
    private static readonly LiveEvent[] PersonalEvents = [.. LiveEvents.All.Values.Where(liveEvent => liveEvent.PersonalPeriod is not null)];

    private readonly ILookup<GameEventType, Row> _rows;

    /// <summary>Cache for the current second, since one request reads the calendar dozens of times.</summary>
    private CachedSecond _cache = new(-1, []);

    internal EventCalendar(List<SheetRow> rows, List<SheetRow> weeks)
    {
        var programmes = weeks.SelectMany(week => week.String("programmes").Split(' ').Select(programme => (programme, First: GetFirstDay(week))))
            .ToLookup(week => week.programme, week => week.First);
        // The column "first_day" contains a date, the name of a programme, or "Newcomer" for the day on which the account was created.
        _rows = rows.ToLookup(row => row.Enum<GameEventType>("event"), row => new Row(
            row.Int("data_id"), row.String("first_day") is var first && first == "Newcomer" ? null
                : char.IsDigit(first[0]) ? [GetFirstDay(row)]
                : [.. programmes[first]],
            ReadDaysAsSeconds(row, "after"), ReadDaysAsSeconds(row, "days"), ReadDaysAsSeconds(row, "every"),
                Math.Max(0, ReadDaysAsSeconds(row, "from_day") - TimeHelper.SecondsInDay)));
    }

    public static EventCalendar? Load(AssetStore assets, string name) =>
        Sheet.Read(assets, name) is { } rows && Sheet.Read(assets, name + "_weeks") is { } weeks ? new EventCalendar(rows, weeks) : null;

    /// <summary>
    /// Returns the event times for an account, including the events that start individually for each player. Without an
    /// account, returns those that are the same for all.
    /// </summary>
    public static PlayerEventTimes Of(GameServer server, Account? account = null)
    {
        var times = server.Calendar.GetEventTimes(server.Now, account?.Info.CreatedTime ?? 0);
        foreach (var liveEvent in PersonalEvents)
            if (account is not null && liveEvent.PersonalPeriod!(account, server.RuleBook) is { Start: > 0 } personalTime)
                times.Runs[liveEvent.Type] = new EventRun { EventType = liveEvent.Type, StartTime = personalTime.Start, EndTime = personalTime.End,
                    DataId = 1 };
        foreach (var (type, run) in server.DeveloperEvents) times.Runs[type] = run;
        return times;
    }

    /// <summary>Returns the current run of each event or, if there is none, the latest one.</summary>
    /// <param name="accountCreated">Creation time of the account. Only the day counts: events for new players begin with it.</param>
    public PlayerEventTimes GetEventTimes(long now, long accountCreated = 0)
    {
        var cached = _cache;
        if (cached.Time != now) _cache = cached = new CachedSecond(now, []);
        return new PlayerEventTimes { Runs = new(cached.Runs.GetOrAdd(accountCreated - accountCreated % TimeHelper.SecondsInDay,
            accountCreated => GetRuns(now, accountCreated))) };
    }

    /// <summary>Finds the run of an event by its season number, searching backwards from a given time; null if there is none.</summary>
    public EventRun? Find(GameEventType type, int season, long before, long accountCreated)
    {
        EventRun? run;
        do
        {
            run = GetEventTimes(before - 1, accountCreated).GetRun(type);
            before = run?.StartTime ?? 0;
        }
        while (run?.Season > season);
        return run?.Season == season ? run : null;
    }

    private Dictionary<GameEventType, EventRun> GetRuns(long now, long accountCreated)
    {
        var latest = new Dictionary<GameEventType, EventRun>();
        foreach (var rows in _rows)
        {
            // Several rows of the same event can alternate. Each run counts as a season.
            var runs = rows.Select(row => row.FindLatestRun(now, accountCreated)).Where(run => run.Number > 0).ToList();
            if (runs.FindAll(run => now >= accountCreated + run.Row.MinAccountAge) is not { Count: > 0 } visibleRuns) continue;
            var (row, start, _) = visibleRuns.MaxBy(run => (run.Start + run.Row.Length > now, run.Start));
            latest[rows.Key] = new EventRun
            {
                EventType = rows.Key, StartTime = start, EndTime = start + row.Length, DataId = row.DataId, Season = runs.Sum(run => run.Number)
            };
        }
        return latest;
    }

    /// <summary>Returns the data id of an event that hasn't run yet.</summary>
    public int GetFirstDataId(GameEventType type) => _rows[type].FirstOrDefault()?.DataId ?? 1;

    private static long GetFirstDay(SheetRow row) =>
        DateTimeOffset.Parse(row.String("first_day"), CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal).ToUnixTimeSeconds();

    private static long ReadDaysAsSeconds(SheetRow row, string column) => row.Long(column) * TimeHelper.SecondsInDay;

    /// <param name="Runs">Event times by the creation day of the account.</param>
    private sealed record CachedSecond(long Time, ConcurrentDictionary<long, Dictionary<GameEventType, EventRun>> Runs);

    /// <summary>All times are in seconds.</summary>
    /// <param name="StartDates">Start dates in ascending order; null if the event begins with each account.</param>
    /// <param name="Delay">Delay between a start date and the run.</param>
    /// <param name="Interval">Interval at which the run repeats after the last start date; 0 if it doesn't.</param>
    /// <param name="MinAccountAge">Minimum age of the account.</param>
    private sealed record Row(int DataId, long[]? StartDates, long Delay, long Length, long Interval, long MinAccountAge)
    {
        /// <summary>Returns the latest run that has begun, and its number, starting at 1. The number is 0 if no run has begun.</summary>
        public (Row Row, long Start, int Number) FindLatestRun(long now, long accountCreated)
        {
            var startDates = StartDates ?? [accountCreated];
            var found = Array.BinarySearch(startDates, now - Delay);
            var startedCount = found < 0 ? ~found : found + 1;
            if (startedCount == 0) return default;
            var repeats = Interval > 0 && startedCount == startDates.Length ? (now - Delay - startDates[^1]) / Interval : 0;
            return (this, startDates[startedCount - 1] + Delay + repeats * Interval, startedCount + (int)repeats);
        }
    }
}
