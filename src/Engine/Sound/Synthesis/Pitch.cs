using System.Globalization;

namespace Eightfold.Engine.Synthesis;

/// <summary>Notes as semitones (MIDI note numbers): 60 is C4, 69 is A4 at 440 Hz.</summary>
internal static class Pitch
{
    /// <summary>The index of each letter is its pitch class.</summary>
    private const string Letters = "C D EF G A B";

    public static float Frequency(float note) => 440 * MathF.Pow(2, (note - 69) / 12);

    /// <summary>
    /// Parses the pitch class at the start of a text, such as "F", "Bb" or "C#". Returns −1 for an invalid name.
    /// <paramref name="length"/> is the number of characters read.
    /// </summary>
    public static int ParseClass(ReadOnlySpan<char> text, out int length)
    {
        length = 0;
        var note = text.IsEmpty || text[0] == ' ' ? -1 : Letters.IndexOf(text[0]);
        if (note < 0) return -1;
        length = 1;
        if (text.Length > 1 && text[1] is '#' or 'b')
        {
            note += text[1] == '#' ? 1 : -1;
            length = 2;
        }
        return (note + 12) % 12;
    }

    /// <summary>Parses the name of a note, such as "Bb4".</summary>
    public static bool TryParse(ReadOnlySpan<char> text, out int note)
    {
        var pitchClass = ParseClass(text, out var length);
        note = 0;
        if (pitchClass < 0 || !int.TryParse(text[length..], NumberStyles.None, CultureInfo.InvariantCulture, out var octave) || octave > 9) return false;
        note = (octave + 1) * 12 + pitchClass;
        return true;
    }
}
