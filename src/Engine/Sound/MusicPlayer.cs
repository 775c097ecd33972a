namespace Eightfold.Engine;

/// <summary>The music: one piece at a time, round and round, faded in real time.</summary>
public sealed class MusicPlayer
{
    /// <summary>What plays, or null.</summary>
    public SoundClip? Clip { get; private set; }

    /// <summary>0 to 1, moved by fades.</summary>
    public float Volume { get; set; } = 1;

    /// <summary>Changes over to another piece; the one that plays already goes on.</summary>
    public void Play(SoundClip? clip, float fade = 1) { }

    public void Play(string clip, float fade = 1) { }

    public void Stop(float fade = 1) { }

    /// <summary>A new fade replaces the running one, whose <paramref name="done"/> is then never called.</summary>
    public void Fade(float volume, float seconds, Action? done = null) { }
}
