namespace Eightfold.Engine.Tests;

/// <summary>Sound output that only takes samples when the test calls <see cref="Listen"/>.</summary>
internal sealed class TestSpeaker : ISpeaker
{
    private readonly float[] _heard = new float[Mixer.SampleRate / 60 * 2];
    private FillSamples _fill = _ => { };

    public bool Start(FillSamples fill)
    {
        _fill = fill;
        return true;
    }

    public void Stop() => _fill = _ => { };

    /// <summary>Runs some frames and returns the peak amplitude.</summary>
    public float Listen(int frames = 1)
    {
        var loudest = 0f;
        for (var i = 0; i < frames; i++)
        {
            World.Frame();
            _fill(_heard);
            foreach (var sample in _heard) loudest = Math.Max(loudest, Math.Abs(sample));
        }
        return loudest;
    }
}
