using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The server's calendar of live events.</summary>
public sealed class PlayerEventTimes
{
    [JsonProperty("0")]
    public Dictionary<GameEventType, EventTime> EventTimes { get; set; } = [];

    /// <summary>Null when it isn't in the calendar.</summary>
    public EventTime? GetEventTime(GameEventType type) => EventTimes.GetValueOrDefault(type);

    /// <summary>The run that is on at that time, or null: client and server each ask by their clock.</summary>
    public EventTime? Running(GameEventType type, long now) => GetEventTime(type) is { } run && run.StartTime <= now && now < run.EndTime ? run : null;
}

/// <summary>One run of an event.</summary>
public sealed class EventTime
{
    [JsonProperty("0")]
    public GameEventType EventType { get; set; }

    /// <summary>The first second, by the server's clock.</summary>
    [JsonProperty("1")]
    public long StartTime { get; set; }

    /// <summary>The first second after it.</summary>
    [JsonProperty("2")]
    public long EndTime { get; set; }

    /// <summary>Which of its configurations.</summary>
    [JsonProperty("3")]
    public int DataId { get; set; }

    [JsonProperty("4")]
    public int Season { get; set; }
}
