using Newtonsoft.Json;

namespace Eightfold.Engine.Synthesis;

/// <summary>Acoustics of the room around the instruments: reverb and echo.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Error)]
internal sealed class Room
{
    /// <summary>Reverb time in seconds.</summary>
    [JsonProperty("length")]
    public float ReverbSeconds { get; init; } = 1.2f;

    /// <summary>Damping of high frequencies, from 0 (tiles) to 1 (curtains).</summary>
    public float Damping { get; init; } = 0.5f;

    /// <summary>Delay before the first reflection, in seconds.</summary>
    [JsonProperty("distance")]
    public float PreDelaySeconds { get; init; } = 0.01f;

    /// <summary>Interval between the repeats of the echo, in seconds.</summary>
    [JsonProperty("echo")]
    public float EchoSeconds { get; init; } = 0.3f;

    /// <summary>Fraction of the volume that remains after each repeat.</summary>
    [JsonProperty("echoLeft")]
    public float EchoFeedback { get; init; } = 0.35f;
}
