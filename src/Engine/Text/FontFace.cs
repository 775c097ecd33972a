using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Eightfold.Engine;

/// <summary>A font in one weight and slant. Lengths are fractions of the font size.</summary>
internal sealed class FontFace
{
    public FontFace(SKTypeface typeface, FontWeight weight, bool italic, int id)
    {
        Id = id;
        OutlineFont = new SKFont(typeface)
        {
            Hinting = SKFontHinting.None,
            Subpixel = true,
            LinearMetrics = true,
            // Synthesises bold and italic if the family lacks them: many scripts come in one weight and upright only.
            Embolden = (int)weight - typeface.FontWeight >= 200,
            SkewX = italic && !typeface.IsItalic ? -0.2f : 0,
        };
        OutlineFont.Size = 1000;
        var metrics = OutlineFont.Metrics;
        Ascent = -metrics.Ascent / 1000;
        Descent = metrics.Descent / 1000;
        CapHeight = metrics.CapHeight > 0 ? metrics.CapHeight / 1000 : 0.7f;

        using var stream = typeface.OpenStream(out var index);
        using var blob = stream is null ? Blob.Empty : stream.ToHarfBuzzBlob();
        using var face = new Face(blob, index);
        UnitsPerEm = face.UnitsPerEm;
        ShapingFont = new Font(face);
        ShapingFont.SetFunctionsOpenType();
        if (typeface.VariationDesignPositionCount > 0)
            ShapingFont.SetVariations([.. typeface.VariationDesignPosition.Select(axis => new Variation { Tag = axis.Axis, Value = axis.Value })]);
    }

    /// <summary>Unique number of the face, for compact cache keys.</summary>
    public int Id { get; }

    public SKFont OutlineFont { get; }

    public Font ShapingFont { get; }

    public int UnitsPerEm { get; }

    public float Ascent { get; }

    public float Descent { get; }

    public float CapHeight { get; }

    public bool HasGlyph(int codepoint) => OutlineFont.ContainsGlyph(codepoint);
}
