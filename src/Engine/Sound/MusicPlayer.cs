namespace Eightfold.Engine;

/// <summary>The music: one piece at a time, round and round, faded in real time.</summary>
public sealed class MusicPlayer
{
    private readonly Mixer _mixer;
    private readonly Fader _volume = new(1);
    private (Voice? Voice, Fader Fade) _now = (null, new Fader(0));
    private (Voice? Voice, Fader Fade) _before = (null, new Fader(0));

    internal MusicPlayer(Mixer mixer) => _mixer = mixer;

    /// <summary>What plays, or null.</summary>
    public SoundClip? Clip { get; private set; }

    /// <summary>0 to 1, moved by <see cref="Fade"/>.</summary>
    public float Volume { get => _volume.Value; set => _volume.To(value, 0); }

    /// <summary>0 in peace, 1 when all is at stake: parts of the piece join in or fall silent by it.</summary>
    public float Excitement { get; set; } = 1;

    /// <summary>Changes over to another piece; the one that plays already goes on. Null is silence.</summary>
    public void Play(SoundClip? clip, float fade = 1)
    {
        if (clip == Clip) return;
        Clip = clip;
        _before.Voice?.End();
        (_now, _before) = (_before, _now);
        _before.Fade.To(0, fade);
        _now.Voice = clip is null ? null : _mixer.Start(clip, null, SoundGroup.Music, isOneShot: false, 0, 1, loop: true);
        _now.Fade.To(0, 0);
        _now.Fade.To(1, fade);
        Advance();
    }

    public void Play(string clip, float fade = 1) => Play(World.Assets.Get<SoundClip>(clip), fade);

    public void Stop(float fade = 1) => Play((SoundClip?)null, fade);

    /// <summary>A new fade replaces the running one, whose <paramref name="done"/> is then never called.</summary>
    public void Fade(float volume, float seconds, Action? done = null) => _volume.To(volume, seconds, done);

    internal void Advance()
    {
        _volume.Advance();
        Advance(_now);
        Advance(_before);
        if (_before is not { Voice: { } old, Fade.Value: 0 }) return;
        old.End();
        _before.Voice = null;
    }

    private void Advance((Voice? Voice, Fader Fade) playing)
    {
        playing.Fade.Advance();
        if (playing.Voice is { } voice) (voice.Volume, voice.Excitement) = (_volume.Value * playing.Fade.Value, Excitement);
    }
}
