using HarfBuzzSharp;
using SkiaSharp;
using SkiaSharp.HarfBuzz;

namespace Eightfold.Engine;

/// <summary>One font file in one weight. Lengths are in shares of the font size.</summary>
internal sealed class FontFace
{
    public FontFace(SKTypeface typeface, FontWeight weight, bool italic, int number)
    {
        Number = number;
        Outlines = new SKFont(typeface)
        {
            Hinting = SKFontHinting.None,
            Subpixel = true,
            LinearMetrics = true,
            // What the family lacks is made up for: many scripts come in one weight and upright only.
            Embolden = (int)weight - typeface.FontWeight >= 200,
            SkewX = italic && !typeface.IsItalic ? -0.2f : 0,
        };
        Outlines.Size = 1000;
        var metrics = Outlines.Metrics;
        Ascent = -metrics.Ascent / 1000;
        Descent = metrics.Descent / 1000;
        CapHeight = metrics.CapHeight > 0 ? metrics.CapHeight / 1000 : 0.7f;

        using var stream = typeface.OpenStream(out var index);
        using var blob = stream is null ? Blob.Empty : stream.ToHarfBuzzBlob();
        using var face = new Face(blob, index);
        UnitsPerEm = face.UnitsPerEm;
        Shaping = new Font(face);
        Shaping.SetFunctionsOpenType();
        if (typeface.VariationDesignPositionCount > 0)
            Shaping.SetVariations([.. typeface.VariationDesignPosition.Select(axis => new Variation { Tag = axis.Axis, Value = axis.Value })]);
    }

    /// <summary>Tells faces apart where a number is all there is room for.</summary>
    public int Number { get; }

    public SKFont Outlines { get; }

    public Font Shaping { get; }

    public int UnitsPerEm { get; }

    public float Ascent { get; }

    public float Descent { get; }

    public float CapHeight { get; }

    public bool Has(int codepoint) => Outlines.ContainsGlyph(codepoint);
}
