namespace Eightfold.Engine;

/// <summary>
/// Game time, real time and frame number. Logic runs at 60 frames a second, whatever the display does.
/// </summary>
public sealed class Clock
{
    public const double FrameLength = 1 / 60.0;

    /// <summary>Two times closer than this are one.</summary>
    internal const double Grain = 1e-9;

    private double _frameNow;
    private double _stepNow;
    private float _frameDelta;

    /// <summary>Scaled seconds since the program started; inside a fixed step, the step's own.</summary>
    public double Now => InFixedStep ? _stepNow : _frameNow;

    /// <summary>Scaled length of this frame, or of the fixed step that runs.</summary>
    public float Delta => InFixedStep ? StepLength : _frameDelta;

    /// <summary>Seconds that don't stop when the game pauses.</summary>
    public double RealNow { get; private set; }

    public long FrameNumber { get; private set; }

    /// <summary>Scaled seconds of one fixed step.</summary>
    public float StepLength { get; set; } = 0.02f;

    public TimeScale Scale { get; } = new();

    public bool InFixedStep { get; private set; }

    /// <summary>How far this frame lies between the last fixed step (0) and the next (1).</summary>
    public float StepProgress => (float)Math.Clamp((_frameNow - _stepNow) / StepLength, 0, 1);

    /// <param name="dropped">Real seconds that passed without a frame of their own.</param>
    internal void BeginFrame(double dropped)
    {
        FrameNumber++;
        RealNow += FrameLength + dropped;
        _frameDelta = (float)(FrameLength * Scale.Value);
        _frameNow += FrameLength * Scale.Value;
    }

    internal bool BeginFixedStep()
    {
        if (Scale.Value <= 0 || _stepNow + StepLength > _frameNow + Grain) return false;
        _stepNow += StepLength;
        InFixedStep = true;
        return true;
    }

    internal void EndFixedStep() => InFixedStep = false;
}
