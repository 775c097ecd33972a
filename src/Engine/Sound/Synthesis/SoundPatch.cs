using Newtonsoft.Json;

namespace Eightfold.Engine.Synthesis;

/// <summary>A sound effect as written in its file: short sequences of notes, and the room.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Error)]
internal sealed class SoundPatch
{
    private const int MaxSeconds = 30;

    /// <summary>In decibels.</summary>
    public float Volume { get; init; }

    public Room Room { get; init; } = new();

    /// <summary>Maximum random change of the pitch for each playback, in semitones.</summary>
    [JsonProperty("variation")]
    public float PitchVariation { get; init; }

    public PatchPart[] Parts { get; init; } = [];

    /// <summary>Converts the sound to notes with their times.</summary>
    public NoteSequence Read(AssetStore assets, string file)
    {
        var (parts, notes, endSeconds) = (new List<Part>(), new List<Note>(), 0f);
        foreach (var part in Parts)
        {
            var instrument = assets.Get<Instrument>(part.Instrument.Text)
                ?? throw new ContentException(file, part.Instrument.LineNumber, $"there is no instrument \"{part.Instrument.Text}\"");
            var noteSeconds = part.StartSeconds;
            foreach (var name in part.Notes.Text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                if (!Pitch.TryParse(name, out var pitch))
                    throw new ContentException(file, part.Notes.LineNumber, $"\"{name}\" is no note");
                notes.Add(new Note((int)(noteSeconds * Mixer.SampleRate), parts.Count, pitch, part.Length, part.Strength));
                endSeconds = Math.Max(endSeconds,
                    noteSeconds + instrument.GetDuration(part.Length) + TailSeconds(part.Reverb, Room.ReverbSeconds, 60)
                        + TailSeconds(part.Echo, Room.EchoSeconds, 10));
                noteSeconds += part.IntervalSeconds;
            }
            parts.Add(new Part(instrument, Decibels.ToGain(part.Volume), part.Pan, part.Reverb, part.Echo));
        }
        if (endSeconds > MaxSeconds) throw new ContentException(file, 0, $"a sound lasts at most {MaxSeconds} seconds; this is music");
        var length = ((int)(endSeconds * Mixer.SampleRate) / LayerVoice.BlockFrames + 1) * LayerVoice.BlockFrames;
        return new NoteSequence([.. parts], [.. notes.OrderBy(note => note.StartFrame)], length, Room, Decibels.ToGain(Volume));
    }

    /// <summary>
    /// Returns the seconds until a reverb or echo is inaudible. It loses <paramref name="decibelLoss"/> decibels per
    /// <paramref name="length"/> seconds.
    /// </summary>
    private static float TailSeconds(float gain, float length, float decibelLoss) => Math.Max(0, Decibels.FromGain(gain) + 50) / decibelLoss * length;
}

/// <summary>Notes of one instrument, one after the other.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Error)]
internal sealed class PatchPart
{
    public ScoreText Instrument { get; init; }
    public ScoreText Notes { get; init; }

    /// <summary>Seconds until the first note.</summary>
    [JsonProperty("at")]
    public float StartSeconds { get; init; }

    /// <summary>Interval between the notes, in seconds.</summary>
    [JsonProperty("every")]
    public float IntervalSeconds { get; init; } = 0.08f;

    /// <summary>Seconds until each note is released.</summary>
    public float Length { get; init; } = 0.1f;

    /// <summary>Velocity of the notes, 0 to 1.</summary>
    public float Strength { get; init; } = 0.7f;

    public float Volume { get; init; }
    public float Pan { get; init; }
    public float Reverb { get; init; } = 0.15f;
    public float Echo { get; init; }
}
