using System.Numerics;

namespace Eightfold.Engine;

/// <summary>One sound that plays. The mixer hands it out again when it is over.</summary>
internal sealed class Voice
{
    /// <summary>The way of a gain to its target in one sample: fast for the ear, slow enough not to click.</summary>
    public const float Glide = 1 / 400f;

    /// <summary>Seconds that a one-shot waits for its samples before it would be too late.</summary>
    private const float Patience = 0.15f;

    private const float Unheard = 0.0005f;

    /// <summary>Units of the world around the listener in which all is heard in full.</summary>
    private const float Near = 8;

    private static int _count;

    private MusicStream? _stream;
    private double _place;
    private float _left, _right, _targetLeft, _targetRight;
    private float _pitch, _speed;
    private bool _loop;
    private int _waited;

    public SoundClip? Clip { get; private set; }

    public bool IsFree => Clip is null;

    /// <summary>The source it belongs to, if any.</summary>
    public SoundSource? Owner { get; private set; }

    public SoundGroup Group { get; private set; }

    public bool IsOneShot { get; private set; }

    /// <summary>Grows with each start.</summary>
    public int Number { get; private set; }

    /// <summary>Of this sound alone, beside that of its source.</summary>
    public float Volume { get; set; }

    /// <summary>Of music: see <see cref="MusicPlayer.Excitement"/>.</summary>
    public float Excitement { set => _stream?.Excitement = value; }

    public bool IsPaused { get; set; }

    /// <summary>Halted with its whole group.</summary>
    public bool IsHalted { get; set; }

    /// <summary>On its short way to silence.</summary>
    public bool IsEnding { get; private set; }

    public void Start(
        SoundClip clip, MusicStream? stream, SoundSource? owner, SoundGroup group, bool isOneShot, float volume, float pitch, bool loop)
    {
        (Clip, _stream, Owner, Group, IsOneShot, Volume, _pitch, _loop) = (clip, stream, owner, group, isOneShot, volume, pitch, loop);
        (IsPaused, IsHalted, IsEnding) = (false, false, false);
        (_place, _waited, Number) = (0, 0, ++_count);
        // It begins at its volume: gliding there would blunt every click.
        _left = _right = float.NaN;
    }

    public void End() => IsEnding = true;

    /// <summary>Gives it back at once.</summary>
    public void Free()
    {
        _stream?.Stop();
        (_stream, Clip, Owner) = (null, null, null);
    }

    /// <summary>Takes over what its source says, and where it is heard from.</summary>
    public void Place(Vector2 listener)
    {
        _speed = _pitch;
        _targetLeft = _targetRight = Volume;
        if (Owner == null) return;
        _speed *= Owner.Pitch;
        var gain = Volume * Owner.Volume;
        var pan = 0f;
        if (Owner.InWorld)
        {
            var way = Owner.Transform.Position.AsVector2() - listener;
            var far = Math.Max(0, way.Length() - Near) / Near;
            gain /= 1 + far * far;
            pan = Math.Clamp(way.X / (Near * 2), -0.7f, 0.7f);
        }
        _targetLeft = gain * Math.Min(1, 1 - pan);
        _targetRight = gain * Math.Min(1, 1 + pan);
    }

    /// <summary>Lets time pass where nobody listens.</summary>
    public void Skip(int frames)
    {
        if (IsEnding) Free();
        if (IsFree || IsPaused || IsHalted) return;
        _place += frames * _speed;
        if (!_loop && !Clip!.IsMusic && _place >= (double)Clip.Length * Mixer.Rate) Free();
    }

    /// <summary>Adds what comes next.</summary>
    /// <param name="groupSpeed">That of its group.</param>
    public void Mix(Span<float> stereo, float groupSpeed)
    {
        if (float.IsNaN(_left)) (_left, _right) = (_targetLeft, _targetRight);
        var isSilent = IsPaused || IsHalted || IsEnding;
        if (isSilent && _left < Unheard && _right < Unheard)
        {
            if (IsEnding) Free();
            return;
        }
        var (left, right) = isSilent ? (0, 0) : (_targetLeft, _targetRight);
        if (_stream is not null) MixStream(stereo, left, right);
        else if (Clip!.Samples is { } samples) MixSamples(samples, stereo, left, right, _speed * groupSpeed);
        else if (IsEnding || IsOneShot && (_waited += stereo.Length / 2) > Patience * Mixer.Rate) Free();
    }

    private void MixStream(Span<float> stereo, float left, float right)
    {
        Span<float> piece = stackalloc float[stereo.Length];
        if (!_stream!.Read(piece)) return;
        for (var i = 0; i < piece.Length; i += 2)
        {
            _left += (left - _left) * Glide;
            _right += (right - _right) * Glide;
            stereo[i] += piece[i] * _left;
            stereo[i + 1] += piece[i + 1] * _right;
        }
    }

    private void MixSamples(short[] samples, Span<float> stereo, float left, float right, float speed)
    {
        const float full = 1f / short.MaxValue;
        var frames = samples.Length / 2;
        for (var i = 0; i < stereo.Length; i += 2)
        {
            if (_place >= frames)
            {
                if (!_loop)
                {
                    Free();
                    return;
                }
                _place %= frames;
            }
            var index = (int)_place * 2;
            var next = index + 2 < samples.Length ? index + 2 : _loop ? 0 : index;
            var between = (float)(_place - Math.Floor(_place));
            _left += (left - _left) * Glide;
            _right += (right - _right) * Glide;
            stereo[i] += (samples[index] + (samples[next] - samples[index]) * between) * _left * full;
            stereo[i + 1] += (samples[index + 1] + (samples[next + 1] - samples[index + 1]) * between) * _right * full;
            _place += speed;
        }
    }
}
