namespace Eightfold.Engine;

/// <summary>Condition that a routine or a delayed call waits for: <c>yield return Wait.Seconds(0.5f);</c></summary>
public readonly struct Wait
{
    internal enum WaitKind : byte { Frames, EndOfFrame, FixedStep, Drawn, Seconds, RealSeconds, Condition, Routine }

    internal WaitKind Kind { get; private init; }

    /// <summary>Number of frames or seconds.</summary>
    internal float Amount { get; private init; }

    /// <summary>The condition or routine that is waited for.</summary>
    internal object? Subject { get; private init; }

    /// <summary>Continues in the next frame, after the timers.</summary>
    public static readonly Wait NextFrame = Frames(1);

    /// <summary>Continues in this frame, after the layout.</summary>
    public static readonly Wait EndOfFrame = new() { Kind = WaitKind.EndOfFrame };

    /// <summary>Continues after the collision callbacks of the next fixed step.</summary>
    public static readonly Wait FixedStep = new() { Kind = WaitKind.FixedStep };

    /// <summary>Continues after the next frame is drawn.</summary>
    public static readonly Wait Drawn = new() { Kind = WaitKind.Drawn };

    /// <summary>Waits for a number of frames; 0 still waits for the next one.</summary>
    public static Wait Frames(int frames) => new() { Kind = WaitKind.Frames, Amount = frames };

    /// <summary>Waits for seconds of game time; 0 waits for the next frame.</summary>
    public static Wait Seconds(float seconds) => new() { Kind = WaitKind.Seconds, Amount = seconds };

    /// <summary>Waits for seconds of real time, which continues while the game is paused.</summary>
    public static Wait RealSeconds(float seconds) => new() { Kind = WaitKind.RealSeconds, Amount = seconds };

    /// <summary>Waits until a condition is true. It's evaluated once per frame.</summary>
    public static Wait For(Func<bool> condition) => new() { Kind = WaitKind.Condition, Subject = condition };

    /// <summary>Waits until another routine has ended, for whatever reason.</summary>
    public static Wait For(Routine routine) => new() { Kind = WaitKind.Routine, Subject = routine };
}
