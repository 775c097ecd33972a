using System.Globalization;
using System.Text.RegularExpressions;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Eightfold.Engine;

/// <summary>Paints single layers of a rig's parts, what shines in another colour if wanted. For any thread.</summary>
internal sealed partial class PartPainter(Rig rig, Color glow)
{
    /// <summary>The saturation, in percent, from which something has a colour of its own; ink has less.</summary>
    private const float Dyed = 40;

    /// <summary>Degrees of hue within which it is the unit's colour.</summary>
    private const float Shade = 28;

    /// <summary>Empty where the part has nothing on that layer.</summary>
    public Area AreaOf(RigPart part, PartLayer layer)
    {
        var area = DrawnArea.Of(part.Drawing.Elements().Where(e => PartLayers.Of(e) == layer), rig.Definitions);
        return area.Width > 0 ? area.Grow(1) : area;
    }

    public void Paint(SKCanvas canvas, RigPart part, PartLayer layer)
    {
        if (layer == PartLayer.Light) PaintLight(canvas, part);
        else Paint(canvas, part.Drawing.Elements().Where(e => PartLayers.Of(e) == layer), isGlowing: layer == PartLayer.Halo);
    }

    /// <summary>Ink drawn over a shining shape covers it: a pupil stays dark.</summary>
    private void PaintLight(SKCanvas canvas, RigPart part)
    {
        using var cut = new SKPaint { BlendMode = SKBlendMode.DstOut };
        foreach (var element in part.Drawing.Elements().SkipWhile(e => PartLayers.Of(e) != PartLayer.Light))
            switch (PartLayers.Of(element))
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
        // Far enough to hold every part, and moved back afterwards: a picture is cut to its own size.
        const int reach = 2000;
        var space = rig.Parts[0].Drawing.Name.Namespace;
        var drawing = new XElement(space + "svg",
            new XAttribute("width", 2 * reach),
            new XAttribute("height", 2 * reach),
            rig.Definitions,
            new XElement(space + "g", new XAttribute("transform", $"translate({reach} {reach})"), elements));
        var text = drawing.ToString(SaveOptions.DisableFormatting);
        if (glow != rig.Glow) text = Colors().Replace(text, color => isGlowing || IsOwn(color.Value) ? Shift(color.Value) : color.Value);
        using var svg = new SKSvg();
        canvas.Save();
        canvas.Translate(-reach, -reach);
        canvas.DrawPicture(svg.FromSvg(text));
        canvas.Restore();
    }

    /// <summary>Cloth and feathers that are dyed like what shines.</summary>
    private bool IsOwn(string color)
    {
        SKColor.Parse(color).ToHsl(out var hue, out var saturation, out _);
        Sk(rig.Glow).ToHsl(out var own, out _, out _);
        return saturation > Dyed && MathF.Abs(Angles.Turn(own, hue)) < Shade;
    }

    /// <summary>As far from the new colour as it was from the old one.</summary>
    private string Shift(string color)
    {
        SKColor.Parse(color).ToHsl(out var hue, out var saturation, out var lightness);
        Sk(rig.Glow).ToHsl(out var oldHue, out var oldSaturation, out _);
        Sk(glow).ToHsl(out var newHue, out var newSaturation, out _);
        saturation = Math.Clamp(saturation * newSaturation / Math.Max(1, oldSaturation), 0, 100);
        var shifted = SKColor.FromHsl((hue + newHue - oldHue + 360) % 360, saturation, lightness);
        return string.Create(CultureInfo.InvariantCulture, $"#{shifted.Red:X2}{shifted.Green:X2}{shifted.Blue:X2}");
    }

    private static SKColor Sk(Color color) => new((byte)(color.R * 255), (byte)(color.G * 255), (byte)(color.B * 255));

    [GeneratedRegex("#[0-9A-Fa-f]{6}|#[0-9A-Fa-f]{3}(?![0-9A-Za-z])")]
    private static partial Regex Colors();
}
