using System.Numerics;
using System.Xml.Linq;
using SkiaSharp;
using Svg.Skia;

namespace Eightfold.Engine;

/// <summary>
/// All parts of a unit painted side by side into one picture, a cell for each layer, so that a whole figure is drawn
/// with one texture.
/// </summary>
internal sealed class RigSheet
{
    /// <summary>Room between two cells, in units of the drawing.</summary>
    private const float Gap = 6;

    private readonly Rig _rig;
    private readonly List<(XElement Part, PartLayer Layer, Area Area, Vector2 At)> _cells = [];

    /// <param name="density">Pixels for one unit of the drawing at an output of 1080 lines.</param>
    public RigSheet(Atlas atlas, Rig rig, float density)
    {
        _rig = rig;
        var parts = rig.Parts.Concat(rig.Skins.Values.SelectMany(skin => skin)).ToList();
        foreach (var part in parts)
            foreach (var layer in Enum.GetValues<PartLayer>())
            {
                var area = DrawnArea.Of(part.Drawing.Elements().Where(e => PartLayers.Of(e) == layer), rig.Definitions);
                if (area.Width > 0 && area.Height > 0) _cells.Add((part.Drawing, layer, area.Grow(1), default));
            }
        var size = Pack();
        Sprite = atlas.Paint($"rigs/{rig.Name}", size, Paint, density);
        foreach (var part in parts) Parts[part] = [.. _cells.Where(cell => cell.Part == part.Drawing).Select(cell => Cell(cell, size))];
    }

    public Sprite Sprite { get; }

    /// <summary>What to draw for each part, lowest layer first.</summary>
    public Dictionary<RigPart, PartCell[]> Parts { get; } = [];

    /// <summary>Sets the cells in rows, the highest first.</summary>
    private Vector2 Pack()
    {
        _cells.Sort((a, b) => b.Area.Height.CompareTo(a.Area.Height));
        var width = Math.Max(_cells.Max(c => c.Area.Width), MathF.Sqrt(_cells.Sum(c => (c.Area.Width + Gap) * (c.Area.Height + Gap)) * 1.1f)) + Gap;
        var at = new Vector2(Gap);
        var row = 0f;
        for (var i = 0; i < _cells.Count; i++)
        {
            var size = _cells[i].Area.Size;
            if (at.X + size.X > width)
            {
                at = new Vector2(Gap, at.Y + row + Gap);
                row = 0;
            }
            _cells[i] = _cells[i] with { At = at };
            row = Math.Max(row, size.Y);
            at.X += size.X + Gap;
        }
        return new Vector2(width, at.Y + row + Gap);
    }

    private static PartCell Cell((XElement Part, PartLayer Layer, Area Area, Vector2 At) cell, Vector2 size)
    {
        // The batch counts upwards, the drawing downwards.
        var place = new Area(cell.Area.Min.X, -cell.Area.Max.Y, cell.Area.Width, cell.Area.Height);
        return new PartCell(cell.Layer, place, new Area(cell.At / size, cell.Area.Size / size));
    }

    private void Paint(SKCanvas canvas)
    {
        foreach (var (part, layer, area, at) in _cells)
        {
            canvas.Save();
            canvas.Translate(at.X, at.Y);
            canvas.ClipRect(SKRect.Create(area.Width, area.Height));
            if (layer == PartLayer.Light) PaintLight(canvas, area, part);
            else Paint(canvas, area, part.Elements().Where(e => PartLayers.Of(e) == layer));
            canvas.Restore();
        }
    }

    /// <summary>Ink drawn over a shining shape covers it: a pupil stays dark.</summary>
    private void PaintLight(SKCanvas canvas, Area area, XElement part)
    {
        using var cut = new SKPaint { BlendMode = SKBlendMode.DstOut };
        foreach (var element in part.Elements().SkipWhile(e => PartLayers.Of(e) != PartLayer.Light))
            switch (PartLayers.Of(element))
            {
                case PartLayer.Light:
                    Paint(canvas, area, [element]);
                    break;
                case PartLayer.Ink:
                    canvas.SaveLayer(cut);
                    Paint(canvas, area, [element]);
                    canvas.Restore();
                    break;
            }
    }

    private void Paint(SKCanvas canvas, Area area, IEnumerable<XElement> elements)
    {
        var names = _rig.Parts[0].Drawing.Name.Namespace;
        var drawing = new XElement(names + "svg",
            new XAttribute("width", area.Width), new XAttribute("height", area.Height),
            _rig.Definitions,
            new XElement(names + "g", new XAttribute("transform", FormattableString.Invariant($"translate({-area.Min.X} {-area.Min.Y})")), elements));
        using var svg = new SKSvg();
        canvas.DrawPicture(svg.FromSvg(drawing.ToString(SaveOptions.DisableFormatting)));
    }
}

/// <summary>One layer of a part.</summary>
/// <param name="Place">What it covers in the part's space, y up.</param>
/// <param name="Part">Its part of the sheet, 0 to 1, y down.</param>
internal readonly record struct PartCell(PartLayer Layer, Area Place, Area Part);
