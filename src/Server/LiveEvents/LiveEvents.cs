using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>The events that run, and how players stand in them: with each run everybody begins anew.</summary>
public sealed class LiveEvents(GameServer server)
{
    /// <summary>Null while it is closed.</summary>
    public EventTime? RunOf(GameEventType type) =>
        EventCalendar.Of(server).GetEventTime(type) is { } run && server.Now < run.EndTime ? run : null;

    /// <summary>Which day of its latest run it is, from 0 on: that may have ended while a request was answered.</summary>
    public int DayOf(GameEventType type) => (int)((server.Now - EventCalendar.Of(server).GetEventTime(type)!.StartTime) / TimeHelper.SecondsInDay);

    /// <summary>Null while it is closed.</summary>
    public T? StandingOf<T>(Account account, GameEventType type) where T : class, new()
    {
        if (RunOf(type) is not { } run) return null;
        var seasons = account.Get<EventsJoined>().Seasons;
        if (seasons.GetValueOrDefault(type) == run.Season) return account.Get<T>();
        seasons[type] = run.Season;
        return account.Renew<T>();
    }

    private sealed class EventsJoined
    {
        /// <summary>The run that each record is of.</summary>
        [JsonProperty("0")]
        public Dictionary<GameEventType, int> Seasons { get; set; } = [];
    }
}
