namespace Eightfold.Engine;

/// <summary>Plays sounds for a scene object. They end when the object is deactivated.</summary>
public sealed class SoundSource : SceneComponent
{
    /// <summary>Clip for <see cref="Play"/>.</summary>
    public SoundClip? Clip { get; set; }

    public SoundGroup Group { get; set; }

    public float Volume { get; set; } = 1;

    /// <summary>Playback speed, which also changes the pitch: 2 is twice as fast and an octave higher.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loops { get; set; }

    /// <summary>Whether the sound is panned and attenuated by its position. Otherwise it's equally loud everywhere.</summary>
    public bool IsPositional { get; set; }

    public bool PlaysOnActivation { get; set; }

    /// <summary>Whether the source is playing its clip or a one-shot and isn't paused.</summary>
    public bool IsPlaying => World.Sound.IsPlaying(this);

    /// <summary>Plays the clip from the start. This ends the clip's previous playback, but not the one-shots.</summary>
    public void Play()
    {
        World.Sound.ForEach(this, static voice =>
        {
            if (!voice.IsOneShot) voice.End();
        });
        if (Clip is not null && IsActive) World.Sound.StartVoice(Clip, this, Group, isOneShot: false, 1, 1, Loops);
    }

    /// <summary>Plays a one-shot, in addition to everything that this source plays. The same clip starts at most once per frame.</summary>
    public void PlayOnce(SoundClip? clip, float volume = 1)
    {
        if (IsActive) World.Sound.PlayOnce(clip, this, volume);
    }

    public void Pause() => World.Sound.ForEach(this, static voice => voice.IsPaused = true);

    public void Resume() => World.Sound.ForEach(this, static voice => voice.IsPaused = false);

    /// <summary>Ends the clip and all one-shots of this source.</summary>
    public void Stop() => World.Sound.ForEach(this, static voice => voice.End());

    protected internal override void OnActivated()
    {
        if (PlaysOnActivation) Play();
    }

    protected internal override void OnDeactivated() => Stop();
}
