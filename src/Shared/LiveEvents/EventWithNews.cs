using Newtonsoft.Json;

namespace Eightfold;

/// <summary>How the player stands in an event whose progress the server counts: it tells when this record has grown old.</summary>
public abstract class EventWithNews
{
    /// <summary>The server told of progress, or of something that can be claimed: the event's screen asks first.</summary>
    [JsonIgnore]
    public bool IsUpdate { get; set; }

    /// <inheritdoc cref="IsUpdate"/>
    [JsonIgnore]
    public bool IsComplete { get; set; }

    /// <summary>One of them.</summary>
    [JsonIgnore]
    public bool HasNews => IsUpdate || IsComplete;
}
