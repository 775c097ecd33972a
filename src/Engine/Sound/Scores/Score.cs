using Newtonsoft.Json;

namespace Eightfold.Engine.Synthesis;

/// <summary>
/// A piece of music as written in its file: the parts, the patterns, and sections of chords in the order of the song.
/// Bars are separated by |, and the symbols of a bar have equal lengths: a note "Bb4", a degree of the chord "5" (8 is
/// the octave, 0 the bass), the whole chord "*", the part's own pitch "x", a rest ".", "_" to hold the previous note.
/// Simultaneous notes are joined by +. A note is accented by ! and softened by ?.
/// </summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Error)]
internal sealed class Score
{
    /// <summary>Beats per minute.</summary>
    public float Tempo { get; init; } = 100;

    /// <summary>Beats per bar.</summary>
    public int Beats { get; init; } = 4;

    public ScoreText Key { get; init; }

    /// <summary>In decibels.</summary>
    public float Volume { get; init; }

    public Room Room { get; init; } = new();

    public Dictionary<string, ScorePart> Parts { get; init; } = [];
    public Dictionary<string, ScoreText> Patterns { get; init; } = [];
    public Dictionary<string, ScoreSection> Sections { get; init; } = [];

    /// <summary>Names of the sections, in playing order.</summary>
    public ScoreText Song { get; init; }
}

/// <summary>An instrument of the piece.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Error)]
internal sealed class ScorePart
{
    public ScoreText Instrument { get; init; }
    public float Volume { get; init; }
    public float Pan { get; init; }
    public float Reverb { get; init; } = 0.3f;
    public float Echo { get; init; }

    /// <summary>Ducking: how much quieter the part gets while a leading part plays, 0 to 1.</summary>
    [JsonProperty("ducks")]
    public float Ducking { get; init; }

    /// <summary>Whether other parts get quieter while this one plays: see <see cref="Ducking"/>.</summary>
    [JsonProperty("leads")]
    public bool IsLeading { get; init; }

    /// <summary>Minimum intensity at which the part plays, 0 to 1. Parts with a high value are heard only in intense fights.</summary>
    [JsonProperty("joins")]
    public float MinIntensity { get; init; }

    /// <summary>Transposition in semitones, added to the written notes.</summary>
    public int Transpose { get; init; }

    /// <summary>Lowest note for chords and their degrees, and the pitch of "x".</summary>
    [JsonProperty("from")]
    public ScoreText LowestNote { get; init; } = new("C3", 0);

    /// <summary>Number of notes in a whole chord ("*").</summary>
    [JsonProperty("voices")]
    public int ChordSize { get; init; } = 4;

    /// <summary>Fraction of a note's length for which it's held.</summary>
    [JsonProperty("held")]
    public float HeldFraction { get; init; } = 1;

    /// <summary>Random timing deviation in seconds, to sound like a human player.</summary>
    [JsonProperty("looseness")]
    public float TimingDeviationSeconds { get; init; } = 0.008f;
}

/// <summary>A section of the piece, as a sequence of chords.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Error)]
internal sealed class ScoreSection
{
    public ScoreText Chords { get; init; }

    /// <summary>Notes for each part, written out or as the name of a pattern; repeated until the section ends.</summary>
    [JsonProperty("play")]
    public Dictionary<string, ScoreText> Notes { get; init; } = [];

    /// <summary>Volume curve of a part in decibels, with its values spread evenly over the section: "-12 0" is a crescendo.</summary>
    public Dictionary<string, ScoreText> Levels { get; init; } = [];
}
