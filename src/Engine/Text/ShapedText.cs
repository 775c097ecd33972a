using System.Globalization;
using System.Runtime.InteropServices;
using System.Text;
using HarfBuzzSharp;
using Buffer = HarfBuzzSharp.Buffer;

namespace Eightfold.Engine;

/// <summary>
/// A text converted to glyphs, before line breaking. Lengths are relative to the font size, so that the result is valid
/// for every size.
/// </summary>
internal sealed class ShapedText
{
    private static readonly Buffer Buffer = new();

    // Tabular figures: with digits of equal width, changing numbers don't jitter.
    private static readonly Feature[] Features = [new(Tag.Parse("tnum"))];

    private readonly List<Cluster> _clusters = [];
    private readonly List<Glyph> _glyphs = [];

    /// <summary>Embedding level of each character, as determined by <see cref="Bidi"/>. Odd levels are right-to-left.</summary>
    private byte[] _levels = [];

    public StyledText Source { get; } = new();

    /// <summary>Inseparable characters in logical order: a character with its marks, or a ligature.</summary>
    public ReadOnlySpan<Cluster> Clusters => CollectionsMarshal.AsSpan(_clusters);

    public ReadOnlySpan<Glyph> GlyphsOf(int cluster)
    {
        var end = cluster + 1 < _clusters.Count ? _clusters[cluster + 1].FirstGlyphIndex : _glyphs.Count;
        return CollectionsMarshal.AsSpan(_glyphs)[_clusters[cluster].FirstGlyphIndex..end];
    }

    /// <summary>Index of the first character after a cluster.</summary>
    public int EndOf(int cluster) => cluster + 1 < _clusters.Count ? _clusters[cluster + 1].Start : Source.Characters.Length;

    /// <summary>Fraction of a cluster's width that lies before one of its characters.</summary>
    public float FractionBefore(int cluster, int index)
    {
        var characters = Source.Characters[_clusters[cluster].Start..EndOf(cluster)];
        var (before, total) = (0, 0);
        for (var offset = 0; offset < characters.Length; total++)
        {
            offset += StringInfo.GetNextTextElementLength(characters[offset..]);
            if (_clusters[cluster].Start + offset <= index) before++;
        }
        return (float)before / total;
    }

    public void Shape(ReadOnlySpan<char> text, in TextStyle style, bool rich)
    {
        Source.Read(text, style, rich);
        _clusters.Clear();
        _glyphs.Clear();
        var characters = Source.Characters;
        if (_levels.Length < characters.Length) _levels = new byte[Math.Max(16, characters.Length * 2)];
        for (var start = 0; start < characters.Length;)
        {
            var length = characters[start..].IndexOf('\n');
            var end = length < 0 ? characters.Length : start + length;
            ShapeParagraph(start, end, style.LetterSpacing);
            if (length >= 0) _clusters.Add(new Cluster { Start = end, FirstGlyphIndex = _glyphs.Count, Scale = 1, IsLineBreak = true });
            start = end + 1;
        }
    }

    private void ShapeParagraph(int start, int end, float letterSpacing)
    {
        var characters = Source.Characters[..end];
        var spans = Source.Spans;
        var paragraphLevel = Bidi.ResolveLevels(characters[start..], _levels.AsSpan(start..end));
        var firstClusterIndex = _clusters.Count;
        var span = 0;
        for (int runStart = start, runEnd; runStart < end; runStart = runEnd)
        {
            while (span + 1 < spans.Length && spans[span + 1].Start <= runStart) span++;
            var spanEnd = span + 1 < spans.Length ? Math.Min(end, spans[span + 1].Start) : end;
            var face = FaceAt(characters, runStart, spans[span], null);
            runEnd = runStart + 1;
            while (runEnd < spanEnd && _levels[runEnd] == _levels[runStart] && FaceAt(characters, runEnd, spans[span], face) == face) runEnd++;
            ShapeRun(characters, runStart, runEnd, face, span, letterSpacing);
        }
        foreach (ref var cluster in CollectionsMarshal.AsSpan(_clusters)[firstClusterIndex..])
        {
            cluster.ParagraphLevel = paragraphLevel;
            cluster.IsSpace = LineBreaks.IsSpace(characters[cluster.Start]);
            cluster.MayBeginLine = cluster.Start > start && LineBreaks.MayBreak(characters, cluster.Start);
            cluster.IsStruckThrough = Source.IsStruckThrough(cluster.Start);
        }
    }

