using Eightfold.Engine.Synthesis;

namespace Eightfold.Engine;

/// <summary>Renders music on a background thread into a ring buffer, slightly ahead of playback.</summary>
internal sealed class MusicStream
{
    /// <summary>Size of the ring buffer, in sample frames. A sample frame is one left and one right sample.</summary>
    private const int BufferFrames = 1 << 15;

    private const int BlockFrames = 2048;

    private readonly Synthesizer _synthesizer;
    private readonly float[] _samples = new float[BufferFrames * 2];
    private long _writtenFrames, _readFrames;
    private volatile bool _isStopped;

    public MusicStream(SoundClip clip)
    {
        _synthesizer = clip.CreateSynthesizer();
        new Thread(Run) { IsBackground = true, Name = clip.Name }.Start();
    }

    /// <inheritdoc cref="Synthesizer.Intensity"/>
    public float Intensity { set => _synthesizer.Intensity = value; }

    /// <summary>Stops the thread. Samples that are already rendered can still be read.</summary>
    public void Stop() => _isStopped = true;

    /// <summary>Reads the next samples. Returns false without reading if not enough are ready.</summary>
    public bool Read(Span<float> stereo)
    {
        var frames = stereo.Length / 2;
        if (Volatile.Read(ref _writtenFrames) - _readFrames < frames) return false;
        for (var i = 0; i < frames; i++)
        {
            var index = (int)((_readFrames + i) % BufferFrames) * 2;
            stereo[i * 2] = _samples[index];
            stereo[i * 2 + 1] = _samples[index + 1];
        }
        Volatile.Write(ref _readFrames, _readFrames + frames);
        return true;
    }

    private void Run()
    {
        while (!_isStopped)
        {
            if (_writtenFrames + BlockFrames - Volatile.Read(ref _readFrames) > BufferFrames)
            {
                Thread.Sleep(20);
                continue;
            }
            _synthesizer.Render(_samples.AsSpan((int)(_writtenFrames % BufferFrames) * 2, BlockFrames * 2));
            Volatile.Write(ref _writtenFrames, _writtenFrames + BlockFrames);
        }
    }
}
