namespace Eightfold.Engine.Synthesis;

/// <summary>Ring buffer of past samples.</summary>
internal readonly struct DelayLine(int minFrames)
{
    private readonly float[] _samples = new float[(int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)minFrames + 1)];

    /// <param name="frame">Sample counter; may overflow.</param>
    public void Write(int frame, float sample) => _samples[frame & (_samples.Length - 1)] = sample;

    public float Read(int frame, int delayFrames) => _samples[(frame - delayFrames) & (_samples.Length - 1)];
}
