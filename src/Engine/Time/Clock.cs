namespace Eightfold.Engine;

/// <summary>
/// Game time, real time and frame number. A logic frame always lasts 1/60 s, whatever the display's refresh rate.
/// Physics runs in fixed steps of 1/50 s of game time.
/// </summary>
public sealed class Clock
{
    public const double FrameLength = 1 / 60.0;

    /// <summary>Length of a fixed step in game time, in seconds.</summary>
    public const double StepLength = 0.02;

    /// <summary>Rounding tolerance in seconds. Times with a smaller difference count as equal.</summary>
    public const double RoundingTolerance = 1e-9;

    /// <summary>Tolerance in seconds: a wait ends in the first frame that is this close to its time.</summary>
    internal const double WaitTolerance = 0.001;

    private double _frameNow;
    private float _frameDelta;
    private double _hitchSeconds;

    /// <summary>Game time in seconds since the program started. During a fixed step, it's the time of the step.</summary>
    public double Now => IsInFixedStep ? StepNow : _frameNow;

    /// <summary>Game time in seconds that passes in this frame, or in the current fixed step.</summary>
    public float Delta => IsInFixedStep ? (float)StepLength : _frameDelta;

    /// <summary>
    /// Unscaled time in seconds, which continues at normal speed while the game is paused or in slow motion. Hitches
    /// are excluded: during a hitch, the player sees nothing and no response is processed.
    /// </summary>
    public double UnscaledNow => FrameNumber * FrameLength;

    /// <summary>Wall-clock time in seconds since the program started, including hitches and the time for which the machine was asleep.</summary>
    public double WallNow => UnscaledNow + _hitchSeconds;

    public long FrameNumber { get; private set; }

    public TimeScale Scale { get; } = new();

    public bool IsInFixedStep { get; private set; }

    /// <summary>Progress from the last fixed step (0) to the next (1).</summary>
    public float StepProgress => (float)Math.Clamp((_frameNow - StepNow) / StepLength, 0, 1);

    /// <summary>Number of fixed steps that have begun.</summary>
    internal long StepNumber { get; private set; }

    private double StepNow => StepNumber * StepLength;

    /// <param name="hitchSeconds">Real seconds lost in a hitch before this frame, for which no frames were run.</param>
    internal void BeginFrame(double hitchSeconds)
    {
        FrameNumber++;
        _hitchSeconds += hitchSeconds;
        _frameDelta = (float)(FrameLength * Scale.Value);
        _frameNow += FrameLength * Scale.Value;
    }

    internal bool BeginFixedStep()
    {
        if (Scale.Value <= 0 || StepNow + StepLength > _frameNow + RoundingTolerance) return false;
        StepNumber++;
        IsInFixedStep = true;
        return true;
    }

    internal void EndFixedStep() => IsInFixedStep = false;
}
