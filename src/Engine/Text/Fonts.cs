/*
 * Chooses a FontFace for a weight, a slant and optionally a character, and caches each choice for
 * the life of the process. GetFace for a character tries the main font, then the fallback families
 * in order, and finally asks the system for a match. Find and Open create the faces, so that a
 * family has one face per weight and slant.
 */
using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>Installed fonts: a main font, and fallbacks for characters that it lacks.</summary>
internal static class Fonts
{
    private static readonly string[] PreferredFamilies = ["Inter", "Noto Sans", "DejaVu Sans"];

    private static readonly string[] FallbackFamilies =
        ["Noto Sans", "Noto Sans Thai", "Noto Sans Arabic", "Noto Sans Hebrew", "Noto Sans CJK SC", "Noto Color Emoji", "DejaVu Sans"];

    // All preferred fonts have the Latin letters up to here, so these need no fallback lookup.
    private const int EndOfLatin = 0x250;

    /// <summary>
    /// A null entry records that a family isn't installed, so the system is asked only once.
    /// </summary>
    private static readonly Dictionary<(string Family, FontWeight, bool), FontFace?> Faces = [];
    private static readonly Dictionary<(FontWeight, bool), FontFace> MainFaces = [];
    /// <summary>
    /// Also holds the main font for characters that no font was found for, which saves repeating
    /// the search.
    /// </summary>
    private static readonly Dictionary<(int Codepoint, FontWeight, bool), FontFace> FacesByCharacter = [];
    private static int _faceCount;

    /// <summary>Returns the main font.</summary>
    public static FontFace GetFace(FontWeight weight, bool italic)
    {
        if (MainFaces.TryGetValue((weight, italic), out var face)) return face;
        foreach (var family in PreferredFamilies)
            if (Find(family, weight, italic) is { } found)
                return MainFaces[(weight, italic)] = found;
        // The main faces are still empty only on the first call, so the error isn't repeated for
        // other weights.
        if (SKTypeface.Default.IsEmpty && MainFaces.Count == 0) Log.Error($"no text can be shown: install a font such as {PreferredFamilies[0]}");
        return MainFaces[(weight, italic)] = Open(SKTypeface.Default, weight, italic);
    }

    /// <summary>Returns the font for a character: the main font if it has the character, otherwise a fallback.</summary>
    public static FontFace GetFace(int codepoint, FontWeight weight, bool italic)
    {
        // Skips the glyph test and a cache entry per character for common text.
        if (codepoint < EndOfLatin) return GetFace(weight, italic);
        if (FacesByCharacter.TryGetValue((codepoint, weight, italic), out var face)) return face;
        return FacesByCharacter[(codepoint, weight, italic)] = Search(codepoint, weight, italic);
    }

    private static FontFace Search(int codepoint, FontWeight weight, bool italic)
    {
        var main = GetFace(weight, italic);
        if (main.HasGlyph(codepoint)) return main;
        foreach (var family in FallbackFamilies)
            if (Find(family, weight, italic) is { } face && face.HasGlyph(codepoint))
                return face;
        using var style = CreateStyle(weight, italic);
        // The match supplies only a family name. Opening it through Find reuses the face, and its
        // Id, for further characters from the same family.
        return SKFontManager.Default.MatchCharacter(null, style, null, codepoint) is { } match
            ? Find(match.FamilyName, weight, italic) ?? main
            : main;
    }

    private static FontFace? Find(string family, FontWeight weight, bool italic)
    {
        if (Faces.TryGetValue((family, weight, italic), out var face)) return face;
        using var style = CreateStyle(weight, italic);
        var typeface = SKFontManager.Default.MatchFamily(family, style);
        return Faces[(family, weight, italic)] = typeface is null ? null : Open(typeface, weight, italic);
    }

    /// <summary>
    /// The counter gives each face its own Id, which cache keys rely on, so faces should be created
    /// only here.
    /// </summary>
    private static FontFace Open(SKTypeface typeface, FontWeight weight, bool italic) =>
        new(typeface, weight, italic, _faceCount++);

    private static SKFontStyle CreateStyle(FontWeight weight, bool italic) =>
        new((int)weight, (int)SKFontStyleWidth.Normal, italic ? SKFontStyleSlant.Italic : SKFontStyleSlant.Upright);
}
