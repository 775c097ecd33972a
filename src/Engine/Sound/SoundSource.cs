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
    public bool IsPlaying => false;

    /// <summary>Plays the clip from the start.</summary>
    public void Play() { }

    /// <summary>Plays a sound once, over what this source plays already.</summary>
    public void PlayOnce(SoundClip? clip, float volume = 1) { }

    public void Pause() { }

    public void Resume() { }

    /// <summary>Ends its clip and its one-shots.</summary>
    public void Stop() { }
}
