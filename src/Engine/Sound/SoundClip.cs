using Eightfold.Engine.Synthesis;

namespace Eightfold.Engine;

/// <summary>
/// A sound by name: "ui/click" is sounds/ui/click.sound.json, "title" is music/title.music.json. Its length is known
/// at once, its samples may still be on their way.
/// </summary>
public sealed class SoundClip : IAsset<SoundClip>
{
    private const float Full = short.MaxValue;
    private const int FadeOut = Mixer.Rate / 50;

    private readonly Performance _performance;

    /// <summary>Without a speaker, nobody needs the samples.</summary>
    private readonly bool _isHeard = World.Sound is { HasSpeaker: true };

    private volatile short[]? _samples;

    private SoundClip(string name, Performance performance, bool isMusic, float variation)
    {
        (Name, _performance, IsMusic, Variation) = (name, performance, isMusic, variation);
        Length = (float)performance.Length / Mixer.Rate;
    }

    public string Name { get; }

    /// <summary>In seconds; of music, one round.</summary>
    public float Length { get; }

    public bool IsReady => IsMusic || !_isHeard || _samples is not null;

    /// <summary>Music is played while it is heard, and never ends.</summary>
    internal bool IsMusic { get; }

    /// <summary>Half tones by which it differs each time.</summary>
    internal float Variation { get; }

    /// <summary>Left and right in turn, or null while they are made.</summary>
    internal short[]? Samples => _samples;

    /// <summary>Guards against the same sound twice in a frame.</summary>
    internal long PlayedInFrame { get; set; } = -1;

    static SoundClip? IAsset<SoundClip>.Load(AssetStore assets, string name)
    {
        var file = $"sounds/{name}.sound.json";
        if (assets.Text(file) is { } sound)
        {
            var patch = Json.Read<Patch>(sound, file);
            var clip = new SoundClip(name, patch.Read(assets, file), isMusic: false, patch.Variation);
            if (clip._isHeard) Workers.Do(() => clip._samples = clip.Render());
            return clip;
        }
        file = $"music/{name}.music.json";
        if (assets.Text(file) is not { } music) return null;
        var score = Json.Read<Score>(music, file);
        return new SoundClip(name, new ScoreReader(score, file).Read(assets), isMusic: true, variation: 0);
    }

    internal Performer Perform() => new(_performance, IsMusic);

    /// <summary>All samples of one round, made now.</summary>
    internal short[] Render()
    {
        var exact = new float[_performance.Length * 2];
        Perform().Render(exact);
        var samples = new short[exact.Length];
        for (var i = 0; i < exact.Length; i++)
        {
            var left = IsMusic ? 1 : MathF.Min(1, (exact.Length - i) / (FadeOut * 2f));
            samples[i] = (short)Math.Clamp(exact[i] * left * Full, -Full, Full);
        }
        return samples;
    }
}
