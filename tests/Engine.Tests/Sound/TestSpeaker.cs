namespace Eightfold.Engine.Tests;

/// <summary>A sound card that listens when the test says so.</summary>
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

    /// <summary>Lets frames pass and answers the loudest sample.</summary>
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
