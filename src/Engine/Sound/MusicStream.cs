using Eightfold.Engine.Synthesis;

namespace Eightfold.Engine;

/// <summary>Music that is played on a thread of its own, a moment ahead of the listener.</summary>
internal sealed class MusicStream
{
    private const int Ahead = 1 << 15;
    private const int Piece = 2048;

    private readonly Performer _performer;
    private readonly float[] _samples = new float[Ahead * 2];
    private long _written, _read;
    private volatile bool _isOver;

    public MusicStream(SoundClip clip)
    {
        _performer = clip.Perform();
        new Thread(Run) { IsBackground = true, Name = clip.Name }.Start();
    }

    /// <inheritdoc cref="Performer.Excitement"/>
    public float Excitement { set => _performer.Excitement = value; }

    /// <summary>Ends the thread; what is read afterwards is what was ready.</summary>
    public void Stop() => _isOver = true;

    /// <summary>Answers false while it isn't far enough ahead.</summary>
    public bool Read(Span<float> stereo)
    {
        var frames = stereo.Length / 2;
        if (Volatile.Read(ref _written) - _read < frames) return false;
        for (var i = 0; i < frames; i++)
        {
            var place = (int)((_read + i) % Ahead) * 2;
            stereo[i * 2] = _samples[place];
            stereo[i * 2 + 1] = _samples[place + 1];
        }
        Volatile.Write(ref _read, _read + frames);
        return true;
    }

    private void Run()
    {
        while (!_isOver)
        {
            if (_written + Piece - Volatile.Read(ref _read) > Ahead)
            {
                Thread.Sleep(20);
                continue;
            }
            _performer.Render(_samples.AsSpan((int)(_written % Ahead) * 2, Piece * 2));
            Volatile.Write(ref _written, _written + Piece);
        }
    }
}
