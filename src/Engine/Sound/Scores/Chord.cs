namespace Eightfold.Engine.Synthesis;

/// <summary>A chord by its usual name: "Dm7", "Bbmaj7", "C/E".</summary>
/// <param name="Root">Pitch class of the root, where 0 is C. The bass is a pitch class, too.</param>
/// <param name="Tones">Tones of the chord, in semitones above the root.</param>
internal sealed record Chord(int Root, int Bass, int[] Tones)
{
    private static readonly Dictionary<string, int[]> Qualities = new()
    {
        [""] = [0, 4, 7], ["m"] = [0, 3, 7], ["5"] = [0, 7], ["dim"] = [0, 3, 6], ["sus2"] = [0, 2, 7], ["sus4"] = [0, 5, 7],
        ["6"] = [0, 4, 7, 9], ["m6"] = [0, 3, 7, 9], ["7"] = [0, 4, 7, 10], ["m7"] = [0, 3, 7, 10], ["maj7"] = [0, 4, 7, 11],
        ["add9"] = [0, 2, 4, 7], ["madd9"] = [0, 2, 3, 7], ["m9"] = [0, 2, 3, 7, 10], ["maj9"] = [0, 2, 4, 7, 11],
        ["m7b5"] = [0, 3, 6, 10], ["7sus4"] = [0, 5, 7, 10],
    };

    public static Chord? Parse(ReadOnlySpan<char> name)
    {
        var root = Pitch.ParseClass(name, out var length);
        if (root < 0) return null;
        var quality = name[length..];
        var bass = root;
        if (quality.IndexOf('/') is >= 0 and var slash)
        {
            bass = Pitch.ParseClass(quality[(slash + 1)..], out length);
            if (bass < 0 || slash + 1 + length != quality.Length) return null;
            quality = quality[..slash];
        }
        return Qualities.TryGetValue(quality.ToString(), out var tones) ? new Chord(root, bass, tones) : null;
    }

    public bool Contains(int note) => Tones.Contains((note - Root + 120) % 12);
}
