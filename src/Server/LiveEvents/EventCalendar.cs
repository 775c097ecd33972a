using System.Globalization;

namespace Eightfold.Server;

/// <summary>When live events run: each comes again after its days.</summary>
public sealed class EventCalendar : SheetAsset<EventCalendar>
{
    private readonly List<EventRun> _runs = [];

    public static PlayerEventTimes Of(GameServer server)
    {
        var times = server.Rules<EventCalendar>("conf/event/event_times").At(server.Now);
        foreach (var (type, run) in server.Staged) times.EventTimes[type] = run;
        return times;
    }

    /// <summary>The run of each event that is on, or else its latest one.</summary>
    public PlayerEventTimes At(long now)
    {
        var times = new PlayerEventTimes();
        foreach (var run in _runs)
        {
            if (now < run.First) continue;
            var season = (now - run.First) / run.Every;
            var start = run.First + season * run.Every;
            // Runs of one event can come by turns.
            if (times.GetEventTime(run.Event) is { } other && (other.EndTime > now || other.StartTime > start)) continue;
            times.EventTimes[run.Event] = new EventTime
            {
                EventType = run.Event, StartTime = start, EndTime = start + run.Length, DataId = run.DataId, Season = (int)season + 1,
            };
        }
        return times;
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
        {
            var first = DateTimeOffset.Parse(row.String("first_day"), CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal);
            _runs.Add(new EventRun(
                row.Enum<GameEventType>("event"), row.Int("data_id"), first.ToUnixTimeSeconds(),
                row.Int("days") * TimeHelper.SecondsInDay, row.Int("every") * TimeHelper.SecondsInDay));
        }
    }

    /// <param name="First">In seconds, like the length and the time from one start to the next.</param>
    private sealed record EventRun(GameEventType Event, int DataId, long First, int Length, int Every);
}
