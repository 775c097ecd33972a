namespace Eightfold.Engine;

/// <summary>One playing of an animation.</summary>
public sealed class TrackEntry
{
    public string Name { get; internal init; } = "";

    public int Track { get; internal init; }

    public bool Loop { get; set; }

    /// <summary>Seconds played so far, over all rounds of a loop. Setting it tells no events in between.</summary>
    public float Time { get; set; }

    /// <summary>Seconds that one playing takes at normal speed.</summary>
    public float End { get; internal init; }

    public float TimeScale { get; set; } = 1;

    /// <summary>What is queued behind it.</summary>
    public TrackEntry? Next { get; internal set; }
}
