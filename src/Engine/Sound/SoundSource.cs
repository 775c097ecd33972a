namespace Eightfold.Engine;

/// <summary>A voice of a scene object; silent when the object is switched off.</summary>
public sealed class SoundSource : SceneComponent
{
    /// <summary>What <see cref="Play"/> plays.</summary>
    public SoundClip? Clip { get; set; }

    public SoundGroup Group { get; set; }

    public float Volume { get; set; } = 1;

    /// <summary>2 is an octave higher and twice as fast.</summary>
    public float Pitch { get; set; } = 1;

    public bool Loop { get; set; }

    /// <summary>Heard from where the object is, instead of everywhere alike.</summary>
    public bool InWorld { get; set; }

    public bool PlayWhenActivated { get; set; }

    /// <summary>Its clip or a one-shot of it is heard; not while paused.</summary>
    public bool IsPlaying => World.Sound.IsHeard(this);

    /// <summary>Plays the clip from the start, in place of what it played before.</summary>
    public void Play()
    {
        World.Sound.ForEach(this, static voice =>
        {
            if (!voice.IsOneShot) voice.End();
        });
        if (Clip is not null && IsActive) World.Sound.Start(Clip, this, Group, isOneShot: false, 1, 1, Loop);
    }

    /// <summary>Plays a sound once, over what this source plays already; the same one at most once a frame.</summary>
    public void PlayOnce(SoundClip? clip, float volume = 1)
    {
        if (IsActive) World.Sound.PlayOnce(clip, this, volume);
    }

    public void Pause() => World.Sound.ForEach(this, static voice => voice.IsPaused = true);

    public void Resume() => World.Sound.ForEach(this, static voice => voice.IsPaused = false);

    /// <summary>Ends its clip and its one-shots.</summary>
    public void Stop() => World.Sound.ForEach(this, static voice => voice.End());

    protected internal override void OnActivated()
    {
        if (PlayWhenActivated) Play();
    }

    protected internal override void OnDeactivated() => Stop();
}
