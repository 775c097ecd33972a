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

    private readonly NoteSequence _sequence;

    /// <summary>Whether samples are rendered. They aren't needed without an audio device.</summary>
    private readonly bool _needsSamples = World.Sound is { HasSpeaker: true };

    private volatile short[]? _samples;

    private SoundClip(string name, NoteSequence sequence, bool isMusic, float pitchVariation)
    {
        (Name, _sequence, IsMusic, PitchVariation) = (name, sequence, isMusic, pitchVariation);
        Length = (float)sequence.LengthFrames / Mixer.SampleRate;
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

    /// <summary>
    /// Frame in which the clip was last started, to prevent a second start in the same frame. For the sound of a control,
    /// the click counts as a start, too.
    /// </summary>
    internal long LastStartedFrame { get; set; } = -1;

    static SoundClip? IAsset<SoundClip>.Load(AssetStore assets, string name)
    {
        var file = $"sounds/{name}.sound.json";
        if (assets.ReadText(file) is { } sound)
        {
            var patch = Json.Read<SoundPatch>(sound, file);
            var clip = new SoundClip(name, patch.Read(assets, file), isMusic: false, patch.PitchVariation);
            if (clip._needsSamples) Workers.Enqueue(() => clip._samples = clip.Render());
            return clip;
        }
        file = $"music/{name}.music.json";
        if (assets.ReadText(file) is not { } music) return null;
        var score = Json.Read<Score>(music, file);
        return new SoundClip(name, new ScoreReader(score, file).Read(assets), isMusic: true, pitchVariation: 0);
    }

    internal Synthesizer CreateSynthesizer() => new(_sequence, IsMusic);

    /// <summary>Renders all samples of one loop.</summary>
    internal short[] Render()
    {
        var rendered = new float[_sequence.LengthFrames * 2];
        CreateSynthesizer().Render(rendered);
        var samples = new short[rendered.Length];
        for (var i = 0; i < rendered.Length; i++)
        {
            var fadeOut = IsMusic ? 1 : MathF.Min(1, (rendered.Length - i) / (FadeOutFrames * 2f));
            samples[i] = (short)Math.Clamp(rendered[i] * fadeOut * MaxSample, -MaxSample, MaxSample);
        }
        return samples;
    }
}
