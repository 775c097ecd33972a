using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Eightfold.Engine;

/// <summary>Rasterises single layers of a rig's parts, optionally with another glow colour. Can be used on any thread.</summary>
internal sealed partial class PartPainter(Rig rig, Color glow)
{
    /// <summary>Minimum saturation, in percent, for a colour to change with the glow colour. The dark silhouette is less saturated.</summary>
    private const float MinTintSaturation = 40;

    /// <summary>Maximum difference in hue from the glow colour, in degrees, for a colour to change with it.</summary>
    private const float MaxHueDifference = 28;

    /// <summary>Bounds of a layer of a part; empty if the layer has no shapes.</summary>
    public Area BoundsOf(RigPart part, PartLayer layer)
    {
        var area = SvgBounds.Of(part.Drawing.Elements().Where(e => PartLayerExtensions.Of(e) == layer), rig.Definitions);
        return area.Width > 0 ? area.Grow(1) : area;
    }

    public void Paint(SKCanvas canvas, RigPart part, PartLayer layer)
    {
        if (layer == PartLayer.Light) PaintLight(canvas, part);
        else Paint(canvas, part.Drawing.Elements().Where(e => PartLayerExtensions.Of(e) == layer), isGlowing: layer == PartLayer.Halo);
    }

    /// <summary>Paints the glowing shapes. Dark shapes in front of them are cut out, so that a pupil stays dark, for example.</summary>
    private void PaintLight(SKCanvas canvas, RigPart part)
    {
        using var cut = new SKPaint { BlendMode = SKBlendMode.DstOut };
        foreach (var element in part.Drawing.Elements().SkipWhile(e => PartLayerExtensions.Of(e) != PartLayer.Light))
            switch (PartLayerExtensions.Of(element))
            {
                case PartLayer.Light:
                    Paint(canvas, [element], isGlowing: true);
                    break;
                case PartLayer.Ink:
                    canvas.SaveLayer(cut);
                    Paint(canvas, [element], isGlowing: false);
                    canvas.Restore();
                    break;
            }
    }

    private void Paint(SKCanvas canvas, IEnumerable<XElement> elements, bool isGlowing)
    {
        // Maximum extent of a part. SVGs are clipped to their own size, so the drawing is moved inwards and back afterwards.
        const int extent = 2000;
        var svgNamespace = rig.Parts[0].Drawing.Name.Namespace;
        var drawing = new XElement(svgNamespace + "svg",
            new XAttribute("width", 2 * extent),
            new XAttribute("height", 2 * extent),
            rig.Definitions,
            new XElement(svgNamespace + "g", new XAttribute("transform", $"translate({extent} {extent})"), elements));
        var text = drawing.ToString(SaveOptions.DisableFormatting);
        if (glow != rig.Glow) text = ColorPattern().Replace(text, color => isGlowing || ChangesWithGlow(color.Value) ? ReplaceColor(color.Value) : color.Value);
        using var svg = new SKSvg();
        canvas.Save();
        canvas.Translate(-extent, -extent);
        canvas.DrawPicture(svg.FromSvg(text));
        canvas.Restore();
    }

    /// <summary>Whether a colour belongs to the glow and changes with it. Cloth and feathers of a similar hue keep their colour.</summary>
    private bool ChangesWithGlow(string color)
    {
        SKColor.Parse(color).ToHsl(out var hue, out var saturation, out _);
        ToSkia(rig.Glow).ToHsl(out var glowHue, out _, out _);
        return saturation > MinTintSaturation && MathF.Abs(Angles.ShortestRotation(glowHue, hue)) < MaxHueDifference;
    }

    /// <summary>Shifts a colour to the new glow colour. Its lightness and its difference in hue from the glow colour stay the same.</summary>
    private string ReplaceColor(string color)
    {
        SKColor.Parse(color).ToHsl(out var hue, out var saturation, out var lightness);
        ToSkia(rig.Glow).ToHsl(out var oldHue, out var oldSaturation, out _);
        ToSkia(glow).ToHsl(out var newHue, out var newSaturation, out _);
        saturation = Math.Clamp(saturation * newSaturation / Math.Max(1, oldSaturation), 0, 100);
        var shifted = SKColor.FromHsl((hue + newHue - oldHue + 360) % 360, saturation, lightness);
        return string.Create(CultureInfo.InvariantCulture, $"#{shifted.Red:X2}{shifted.Green:X2}{shifted.Blue:X2}");
    }

    private static SKColor ToSkia(Color color) => new((byte)(color.R * 255), (byte)(color.G * 255), (byte)(color.B * 255));

    [GeneratedRegex("#[0-9A-Fa-f]{6}|#[0-9A-Fa-f]{3}(?![0-9A-Za-z])")]
    private static partial Regex ColorPattern();
}
