using System.Numerics;

namespace Eightfold.Engine;

/// <summary>All that is heard: one-shots, the <see cref="SoundSource"/>s of the scene and the music.</summary>
public sealed class Mixer(ISpeaker? speaker)
{
    /// <summary>Samples a second.</summary>
    public const int Rate = 48000;

    private readonly ISpeaker? _speaker = speaker;

    public MusicPlayer Music { get; } = new();

    /// <summary>Sounds dull and slow, as game time does at the end of a battle.</summary>
    public bool SlowMotion { get; set; }

    /// <summary>Where the listener stands: sounds of the world come from left or right of it and fade with distance.</summary>
    public Vector2 Listener { get; set; }

    /// <summary>In decibels: 0 is full, −100 is silence.</summary>
    public float Volume(SoundGroup group) => 0;

    public void SetVolume(SoundGroup group, float decibels) { }

    /// <summary>Plays a sound once, over whatever plays; the same one at most once a frame. Null is silence.</summary>
    public void Play(SoundClip? clip, float volume = 1) { }

    /// <summary>By name: "ui/click".</summary>
    public void Play(string clip, float volume = 1) { }

    /// <summary>Halts all that plays in a group; what starts later is heard.</summary>
    public void Pause(SoundGroup group) { }

    /// <summary>Lets go on what <see cref="Pause"/> halted.</summary>
    public void Resume(SoundGroup group) { }

    public void Stop(SoundGroup group) { }

    internal void Advance() { }

    internal void End() { }
}
