using Newtonsoft.Json;

namespace Eightfold.Engine.Synthesis;

/// <summary>The room in which instruments stand.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Error)]
internal sealed class Room
{
    /// <summary>Seconds until a sound has died away.</summary>
    public float Length { get; init; } = 1.2f;

    /// <summary>0 to 1, from tiles to curtains.</summary>
    public float Damping { get; init; } = 0.5f;

    /// <summary>Seconds until the first wall answers.</summary>
    public float Distance { get; init; } = 0.01f;

    /// <summary>Seconds between the repeats of the echo, and how much of each is left in the next.</summary>
    public float Echo { get; init; } = 0.3f;

    public float EchoLeft { get; init; } = 0.35f;
}
