using Eightfold.Engine.Synthesis;

namespace Eightfold.Engine;

/// <summary>
/// A sound or a piece of music by name: "ui/click" is sounds/ui/click.sound.json, "title" is music/title.music.json.
/// The length is available immediately, while the samples may still be rendering.
/// </summary>
public sealed class SoundClip : IAsset<SoundClip>
{
    private const float MaxSample = short.MaxValue;
    private const int FadeOutFrames = Mixer.SampleRate / 50;

    private readonly Performance _performance;

    /// <summary>Whether samples are rendered. They aren't needed without an audio device.</summary>
    private readonly bool _needsSamples = World.Sound is { HasSpeaker: true };

    private volatile short[]? _samples;

    private SoundClip(string name, Performance performance, bool isMusic, float variation)
    {
        (Name, _performance, IsMusic, PitchVariation) = (name, performance, isMusic, variation);
        Length = (float)performance.Length / Mixer.SampleRate;
    }

    public string Name { get; }

    /// <summary>Length in seconds; for music, of one loop.</summary>
    public float Length { get; }

    public bool IsReady => IsMusic || !_needsSamples || _samples is not null;

    /// <summary>Whether the clip is music, which is rendered during playback and loops endlessly.</summary>
    internal bool IsMusic { get; }

    /// <summary>Maximum random change of the pitch, in semitones.</summary>
    internal float PitchVariation { get; }

    /// <summary>Samples, left and right interleaved; null until they are rendered.</summary>
    internal short[]? Samples => _samples;

    /// <summary>Frame in which the clip was last started, to prevent a second start in the same frame.</summary>
    internal long PlayedInFrame { get; set; } = -1;

    static SoundClip? IAsset<SoundClip>.Load(AssetStore assets, string name)
    {
        var file = $"sounds/{name}.sound.json";
        if (assets.Text(file) is { } sound)
        {
            var patch = Json.Read<Patch>(sound, file);
            var clip = new SoundClip(name, patch.Read(assets, file), isMusic: false, patch.Variation);
            if (clip._needsSamples) Workers.Enqueue(() => clip._samples = clip.Render());
            return clip;
        }
        file = $"music/{name}.music.json";
        if (assets.Text(file) is not { } music) return null;
        var score = Json.Read<Score>(music, file);
        return new SoundClip(name, new ScoreReader(score, file).Read(assets), isMusic: true, variation: 0);
    }

    internal Performer Perform() => new(_performance, IsMusic);

    /// <summary>Renders all samples of one loop.</summary>
    internal short[] Render()
    {
        var exact = new float[_performance.Length * 2];
        Perform().Render(exact);
        var samples = new short[exact.Length];
        for (var i = 0; i < exact.Length; i++)
        {
            var left = IsMusic ? 1 : MathF.Min(1, (exact.Length - i) / (FadeOutFrames * 2f));
            samples[i] = (short)Math.Clamp(exact[i] * left * MaxSample, -MaxSample, MaxSample);
        }
        return samples;
    }
}
