namespace Eightfold.Engine;

/// <summary>
/// One playing of an animation. Once it has left its track, the next playing of the same animation there may have it.
/// </summary>
public sealed class TrackEntry
{
    /// <summary>Null when the unit has no such animation: it is then over at once, so that nobody waits for its end.</summary>
    internal Clip? Clip { get; init; }

    /// <summary>In frames, over all rounds.</summary>
    internal double Frame;

    /// <summary>Up to where its events have been told.</summary>
    internal double Told = -1;

    /// <summary>The frame at which what is queued behind it is due, its delay left out.</summary>
    internal double Until;

    /// <summary>Frames to wait after the end of the one before.</summary>
    internal double Delay;

    public string Name { get; internal init; } = "";

    public int Track { get; internal init; }

    public bool Loop { get; set; }

    /// <summary>Seconds that one playing takes at normal speed.</summary>
    public float End => Length / 60;

    /// <summary>Seconds played so far, over all rounds of a loop. Setting it skips the events on the way.</summary>
    public float Time
    {
        get => (float)(Frame / 60);
        set
        {
            Frame = value * 60.0;
            Told = Frame == 0 ? -1 : Frame;
        }
    }

    public float TimeScale { get; set; } = 1;

    /// <summary>What is queued behind it.</summary>
    public TrackEntry? Next { get; internal set; }

    internal float Length => Clip?.Length ?? 0;

    /// <summary>Makes it a playing of its own, whatever it was before.</summary>
    internal void Renew(bool loop)
    {
        (Loop, TimeScale, Next) = (loop, 1, null);
        (Frame, Told, Until, Delay) = (0, -1, 0, 0);
    }

    /// <summary>Where in the animation it is now.</summary>
    internal float At(float framesBack)
    {
        var frame = Math.Max(0, Frame - framesBack);
        return (float)(Loop && Length > 0 ? frame % Length : Math.Min(frame, Length));
    }

    public override string ToString() => $"{Name} on {Track}";
}
