using Newtonsoft.Json;

namespace Eightfold;

/// <summary>The server's calendar of live events.</summary>
public sealed class PlayerEventTimes
{
    [JsonProperty("0")]
    public Dictionary<GameEventType, EventRun> Runs { get; set; } = [];

    /// <summary>The current run of an event, otherwise the latest one. Null if the event hasn't run yet.</summary>
    public EventRun? GetRun(GameEventType type) => Runs.GetValueOrDefault(type);

    /// <summary>The run that is active at a time; null if there is none. Client and server each use their own clock.</summary>
    public EventRun? GetActiveRun(GameEventType type, long now) => GetRun(type) is { } run && run.StartTime <= now && now < run.EndTime ? run : null;
}

/// <summary>One run of an event.</summary>
public sealed class EventRun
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
