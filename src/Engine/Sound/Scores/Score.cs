using Newtonsoft.Json;

namespace Eightfold.Engine.Synthesis;

/// <summary>
/// A piece of music as it is written: who plays, the patterns, and sections of chords in the order of the song.
/// Bars are parted by |, and each is divided evenly between its marks:
/// a note "Bb4", a degree of the chord "5" (8 is the octave, 0 the bass), all of the chord "*", the part's own pitch "x",
/// a rest ".", the note before held on "_". Notes at once are joined by +; ! after one is loud, ? soft.
/// </summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Error)]
internal sealed class Score
{
    /// <summary>Beats a minute.</summary>
    public float Tempo { get; init; } = 100;

    /// <summary>In a bar.</summary>
    public int Beats { get; init; } = 4;

    public Line Key { get; init; }

    /// <summary>In decibels.</summary>
    public float Volume { get; init; }

    public Room Room { get; init; } = new();

    public Dictionary<string, ScorePart> Parts { get; init; } = [];
    public Dictionary<string, Line> Patterns { get; init; } = [];
    public Dictionary<string, ScoreSection> Sections { get; init; } = [];

    /// <summary>The names of the sections.</summary>
    public Line Song { get; init; }
}

/// <summary>An instrument of the piece.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Error)]
internal sealed class ScorePart
{
    public Line Instrument { get; init; }
    public float Volume { get; init; }
    public float Pan { get; init; }
    public float Reverb { get; init; } = 0.3f;
    public float Echo { get; init; }

    /// <summary>How far it steps back while a part that leads is struck.</summary>
    public float Ducks { get; init; }

    public bool Leads { get; init; }

    /// <summary>The excitement from which it is heard, 0 to 1: who joins late brings the fight.</summary>
    public float Joins { get; init; }

    /// <summary>In half tones: how much higher it sounds than it is written.</summary>
    public int Transpose { get; init; }

    /// <summary>Chords and their degrees are laid out upwards from here.</summary>
    public Line From { get; init; } = new("C3", 0);

    /// <summary>How many notes make a whole chord.</summary>
    public int Voices { get; init; } = 4;

    /// <summary>The share of its time that a note is held.</summary>
    public float Held { get; init; } = 1;

    /// <summary>Seconds by which its player may be early or late.</summary>
    public float Looseness { get; init; } = 0.008f;
}

/// <summary>Some bars of the piece.</summary>
[JsonObject(MissingMemberHandling = MissingMemberHandling.Error)]
internal sealed class ScoreSection
{
    public Line Chords { get; init; }

    /// <summary>What each part plays, as marks or by the name of a pattern; repeated until the section ends.</summary>
    public Dictionary<string, Line> Play { get; init; } = [];

    /// <summary>Decibels for a part over the section, evenly spread: "-12 0" grows.</summary>
    public Dictionary<string, Line> Levels { get; init; } = [];
}
