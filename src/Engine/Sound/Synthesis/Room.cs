using Newtonsoft.Json;

namespace Eightfold.Engine.Synthesis;

/// <summary>Acoustics of the room around the instruments: reverb and echo.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Error)]
internal sealed class Room
{
    /// <summary>Reverb time in seconds.</summary>
    public float Length { get; init; } = 1.2f;

    /// <summary>Damping of high frequencies, from 0 (tiles) to 1 (curtains).</summary>
    public float Damping { get; init; } = 0.5f;

    /// <summary>Delay before the first reflection, in seconds.</summary>
    public float Distance { get; init; } = 0.01f;

    /// <summary>Interval between the repeats of the echo, in seconds.</summary>
    public float Echo { get; init; } = 0.3f;

    public float EchoLeft { get; init; } = 0.35f;
}
