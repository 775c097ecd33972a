using Newtonsoft.Json;

namespace Eightfold.Engine.Synthesis;

/// <summary>A sound effect as written in its file: short sequences of notes, and the room.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Error)]
internal sealed class Patch
{
    private const int MaxSeconds = 30;

    /// <summary>In decibels.</summary>
    public float Volume { get; init; }

    public Room Room { get; init; } = new();

    /// <summary>Maximum random change of the pitch for each playback, in semitones.</summary>
    [JsonProperty("variation")]
    public float Variation { get; init; }

    public PatchPart[] Parts { get; init; } = [];

    public Performance Read(AssetStore assets, string file)
    {
        var (parts, notes, end) = (new List<Part>(), new List<Note>(), 0f);
        foreach (var written in Parts)
        {
            var instrument = assets.Get<Instrument>(written.Instrument.Text)
                ?? throw new ContentException(file, written.Instrument.LineNumber, $"there is no instrument \"{written.Instrument.Text}\"");
            var at = written.At;
            foreach (var name in written.Notes.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                if (!Pitch.TryParse(name, out var pitch))
                    throw new ContentException(file, written.Notes.LineNumber, $"\"{name}\" is no note");
                notes.Add(new Note((int)(at * Mixer.SampleRate), parts.Count, pitch, written.Length, written.Strength));
                end = Math.Max(end, at + instrument.Duration(written.Length) + Tail(written.Reverb, Room.Length, 60) + Tail(written.Echo, Room.Echo, 10));
                at += written.Every;
            }
            parts.Add(new Part(instrument, Decibels.ToGain(written.Volume), written.Pan, written.Reverb, written.Echo));
        }
        if (end > MaxSeconds) throw new ContentException(file, 0, $"a sound lasts at most {MaxSeconds} seconds; this is music");
        var length = ((int)(end * Mixer.SampleRate) / LayerVoice.Block + 1) * LayerVoice.Block;
        return new Performance([.. parts], [.. notes.OrderBy(note => note.Start)], length, Room, Decibels.ToGain(Volume));
    }

    /// <summary>
    /// Returns the seconds until a reverb or echo is inaudible. It loses <paramref name="loss"/> decibels per
    /// <paramref name="length"/> seconds.
    /// </summary>
    private static float Tail(float gain, float length, float loss) => Math.Max(0, Decibels.FromGain(gain) + 50) / loss * length;
}

/// <summary>Notes of one instrument, one after the other.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Error)]
internal sealed class PatchPart
{
    public ScoreText Instrument { get; init; }
    public ScoreText Notes { get; init; }

    /// <summary>Seconds until the first note.</summary>
    [JsonProperty("at")]
    public float At { get; init; }

    /// <summary>Interval between the notes, in seconds.</summary>
    [JsonProperty("every")]
    public float Every { get; init; } = 0.08f;

    /// <summary>Seconds until each note is released.</summary>
    public float Length { get; init; } = 0.1f;

    public float Strength { get; init; } = 0.7f;
    public float Volume { get; init; }
    public float Pan { get; init; }
    public float Reverb { get; init; } = 0.15f;
    public float Echo { get; init; }
}
