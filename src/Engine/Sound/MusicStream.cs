using Eightfold.Engine.Synthesis;

namespace Eightfold.Engine;

/// <summary>Renders music on a background thread into a ring buffer, slightly ahead of playback.</summary>
internal sealed class MusicStream
{
    private const int BufferFrames = 1 << 15;
    private const int BlockFrames = 2048;

    private readonly Performer _performer;
    private readonly float[] _samples = new float[BufferFrames * 2];
    private long _written, _read;
    private volatile bool _isOver;

    public MusicStream(SoundClip clip)
    {
        _performer = clip.Perform();
        new Thread(Run) { IsBackground = true, Name = clip.Name }.Start();
    }

    /// <inheritdoc cref="Performer.Intensity"/>
    public float Intensity { set => _performer.Intensity = value; }

    /// <summary>Stops the thread. Samples that are already rendered can still be read.</summary>
    public void Stop() => _isOver = true;

    /// <summary>Reads the next samples. Returns false without reading if not enough are ready.</summary>
    public bool Read(Span<float> stereo)
    {
        var frames = stereo.Length / 2;
        if (Volatile.Read(ref _written) - _read < frames) return false;
        for (var i = 0; i < frames; i++)
        {
            var index = (int)((_read + i) % BufferFrames) * 2;
            stereo[i * 2] = _samples[index];
            stereo[i * 2 + 1] = _samples[index + 1];
        }
        Volatile.Write(ref _read, _read + frames);
        return true;
    }

    private void Run()
    {
        while (!_isOver)
        {
            if (_written + BlockFrames - Volatile.Read(ref _read) > BufferFrames)
            {
                Thread.Sleep(20);
                continue;
            }
            _performer.Render(_samples.AsSpan((int)(_written % BufferFrames) * 2, BlockFrames * 2));
            Volatile.Write(ref _written, _written + BlockFrames);
        }
    }
}
