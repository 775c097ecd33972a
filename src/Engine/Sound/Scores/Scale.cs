namespace Eightfold.Engine.Synthesis;

/// <summary>The seven notes of a key: "D minor".</summary>
/// <param name="Root">Pitch class of the first note, where 0 is C.</param>
/// <param name="Steps">Semitones of each note above the first.</param>
internal sealed record Scale(int Root, int[] Steps)
{
    private static readonly Dictionary<string, int[]> Modes = new()
    {
        ["major"] = [0, 2, 4, 5, 7, 9, 11], ["minor"] = [0, 2, 3, 5, 7, 8, 10], ["dorian"] = [0, 2, 3, 5, 7, 9, 10],
    };

    public static Scale? Parse(string name)
    {
        var root = Pitch.ParseClass(name, out var length);
        return root >= 0 && Modes.TryGetValue(name[length..].Trim(), out var steps) ? new Scale(root, steps) : null;
    }

    /// <summary>
    /// Converts a degree of a chord, counted from 1, to semitones above the chord's root; degree 8 is the octave.
    /// Third, fifth and seventh come from the chord, the other degrees from the key.
    /// </summary>
    public int ToSemitones(Chord chord, int degree)
    {
        var (octave, step) = Math.DivRem(degree - 1, 7);
        var semitones = step switch
        {
            0 => 0,
            2 => FindTone(chord, 3, 5, 2),
            4 => FindTone(chord, 6, 8, 7),
            6 => FindTone(chord, 10, 11, -1),
            _ => -1,
        };
        if (semitones < 0) semitones = DegreeInKey(chord, step);
        return octave * 12 + semitones;
    }

    private static int FindTone(Chord chord, int from, int to, int fallback)
    {
        foreach (var tone in chord.Tones)
            if (tone >= from && tone <= to)
                return tone;
        return fallback;
    }

    private int DegreeInKey(Chord chord, int step)
    {
        var index = Array.IndexOf(Steps, (chord.Root - Root + 12) % 12);
        // The major scale is used for a root that isn't in the key.
        if (index < 0) return Modes["major"][step];
        return (Steps[(index + step) % 7] - Steps[index] + 12) % 12;
    }
}
