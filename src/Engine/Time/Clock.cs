namespace Eightfold.Engine;

/// <summary>Game time, real time and frame number. Logic runs at a fixed 60 frames per second, whatever the display's refresh rate.</summary>
public sealed class Clock
{
    public const double FrameLength = 1 / 60.0;

    /// <summary>Scaled seconds of one fixed step.</summary>
    public const double StepLength = 0.02;

    /// <summary>A wait ends in the first frame that comes this close to its time.</summary>
    internal const double WaitTolerance = 0.001;

    /// <summary>Rounding tolerance in seconds: times that are closer count as equal.</summary>
    internal const double RoundingTolerance = 1e-9;

    private double _frameNow;
    private float _frameDelta;
    private double _hitchSeconds;

    /// <summary>Scaled seconds since the program started; inside a fixed step, the step's own.</summary>
    public double Now => InFixedStep ? StepNow : _frameNow;

    /// <summary>Scaled length of this frame, or of the fixed step that runs.</summary>
    public float Delta => InFixedStep ? (float)StepLength : _frameDelta;

    /// <summary>
    /// Real time in seconds, which continues while the game is paused. Hitches are left out: the player saw nothing
    /// then, and no response arrived.
    /// </summary>
    public double RealNow => FrameNumber * FrameLength;

    /// <summary>
    /// Wall-clock time in seconds since the program started, including hitches and the machine's sleep: for everything
    /// that depends on the actual time.
    /// </summary>
    public double WallNow => RealNow + _hitchSeconds;

    public long FrameNumber { get; private set; }

    public TimeScale Scale { get; } = new();

    public bool InFixedStep { get; private set; }

    /// <summary>Progress from the last fixed step (0) to the next (1).</summary>
    public float StepProgress => (float)Math.Clamp((_frameNow - StepNow) / StepLength, 0, 1);

    /// <summary>How many fixed steps have begun.</summary>
    internal long StepNumber { get; private set; }

    private double StepNow => StepNumber * StepLength;

    /// <param name="hitchSeconds">Real seconds that passed without a frame of their own.</param>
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
        InFixedStep = true;
        return true;
    }

    internal void EndFixedStep() => InFixedStep = false;
}
