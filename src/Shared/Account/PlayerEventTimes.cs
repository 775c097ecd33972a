using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The server's calendar of live events.</summary>
public sealed class PlayerEventTimes
{
    [JsonProperty("0")]
    public Dictionary<GameEventType, EventTime> EventTimes { get; set; } = [];

    /// <summary>Null if the event isn't in the calendar.</summary>
    public EventTime? GetEventTime(GameEventType type) => EventTimes.GetValueOrDefault(type);

    /// <summary>The run that is active at a time; null if there is none. Client and server each use their own clock.</summary>
    public EventTime? GetActiveRun(GameEventType type, long now) => GetEventTime(type) is { } run && run.StartTime <= now && now < run.EndTime ? run : null;
}

/// <summary>One run of an event.</summary>
public sealed class EventTime
{
    [JsonProperty("0")]
    public GameEventType EventType { get; set; }

    /// <summary>First second of the run, in server time.</summary>
    [JsonProperty("1")]
    public long StartTime { get; set; }

    /// <summary>First second after the run, in server time.</summary>
    [JsonProperty("2")]
    public long EndTime { get; set; }

    /// <summary>Id of the event's configuration.</summary>
    [JsonProperty("3")]
    public int DataId { get; set; }

    [JsonProperty("4")]
    public int Season { get; set; }
}