    /// <summary>Returns the font for a character. Combining marks keep <paramref name="last"/>, the font of the character before.</summary>
    private static FontFace FaceAt(ReadOnlySpan<char> characters, int offset, in TextSpan span, FontFace? last)
    {
        var character = characters[offset];
        if (last is not null && character >= '\u0300' && IsCombining(character)) return last;
        if (!char.IsSurrogate(character)) return Fonts.GetFace(character, span.Weight, span.Italic);
        Rune.DecodeFromUtf16(characters[offset..], out var rune, out _);
        return Fonts.GetFace(rune.Value, span.Weight, span.Italic);
    }

    private static bool IsCombining(char character) => char.IsLowSurrogate(character) || char.GetUnicodeCategory(character)
        is UnicodeCategory.NonSpacingMark or UnicodeCategory.SpacingCombiningMark or UnicodeCategory.EnclosingMark or UnicodeCategory.Format;

    private void ShapeRun(ReadOnlySpan<char> characters, int start, int end, FontFace face, int span, float letterSpacing)
    {
        var isRightToLeft = _levels[start] % 2 == 1;
        Buffer.ClearContents();
        Buffer.AddUtf16(characters, start, end - start);
        Buffer.GuessSegmentProperties();
        Buffer.Direction = isRightToLeft ? Direction.RightToLeft : Direction.LeftToRight;
        face.ShapingFont.Shape(Buffer, Features);

        var infos = Buffer.GetGlyphInfoSpan();
        var positions = Buffer.GetGlyphPositionSpan();
        var scale = Source.Spans[span].Scale;
        var unit = scale / face.UnitsPerEm;
        // Glyphs are in visual order, clusters are stored in logical order.
        for (int from = isRightToLeft ? infos.Length : 0, to; isRightToLeft ? from > 0 : from < infos.Length; from = to)
        {
            var step = isRightToLeft ? -1 : 1;
            var character = infos[isRightToLeft ? from - 1 : from].Cluster;
            to = from + step;
            while (isRightToLeft ? to > 0 && infos[to - 1].Cluster == character : to < infos.Length && infos[to].Cluster == character) to += step;
            var cluster = new Cluster
            {
                Start = (int)character,
                FirstGlyphIndex = _glyphs.Count,
                Face = face,
                SpanIndex = span,
                Scale = scale,
                Level = _levels[start],
                // Joined letters can't have letter spacing.
                LetterSpacing = isRightToLeft ? 0 : letterSpacing * scale,
            };
            for (var i = Math.Min(from, to); i < Math.Max(from, to); i++)
            {
                _glyphs.Add(new Glyph((ushort)infos[i].Codepoint, cluster.Advance + positions[i].XOffset * unit, positions[i].YOffset * unit));
                cluster.Advance += positions[i].XAdvance * unit;
            }
            cluster.Advance += cluster.LetterSpacing;
            _clusters.Add(cluster);
        }
    }
}

/// <summary>Inseparable characters, such as a letter with its marks.</summary>
internal struct Cluster
{
    /// <summary>Index of the first character.</summary>
    public int Start;

    public int FirstGlyphIndex;
    public int SpanIndex;

    /// <summary>Width, including the letter spacing after it.</summary>
    public float Advance;
    public float LetterSpacing;

    /// <summary>Size relative to the style's font size.</summary>
    public float Scale;

    public FontFace? Face;

    /// <summary>Embedding level, as determined by <see cref="Bidi"/>. Odd levels are right-to-left.</summary>
    public byte Level;

    public byte ParagraphLevel;
    public bool IsSpace;
    public bool IsStruckThrough;
    public bool MayBeginLine;
    public bool IsLineBreak;
}

/// <summary>A glyph of a font, and its position from the left end of its cluster on the baseline, y up.</summary>
internal readonly record struct Glyph(ushort Id, float X, float Y);
