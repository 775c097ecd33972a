namespace Eightfold.Engine;

/// <summary>Plays music: one looping piece at a time, with crossfades in real time, independent of the game's speed.</summary>
public sealed class MusicPlayer
{
    private readonly Mixer _mixer;
    private readonly Fader _volume = new(1);
    private (Voice? Voice, Fader Fade) _current = (null, new Fader(0));
    private (Voice? Voice, Fader Fade) _previous = (null, new Fader(0));

    internal MusicPlayer(Mixer mixer) => _mixer = mixer;

    /// <summary>The current piece; null for none.</summary>
    public SoundClip? Clip { get; private set; }

    /// <summary>Volume of all music, 0 to 1. Changed gradually by <see cref="FadeVolume"/>.</summary>
    public float Volume { get => _volume.Value; set => _volume.FadeTo(value, 0); }

    /// <summary>Intensity of adaptive music, from 0 (calm) to 1 (decisive fight). Instruments of the piece fade in or out accordingly.</summary>
    public float Intensity { get; set; } = 1;

    /// <summary>
    /// Crossfades to another piece. A piece that is already playing continues, also if it has begun to fade out. Null
    /// fades to silence.
    /// </summary>
    public void Play(SoundClip? clip, float fadeSeconds = 1)
    {
        if (clip == Clip) return;
        Clip = clip;
        var continues = clip is not null && _previous.Voice?.Clip == clip;
        if (!continues) _previous.Voice?.End();
        (_current, _previous) = (_previous, _current);
        _previous.Fade.FadeTo(0, fadeSeconds);
        if (!continues)
        {
            _current.Voice = clip is null ? null : _mixer.StartVoice(clip, null, SoundGroup.Music, isOneShot: false, 0, 1, loop: true);
            _current.Fade.FadeTo(0, 0);
        }
        _current.Fade.FadeTo(1, fadeSeconds);
        Advance();
    }

    public void Play(string clip, float fadeSeconds = 1) => Play(World.Assets.Get<SoundClip>(clip), fadeSeconds);

    public void Stop(float fadeSeconds = 1) => Play((SoundClip?)null, fadeSeconds);

    /// <summary>Fades the volume. If this replaces an unfinished fade, that fade's <paramref name="onFinished"/> is never called.</summary>
    public void FadeVolume(float volume, float seconds, Action? onFinished = null) => _volume.FadeTo(volume, seconds, onFinished);

    internal void Advance()
    {
        _volume.Advance();
        Advance(_current);
        Advance(_previous);
        if (_previous is not { Voice: { } old, Fade.Value: 0 }) return;
        old.End();
        _previous.Voice = null;
    }

    private void Advance((Voice? Voice, Fader Fade) playing)
    {
        playing.Fade.Advance();
        if (playing.Voice is { } voice) (voice.Volume, voice.Intensity) = (_volume.Value * playing.Fade.Value, Intensity);
    }
}
