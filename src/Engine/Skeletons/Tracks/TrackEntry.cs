namespace Eightfold.Engine;

/// <summary>
/// An animation that is playing or queued on a track. After it has left the track, the instance may be reused when the
/// same animation plays there again.
/// </summary>
public sealed class TrackEntry
{
    /// <summary>Null if the unit has no such animation. The entry then ends immediately, so that callers don't wait for its end forever.</summary>
    internal SkeletonClip? Clip { get; init; }

    /// <summary>Played frames, over all passes of a loop.</summary>
    internal double Frame;

    /// <summary>Frame up to which the animation's events have been raised.</summary>
    internal double LastRaisedFrame = -1;

    /// <summary>Frame at which the next queued entry is due, without its delay.</summary>
    internal double EndFrame;

    /// <summary>Delay after the end of the previous entry, in frames.</summary>
    internal double DelayFrames;

    public string Name { get; internal init; } = "";

    public int TrackIndex { get; internal init; }

    public bool Loops { get; set; }

    /// <summary>Length in seconds, at normal speed.</summary>
    public float LengthSeconds => LengthFrames / 60;

    /// <summary>Played seconds, over all passes of a loop. Setting the time skips the events in between.</summary>
    public float Time
    {
        get => (float)(Frame / 60);
        set
        {
            Frame = value * 60.0;
            LastRaisedFrame = Frame == 0 ? -1 : Frame;
        }
    }

    public float TimeScale { get; set; } = 1;

    /// <summary>Next entry in the queue.</summary>
    public TrackEntry? Next { get; internal set; }

    internal float LengthFrames => Clip?.LengthFrames ?? 0;

    /// <summary>Resets the entry, so that it can be reused.</summary>
    internal void Reset(bool loop)
    {
        (Loops, TimeScale, Next) = (loop, 1, null);
        (Frame, LastRaisedFrame, EndFrame, DelayFrames) = (0, -1, 0, 0);
    }

    /// <summary>Returns the playback position within the animation, as it was some frames ago.</summary>
    internal float FrameAt(float framesBack)
    {
        var frame = Math.Max(0, Frame - framesBack);
        return (float)(Loops && LengthFrames > 0 ? frame % LengthFrames : Math.Min(frame, LengthFrames));
    }

    public override string ToString() => $"{Name} on {TrackIndex}";
}
