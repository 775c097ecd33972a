using System.Numerics;

namespace Eightfold.Engine;

/// <summary>A voice of the mixer: plays one sound, and is then reused for another one.</summary>
internal sealed class Voice
{
    /// <summary>Smoothing of gain changes: fraction of the remaining change per sample. Fast for the ear, but slow enough to avoid clicks.</summary>
    public const float GainSmoothing = 1 / 400f;

    /// <summary>
    /// Seconds that a one-shot waits for its samples to be rendered. After that it would be out of sync, so it's dropped. A
    /// sound of more than a second waits as much longer, because it also takes longer to render.
    /// </summary>
    private const float MaxWaitSeconds = 0.15f;

    private const float SilenceThreshold = 0.0005f;

    /// <summary>Radius around the listener in which sounds have full volume, in world units.</summary>
    private const float FullVolumeRadius = 8;

    private static int _startCount;

    private MusicStream? _stream;

    /// <summary>Playback position in sample frames.</summary>
    private double _position;

    private float _leftGain, _rightGain, _targetLeftGain, _targetRightGain;
    private float _pitch, _speed;
    private bool _loop;
    private int _waitedFrames;

    public SoundClip? Clip { get; private set; }

    public bool IsFree => Clip is null;

    /// <summary>Source that plays the sound; null for none.</summary>
    public SoundSource? Owner { get; private set; }

    public SoundGroup Group { get; private set; }

    public bool IsOneShot { get; private set; }

    /// <summary>Sequence number of the start; the oldest voice has the lowest.</summary>
    public int StartNumber { get; private set; }

    /// <summary>Volume of the sound, which is multiplied by that of the source.</summary>
    public float Volume { get; set; }

    /// <summary>Intensity of adaptive music: see <see cref="MusicPlayer.Intensity"/>.</summary>
    public float Intensity { set => _stream?.Intensity = value; }

    public bool IsPaused { get; set; }

    /// <summary>Whether the sound is paused together with its group.</summary>
    public bool IsGroupPaused { get; set; }

    /// <summary>Whether the sound is fading out, to avoid a click at the end.</summary>
    public bool IsEnding { get; private set; }

    public void Start(
        SoundClip clip, MusicStream? stream, SoundSource? owner, SoundGroup group, bool isOneShot, float volume, float pitch, bool loop)
    {
        (Clip, _stream, Owner, Group, IsOneShot, Volume, _pitch, _loop) = (clip, stream, owner, group, isOneShot, volume, pitch, loop);
        (IsPaused, IsGroupPaused, IsEnding) = (false, false, false);
        (_position, _waitedFrames, StartNumber) = (0, 0, ++_startCount);
        // The first gain applies immediately: fading in would soften short attacks.
        _leftGain = _rightGain = float.NaN;
    }

    public void End() => IsEnding = true;

    /// <summary>Frees the voice at once, without fading out.</summary>
    public void Free()
    {
        _stream?.Stop();
        (_stream, Clip, Owner) = (null, null, null);
    }

    /// <summary>Updates speed, volume and panning from the source and its position relative to the listener.</summary>
    public void UpdateFromSource(Vector2 listenerPosition)
    {
        _speed = _pitch;
        _targetLeftGain = _targetRightGain = Volume;
        if (Owner == null) return;
        _speed *= Owner.Pitch;
        var gain = Volume * Owner.Volume;
        var pan = 0f;
        if (Owner.IsPositional)
        {
            var offset = Owner.Transform.Position.AsVector2() - listenerPosition;
            var distance = Math.Max(0, offset.Length() - FullVolumeRadius) / FullVolumeRadius;
            gain /= 1 + distance * distance;
            pan = Math.Clamp(offset.X / (FullVolumeRadius * 2), -0.7f, 0.7f);
        }
        _targetLeftGain = gain * Math.Min(1, 1 - pan);
        _targetRightGain = gain * Math.Min(1, 1 + pan);
    }

    /// <summary>Advances the playback position without an audio device.</summary>
    public void Advance(int frames)
    {
        if (IsEnding) Free();
        if (IsFree || IsPaused || IsGroupPaused) return;
        _position += frames * _speed;
        if (!_loop && !Clip!.IsMusic && _position >= (double)Clip.Length * Mixer.SampleRate) Free();
    }

    /// <summary>Adds the next samples to the mix.</summary>
    /// <param name="groupSpeed">Playback speed of the group.</param>
    public void Mix(Span<float> stereo, float groupSpeed)
    {
        if (float.IsNaN(_leftGain)) (_leftGain, _rightGain) = (_targetLeftGain, _targetRightGain);
        var isSilent = IsPaused || IsGroupPaused || IsEnding;
        if (isSilent && _leftGain < SilenceThreshold && _rightGain < SilenceThreshold)
        {
            if (IsEnding) Free();
            return;
        }
        var (leftGain, rightGain) = isSilent ? (0, 0) : (_targetLeftGain, _targetRightGain);
        if (_stream is not null) MixStream(stereo, leftGain, rightGain);
        else if (Clip!.Samples is { } samples) MixSamples(samples, stereo, leftGain, rightGain, _speed * groupSpeed);
        else if (IsEnding || IsOneShot && (_waitedFrames += stereo.Length / 2) > MaxWaitSeconds * Math.Max(1, Clip.Length) * Mixer.SampleRate) Free();
    }

    private void MixStream(Span<float> stereo, float leftGain, float rightGain)
    {
        Span<float> streamed = stackalloc float[stereo.Length];
        if (!_stream!.Read(streamed)) return;
        for (var i = 0; i < streamed.Length; i += 2)
        {
            _leftGain += (leftGain - _leftGain) * GainSmoothing;
            _rightGain += (rightGain - _rightGain) * GainSmoothing;
            stereo[i] += streamed[i] * _leftGain;
            stereo[i + 1] += streamed[i + 1] * _rightGain;
        }
    }

    private void MixSamples(short[] samples, Span<float> stereo, float leftGain, float rightGain, float speed)
    {
        const float sampleScale = 1f / short.MaxValue;
        var frames = samples.Length / 2;
        for (var i = 0; i < stereo.Length; i += 2)
        {
            if (_position >= frames)
            {
                if (!_loop)
                {
                    Free();
                    return;
                }
                _position %= frames;
            }
            var index = (int)_position * 2;
            var next = index + 2 < samples.Length ? index + 2 : _loop ? 0 : index;
            var fraction = (float)(_position - Math.Floor(_position));
            _leftGain += (leftGain - _leftGain) * GainSmoothing;
            _rightGain += (rightGain - _rightGain) * GainSmoothing;
            stereo[i] += (samples[index] + (samples[next] - samples[index]) * fraction) * _leftGain * sampleScale;
            stereo[i + 1] += (samples[index + 1] + (samples[next + 1] - samples[index + 1]) * fraction) * _rightGain * sampleScale;
            _position += speed;
        }
    }
}
