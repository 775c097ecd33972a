namespace Eightfold.Engine.Tests;

/// <summary>Sound output that only takes samples when the test calls <see cref="MeasurePeak"/>.</summary>
internal sealed class TestSpeaker : ISpeaker
{
    private readonly float[] _samples = new float[Mixer.SampleRate / 60 * 2];
    private FillSamples _fill = _ => { };

    public bool Start(FillSamples fill)
    {
        _fill = fill;
        return true;
    }

    public void Stop() => _fill = _ => { };

    /// <summary>Runs some frames and returns the peak amplitude.</summary>
    public float MeasurePeak(int frames = 1)
    {
        var peak = 0f;
        for (var i = 0; i < frames; i++)
        {
            World.RunFrame();
            _fill(_samples);
            foreach (var sample in _samples) peak = Math.Max(peak, Math.Abs(sample));
        }
        return peak;
    }
}
