namespace Eightfold.Engine;

/// <summary>Audio output device. It requests samples on its own thread.</summary>
public interface ISpeaker
{
    /// <summary>Starts the device, which then calls <paramref name="fill"/> for samples. Returns false if there is no device.</summary>
    bool Start(FillSamples fill);

    /// <summary>Stops the device. After this returns, no more samples are requested.</summary>
    void Stop();
}

/// <summary>Writes the next samples at <see cref="Mixer.SampleRate"/>, left and right interleaved.</summary>
public delegate void FillSamples(Span<float> stereo);
