namespace Eightfold.Engine.Synthesis;

/// <summary>Ring buffer of past samples.</summary>
internal readonly struct DelayLine(int atLeast)
{
    private readonly float[] _samples = new float[(int)System.Numerics.BitOperations.RoundUpToPowerOf2((uint)atLeast + 1)];

    /// <param name="now">Sample counter; may overflow.</param>
    public void Write(int now, float sample) => _samples[now & (_samples.Length - 1)] = sample;

    public float Read(int now, int back) => _samples[(now - back) & (_samples.Length - 1)];
}
