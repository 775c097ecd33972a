using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>The fonts of the machine: one for everything it can write, others for the characters that it lacks.</summary>
internal static class Fonts
{
    private static readonly string[] Preferred = ["Inter", "Noto Sans", "DejaVu Sans"];

    private static readonly string[] Fallbacks =
        ["Noto Sans", "Noto Sans Thai", "Noto Sans Arabic", "Noto Sans Hebrew", "Noto Sans CJK SC", "Noto Color Emoji", "DejaVu Sans"];

    // All preferred fonts have the Latin letters up to here, so these are never looked up.
    private const int EndOfLatin = 0x250;

    private static readonly Dictionary<(string Family, FontWeight, bool), FontFace?> Faces = [];
    private static readonly Dictionary<(FontWeight, bool), FontFace> Main = [];
    private static readonly Dictionary<(int Codepoint, FontWeight, bool), FontFace> ByCharacter = [];
    private static int _opened;

    /// <summary>The font that texts are written in.</summary>
    public static FontFace Face(FontWeight weight, bool italic)
    {
        if (Main.TryGetValue((weight, italic), out var face)) return face;
        foreach (var family in Preferred)
            if (Find(family, weight, italic) is { } found)
                return Main[(weight, italic)] = found;
        if (SKTypeface.Default.IsEmpty && Main.Count == 0) Log.Error($"No text can be shown: install a font, {Preferred[0]} for example");
        return Main[(weight, italic)] = Open(SKTypeface.Default, weight, italic);
    }

    /// <summary>The font for one character: the usual one if it has it.</summary>
    public static FontFace Face(int codepoint, FontWeight weight, bool italic)
    {
        if (codepoint < EndOfLatin) return Face(weight, italic);
        if (ByCharacter.TryGetValue((codepoint, weight, italic), out var face)) return face;
        return ByCharacter[(codepoint, weight, italic)] = Search(codepoint, weight, italic);
    }

    private static FontFace Search(int codepoint, FontWeight weight, bool italic)
    {
        var usual = Face(weight, italic);
        if (usual.Has(codepoint)) return usual;
        foreach (var family in Fallbacks)
            if (Find(family, weight, italic) is { } face && face.Has(codepoint))
                return face;
        using var style = Style(weight, italic);
        return SKFontManager.Default.MatchCharacter(null, style, null, codepoint) is { } match
            ? Find(match.FamilyName, weight, italic) ?? usual
            : usual;
    }

    private static FontFace? Find(string family, FontWeight weight, bool italic)
    {
        if (Faces.TryGetValue((family, weight, italic), out var face)) return face;
        using var style = Style(weight, italic);
        var typeface = SKFontManager.Default.MatchFamily(family, style);
        return Faces[(family, weight, italic)] = typeface is null ? null : Open(typeface, weight, italic);
    }

    private static FontFace Open(SKTypeface typeface, FontWeight weight, bool italic) =>
        new(typeface, weight, italic, _opened++);

    private static SKFontStyle Style(FontWeight weight, bool italic) =>
        new((int)weight, (int)SKFontStyleWidth.Normal, italic ? SKFontStyleSlant.Italic : SKFontStyleSlant.Upright);
}
