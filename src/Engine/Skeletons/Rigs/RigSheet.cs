using System.Numerics;
using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>
/// All parts of a unit painted side by side into one picture, a cell for each layer, so that a whole figure is drawn
/// with one texture.
/// </summary>
internal sealed class RigSheet
{
    /// <summary>
    /// Pixels for one unit of the drawing at an output of 1080 lines: enough for a figure as high as the window, or for
    /// one that fights.
    /// </summary>
    private const float Fine = 1.2f, Usual = 0.7f;

    /// <summary>Room between two cells, in units of the drawing.</summary>
    private const float Gap = 4;

    private readonly List<Spot> _spots = [];
    private readonly Dictionary<RigPart, PartLook> _looks = [];

    /// <param name="drawings">Of the unit; the same ones that are looked up later.</param>
    public RigSheet(Atlas atlas, Rig rig, IReadOnlyList<RigPart> drawings, Color glow, bool isFine)
    {
        var painter = new PartPainter(rig, glow);
        var halo = Add(SoftShapes.HaloArea, SoftShapes.PaintHalo);
        var smear = Add(SoftShapes.SmearArea, SoftShapes.PaintSmear);
        var parts = new List<(RigPart Part, PartLayer Layer, Spot Spot)>();
        foreach (var part in drawings)
            foreach (var layer in Enum.GetValues<PartLayer>())
                if (painter.AreaOf(part, layer) is { Width: > 0, Height: > 0 } area)
                    parts.Add((part, layer, Add(area, canvas => painter.Paint(canvas, part, layer))));

        var size = Pack();
        // In its own colours it depends on the file alone, and can be kept.
        Sprite = atlas.Add(new Sprite($"rigs/{rig.Name}", size), Paint, isFine ? Fine : Math.Min(Fine, Usual * rig.Size),
            glow == rig.Glow && drawings.Count > 1 ? rig.FullPath : null);
        (Halo, Smear) = (halo.Cell(size), smear.Cell(size));
        foreach (var part in parts.GroupBy(p => p.Part))
            _looks[part.Key] = new PartLook(part.Key, Sprite, [.. part.Select(p => (p.Layer, p.Spot.Cell(size)))]);
    }

    public Sprite Sprite { get; }

    /// <summary>A soft round light.</summary>
    public SheetCell Halo { get; }

    /// <summary>From the blade's edge (left) to where it came from (right), the outer edge above.</summary>
    public SheetCell Smear { get; }

    /// <summary>What to draw for a part; one without a drawing has nothing.</summary>
    public PartLook Look(RigPart part) => _looks.GetValueOrDefault(part) ?? new PartLook(part, Sprite, []);

    private Spot Add(Area area, Action<SKCanvas> paint)
    {
        var spot = new Spot(area, paint);
        _spots.Add(spot);
        return spot;
    }

    /// <summary>Sets the cells in rows, the highest first; answers the size of the picture.</summary>
    private Vector2 Pack()
    {
        _spots.Sort((a, b) => b.Area.Height.CompareTo(a.Area.Height));
        var square = MathF.Sqrt(_spots.Sum(spot => (spot.Area.Width + Gap) * (spot.Area.Height + Gap)) * 1.1f);
        var width = Math.Max(square, _spots.Max(spot => spot.Area.Width) + 2 * Gap);
        var at = new Vector2(Gap);
        var row = 0f;
        foreach (var spot in _spots)
        {
            if (at.X + spot.Area.Width + Gap > width)
            {
                at = new Vector2(Gap, at.Y + row + Gap);
                row = 0;
            }
            spot.At = at;
            row = Math.Max(row, spot.Area.Height);
            at.X += spot.Area.Width + Gap;
        }
        return new Vector2(width, at.Y + row + Gap);
    }

    private void Paint(SKCanvas canvas)
    {
        foreach (var spot in _spots)
        {
            canvas.Save();
            canvas.Translate(spot.At.X - spot.Area.Min.X, spot.At.Y - spot.Area.Min.Y);
            canvas.ClipRect(SKRect.Create(spot.Area.Min.X, spot.Area.Min.Y, spot.Area.Width, spot.Area.Height));
            spot.Paint(canvas);
            canvas.Restore();
        }
    }

    /// <summary>A cell on its way to its place.</summary>
    private sealed record Spot(Area Area, Action<SKCanvas> Paint)
    {
        public Vector2 At { get; set; }

        public SheetCell Cell(Vector2 size) => new(
            new Area(Area.Min.X, -Area.Max.Y, Area.Width, Area.Height),
            new Area(At / size, Area.Size / size));
    }
}

/// <summary>A picture on a sheet.</summary>
/// <param name="Place">What it covers in its part's space, y up.</param>
/// <param name="Part">Its part of the sheet, 0 to 1, y down.</param>
internal readonly record struct SheetCell(Area Place, Area Part)
{
    /// <summary>Its part of the texture that the sheet lies on.</summary>
    public Area On(Sprite sheet) => new(sheet.Part.Min + Part.Min * sheet.Part.Size, Part.Size * sheet.Part.Size);
}

/// <summary>What is drawn for a part, lowest layer first.</summary>
internal sealed record PartLook(RigPart Drawing, Sprite Sheet, (PartLayer Layer, SheetCell Cell)[] Cells);
