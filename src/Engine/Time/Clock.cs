namespace Eightfold.Engine;

/// <summary>
/// Game time, real time and frame number. Logic runs at 60 frames a second, whatever the display does.
/// </summary>
public sealed class Clock
{
    public const double FrameLength = 1 / 60.0;

    /// <summary>Scaled seconds of one fixed step.</summary>
    public const double StepLength = 0.02;

    /// <summary>A wait ends in the first frame that comes this close to its time.</summary>
    internal const double Tolerance = 0.001;

    /// <summary>Two times closer than this are one.</summary>
    internal const double Grain = 1e-9;

    private double _frameNow;
    private float _frameDelta;
    private double _dropped;

    /// <summary>Scaled seconds since the program started; inside a fixed step, the step's own.</summary>
    public double Now => InFixedStep ? StepNow : _frameNow;

    /// <summary>Scaled length of this frame, or of the fixed step that runs.</summary>
    public float Delta => InFixedStep ? (float)StepLength : _frameDelta;

    /// <summary>
    /// Seconds that don't stop when the game pauses. What a hitch took isn't among them: nobody could see anything then, and no answer came in.
    /// </summary>
    public double RealNow => FrameNumber * FrameLength;

    /// <summary>All seconds since the program started, also those that the machine slept: for what goes by a clock on the wall.</summary>
    public double WallNow => RealNow + _dropped;

    public long FrameNumber { get; private set; }

    public TimeScale Scale { get; } = new();

    public bool InFixedStep { get; private set; }

    /// <summary>How far this frame lies between the last fixed step (0) and the next (1).</summary>
    public float StepProgress => (float)Math.Clamp((_frameNow - StepNow) / StepLength, 0, 1);

    /// <summary>How many fixed steps have begun.</summary>
    internal long StepNumber { get; private set; }

    private double StepNow => StepNumber * StepLength;

    /// <param name="dropped">Real seconds that passed without a frame of their own.</param>
    internal void BeginFrame(double dropped)
    {
        FrameNumber++;
        _dropped += dropped;
        _frameDelta = (float)(FrameLength * Scale.Value);
        _frameNow += FrameLength * Scale.Value;
    }

    internal bool BeginFixedStep()
    {
        if (Scale.Value <= 0 || StepNow + StepLength > _frameNow + Grain) return false;
        StepNumber++;
        InFixedStep = true;
        return true;
    }

    internal void EndFixedStep() => InFixedStep = false;
}
