namespace Eightfold.Engine;

/// <summary>The sound card: asks for samples on a thread of its own.</summary>
public interface ISpeaker
{
    /// <summary>Begins to call <paramref name="fill"/>; answers false where there is no sound.</summary>
    bool Start(FillSamples fill);

    /// <summary>When it returns, nothing is asked for any more.</summary>
    void Stop();
}

/// <summary>Writes the next samples, left and right in turn, at <see cref="Mixer.Rate"/>.</summary>
public delegate void FillSamples(Span<float> stereo);
