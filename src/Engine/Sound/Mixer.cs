using System.Numerics;
using Eightfold.Engine.Synthesis;

namespace Eightfold.Engine;

/// <summary>All that is heard: one-shots, the <see cref="SoundSource"/>s of the scene and the music.</summary>
public sealed class Mixer
{
    /// <summary>Samples a second.</summary>
    public const int Rate = 48000;

    private const int MostVoices = 64;
    private const int Piece = 256;

    private readonly Lock _lock = new();
    private readonly Voice[] _voices = [.. Enumerable.Range(0, MostVoices).Select(_ => new Voice())];
    private readonly GroupMix[] _groups = [new(slowCutoff: 900, slowSpeed: 0.6f), new(slowCutoff: 500, slowSpeed: 1)];
    private readonly ISpeaker? _speaker;
    private Noise _chance = new(8);

    public Mixer(ISpeaker? speaker)
    {
        Music = new MusicPlayer(this);
        if (speaker is not null && speaker.Start(Fill)) _speaker = speaker;
    }

    public MusicPlayer Music { get; }

    internal bool HasSpeaker => _speaker is not null;

    /// <summary>Sounds dull and slow, as game time does at the end of a battle.</summary>
    public bool SlowMotion { get; set; }

    /// <summary>Where the listener stands: sounds of the world come from left or right of it and fade with distance.</summary>
    public Vector2 Listener { get; set; }

    /// <summary>In decibels: 0 is full, −100 is silence.</summary>
    public float Volume(SoundGroup group) => _groups[(int)group].Volume;

    public void SetVolume(SoundGroup group, float decibels) => _groups[(int)group].Volume = float.IsNaN(decibels) ? 0 : Math.Min(decibels, 6);

    /// <summary>Plays a sound once, over whatever plays; the same one at most once a frame. Null is silence.</summary>
    public void Play(SoundClip? clip, float volume = 1) => PlayOnce(clip, null, volume);

    /// <summary>By name: "ui/click".</summary>
    public void Play(string clip, float volume = 1) => Play(World.Assets.Get<SoundClip>(clip), volume);

    /// <summary>Halts all that plays in a group; what starts later is heard.</summary>
    public void Pause(SoundGroup group) => ForEach(group, voice => voice.IsHalted = true);

    /// <summary>Lets go on what <see cref="Pause"/> halted.</summary>
    public void Resume(SoundGroup group) => ForEach(group, voice => voice.IsHalted = false);

    internal void PlayOnce(SoundClip? clip, SoundSource? owner, float volume)
    {
        if (clip is null || clip.PlayedInFrame == World.Time.FrameNumber) return;
        clip.PlayedInFrame = World.Time.FrameNumber;
        var pitch = MathF.Pow(2, clip.Variation * _chance.Next() / 12);
        Start(clip, owner, owner == null ? SoundGroup.Effects : owner.Group, isOneShot: true, volume, pitch);
    }

    internal Voice Start(SoundClip clip, SoundSource? owner, SoundGroup group, bool isOneShot, float volume, float pitch, bool loop = false)
    {
        var stream = clip.IsMusic && _speaker is not null ? new MusicStream(clip) : null;
        lock (_lock)
        {
            var voice = FindFree();
            voice.Start(clip, stream, owner, group, isOneShot, volume, pitch, loop);
            voice.Place(Listener);
            return voice;
        }
    }

    /// <summary>Calls this for all voices of a source.</summary>
    internal void ForEach(SoundSource owner, Action<Voice> act)
    {
        lock (_lock)
            foreach (var voice in _voices)
                if (ReferenceEquals(voice.Owner, owner)) act(voice);
    }

    internal bool IsHeard(SoundSource owner)
    {
        lock (_lock)
            foreach (var voice in _voices)
                if (ReferenceEquals(voice.Owner, owner) && voice is { IsFree: false, IsPaused: false, IsHalted: false, IsEnding: false })
                    return true;
        return false;
    }

    internal void Advance()
    {
        Music.Advance();
        lock (_lock)
            foreach (var voice in _voices)
            {
                if (voice.IsFree) continue;
                voice.Place(Listener);
                if (_speaker is null) voice.Skip((int)(Rate * Clock.FrameLength));
            }
    }

    internal void End()
    {
        _speaker?.Stop();
        foreach (var voice in _voices) voice.Free();
    }

    /// <summary>Called by the speaker, on its own thread.</summary>
    private void Fill(Span<float> stereo)
    {
        stereo.Clear();
        Span<float> group = stackalloc float[Piece * 2];
        lock (_lock)
            for (; !stereo.IsEmpty; stereo = stereo[group.Length..])
            {
                if (stereo.Length < group.Length) group = group[..stereo.Length];
                for (var i = 0; i < _groups.Length; i++)
                {
                    group.Clear();
                    foreach (var voice in _voices)
                        if (!voice.IsFree && (int)voice.Group == i) voice.Mix(group, _groups[i].Speed);
                    _groups[i].Pass(group, stereo, SlowMotion);
                }
                for (var i = 0; i < group.Length; i++) stereo[i] = Soften(stereo[i]);
            }
    }

    /// <summary>Lets many loud sounds at once press against the limit, not break through it.</summary>
    private static float Soften(float sample)
    {
        const float free = 0.7f;
        var over = MathF.Abs(sample) - free;
        if (over <= 0) return sample;
        return MathF.CopySign(free + (1 - free) * over / (over + 1 - free), sample);
    }

    private void ForEach(SoundGroup group, Action<Voice> act)
    {
        lock (_lock)
            foreach (var voice in _voices)
                if (!voice.IsFree && voice.Group == group) act(voice);
    }

    /// <summary>When all are taken, the one-shot that began first makes room.</summary>
    private Voice FindFree()
    {
        var oldest = _voices[0];
        foreach (var voice in _voices)
        {
            if (voice.IsFree) return voice;
            if (voice.IsOneShot && (!oldest.IsOneShot || voice.Number < oldest.Number)) oldest = voice;
        }
        oldest.Free();
        return oldest;
    }
}
