using System.Numerics;
using Eightfold.Engine.Synthesis;

namespace Eightfold.Engine;

/// <summary>Mixes all audio: one-shots, the <see cref="SoundSource"/>s of the scene and the music.</summary>
public sealed class Mixer
{
    /// <summary>Sample rate in Hz.</summary>
    public const int SampleRate = 48000;

    private const int MaxVoices = 64;

    /// <summary>Number of sample frames that are mixed at once. A sample frame is one left and one right sample.</summary>
    private const int BlockFrames = 256;

    private readonly Lock _lock = new();
    private readonly Voice[] _voices = [.. Enumerable.Range(0, MaxVoices).Select(_ => new Voice())];
    private readonly MixerBus[] _buses = [new(slowCutoff: 900, slowSpeed: 0.6f), new(slowCutoff: 500, slowSpeed: 1)];
    private readonly ISpeaker? _speaker;
    private RandomNoise _pitchNoise = new(8);

    public Mixer(ISpeaker? speaker)
    {
        Music = new MusicPlayer(this);
        if (speaker is not null && speaker.Start(Fill)) _speaker = speaker;
    }

    public MusicPlayer Music { get; }

    internal bool HasSpeaker => _speaker is not null;

    /// <summary>Whether sounds are muffled and slowed down, as during the slow motion at the end of a battle.</summary>
    public bool IsSlowMotion { get; set; }

    /// <summary>The middle of the picture. Sounds in the world are panned and attenuated by their position relative to it.</summary>
    private static Vector2 ListenerPosition => World.Painter.MainCamera.OrNull()?.Transform.Position.AsVector2() ?? Vector2.Zero;

    /// <summary>Returns a group's volume in decibels: 0 is full volume, −100 is silence.</summary>
    public float GetVolume(SoundGroup group) => _buses[(int)group].Volume;

    public void SetVolume(SoundGroup group, float decibels) => _buses[(int)group].Volume = float.IsNaN(decibels) ? 0 : Math.Min(decibels, 6);

    /// <summary>Plays a one-shot, in addition to everything that plays. The same clip starts at most once per frame. Null plays nothing.</summary>
    public void Play(SoundClip? clip, float volume = 1) => PlayOnce(clip, null, volume);

    /// <summary>Plays a one-shot by the name of its clip, such as "ui/click".</summary>
    public void Play(string clip, float volume = 1) => Play(World.Assets.Get<SoundClip>(clip), volume);

    /// <summary>
    /// Pauses all current sounds of a group. Sounds that start later aren't affected, nor are one-shots of the same
    /// frame, such as the click that causes the pause.
    /// </summary>
    public void Pause(SoundGroup group) => ForEach(group, static voice =>
        voice.IsGroupPaused = !voice.IsOneShot || voice.Clip!.LastStartedFrame < World.Time.FrameNumber);

    /// <summary>Resumes the sounds that were paused by <see cref="Pause"/>.</summary>
    public void Resume(SoundGroup group) => ForEach(group, voice => voice.IsGroupPaused = false);

    internal void PlayOnce(SoundClip? clip, SoundSource? owner, float volume)
    {
        if (clip is null || clip.LastStartedFrame == World.Time.FrameNumber) return;
        clip.LastStartedFrame = World.Time.FrameNumber;
        var pitch = MathF.Pow(2, clip.PitchVariation * _pitchNoise.Next() / 12);
        StartVoice(clip, owner, owner == null ? SoundGroup.Effects : owner.Group, isOneShot: true, volume, pitch);
    }

    internal Voice StartVoice(SoundClip clip, SoundSource? owner, SoundGroup group, bool isOneShot, float volume, float pitch, bool loop = false)
    {
        var stream = clip.IsMusic && _speaker is not null ? new MusicStream(clip) : null;
        lock (_lock)
        {
            var voice = TakeVoice();
            voice.Start(clip, stream, owner, group, isOneShot, volume, pitch, loop);
            voice.UpdateFromSource(ListenerPosition);
            return voice;
        }
    }

    /// <summary>Calls an action for all voices of a source.</summary>
    internal void ForEach(SoundSource owner, Action<Voice> action)
    {
        lock (_lock)
            foreach (var voice in _voices)
                if (ReferenceEquals(voice.Owner, owner)) action(voice);
    }

    internal bool IsPlaying(SoundSource owner)
    {
        lock (_lock)
            foreach (var voice in _voices)
                if (ReferenceEquals(voice.Owner, owner) && voice is { IsFree: false, IsPaused: false, IsGroupPaused: false, IsEnding: false })
                    return true;
        return false;
    }

    internal void Advance()
    {
        Music.Advance();
        var listenerPosition = ListenerPosition;
        lock (_lock)
            foreach (var voice in _voices)
            {
                if (voice.IsFree) continue;
                voice.UpdateFromSource(listenerPosition);
                if (_speaker is null) voice.Advance((int)(SampleRate * Clock.FrameLength));
            }
    }

    internal void Shutdown()
    {
        _speaker?.Stop();
        foreach (var voice in _voices) voice.Free();
    }

    /// <summary>Called by the speaker, on its own thread.</summary>
    private void Fill(Span<float> stereo)
    {
        stereo.Clear();
        Span<float> groupMix = stackalloc float[BlockFrames * 2];
        lock (_lock)
            for (; !stereo.IsEmpty; stereo = stereo[groupMix.Length..])
            {
                if (stereo.Length < groupMix.Length) groupMix = groupMix[..stereo.Length];
                for (var i = 0; i < _buses.Length; i++)
                {
                    groupMix.Clear();
                    foreach (var voice in _voices)
                        if (!voice.IsFree && (int)voice.Group == i) voice.Mix(groupMix, _buses[i].Speed);
                    _buses[i].Mix(groupMix, stereo, IsSlowMotion);
                }
                for (var i = 0; i < groupMix.Length; i++) stereo[i] = SoftLimit(stereo[i]);
            }
    }

    /// <summary>Applies a soft limiter: compresses loud peaks instead of clipping them.</summary>
    private static float SoftLimit(float sample)
    {
        const float threshold = 0.7f;
        var excess = MathF.Abs(sample) - threshold;
        if (excess <= 0) return sample;
        return MathF.CopySign(threshold + (1 - threshold) * excess / (excess + 1 - threshold), sample);
    }

    private void ForEach(SoundGroup group, Action<Voice> action)
    {
        lock (_lock)
            foreach (var voice in _voices)
                if (!voice.IsFree && voice.Group == group) action(voice);
    }

    /// <summary>Returns a free voice. If there is none, the least important one is cut off.</summary>
    private Voice TakeVoice()
    {
        var leastImportant = _voices[0];
        foreach (var voice in _voices)
        {
            if (voice.IsFree) return voice;
            if (Priority(voice).CompareTo(Priority(leastImportant)) < 0) leastImportant = voice;
        }
        leastImportant.Free();
        return leastImportant;

        // One-shots are cut off first, then loops, then music. Within each of these, the oldest goes first.
        static (int, int) Priority(Voice voice) => (voice.IsOneShot ? 0 : voice.Group == SoundGroup.Music ? 2 : 1, voice.StartNumber);
    }
}
