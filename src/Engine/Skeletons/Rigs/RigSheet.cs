using System.Numerics;
using SkiaSharp;

namespace Eightfold.Engine;

/// <summary>Sprite sheet of a unit's parts, with a cell for each layer, so that a whole figure is drawn with one texture.</summary>
internal sealed class RigSheet
{
    /// <summary>
    /// Resolutions in pixels per unit of the drawing, at an output height of 1080. The high one is for figures that are
    /// larger than in a fight.
    /// </summary>
    private const float HighResolution = 1.2f, NormalResolution = 0.7f;

    /// <summary>Padding between two cells, in units of the drawing.</summary>
    private const float Padding = 4;

    private readonly List<CellBuilder> _cells = [];
    private readonly Dictionary<RigPart, PartImages> _images = [];

    /// <param name="rigParts">Parts of the unit. The same instances must be passed to <see cref="GetImages"/>.</param>
    public RigSheet(Atlas atlas, Rig rig, IReadOnlyList<RigPart> rigParts, Color glow, bool isHighResolution)
    {
        var painter = new PartPainter(rig, glow);
        var halo = Add(LightShapes.HaloArea, LightShapes.PaintHalo);
        var smear = Add(LightShapes.SmearArea, LightShapes.PaintSmear);
        var parts = new List<(RigPart Part, PartLayer Layer, CellBuilder Cell)>();
        foreach (var part in rigParts)
            foreach (var layer in Enum.GetValues<PartLayer>())
                if (painter.BoundsOf(part, layer) is { Width: > 0, Height: > 0 } area)
                    parts.Add((part, layer, Add(area, canvas => painter.Paint(canvas, part, layer))));

        var size = Pack();
        // The sheet of a whole rig only depends on the file and the glow colour, and can be cached on disk.
        Sprite = atlas.Add(new SpriteSource(
            new Sprite($"rigs/{rig.Name}", size), isHighResolution ? HighResolution : Math.Min(HighResolution, NormalResolution * rig.Scale), Paint,
            rigParts.Count > 1 ? rig.FullPath : null, variant: $"-{glow.Packed:X8}"));
        (Halo, Smear) = (halo.Build(size), smear.Build(size));
        foreach (var part in parts.GroupBy(p => p.Part))
            _images[part.Key] = new PartImages(Sprite, [.. part.Select(p => (p.Layer, p.Cell.Build(size)))]);
    }

    public Sprite Sprite { get; }

    /// <summary>A soft round light.</summary>
    public SheetCell Halo { get; }

    /// <summary>Motion smear of a weapon. The left edge is the newest, the upper edge the outermost.</summary>
    public SheetCell Smear { get; }

    /// <summary>Images of a part; empty if it has no drawing.</summary>
    public PartImages GetImages(RigPart part) => _images.GetValueOrDefault(part) ?? new PartImages(Sprite, []);

    private CellBuilder Add(Area area, Action<SKCanvas> paint)
    {
        var cell = new CellBuilder(area, paint);
        _cells.Add(cell);
        return cell;
    }

    /// <summary>Arranges the cells in rows, the highest first. Returns the size of the sheet.</summary>
    private Vector2 Pack()
    {
        _cells.Sort((a, b) => b.Area.Height.CompareTo(a.Area.Height));
        var squareWidth = MathF.Sqrt(_cells.Sum(cell => (cell.Area.Width + Padding) * (cell.Area.Height + Padding)) * 1.1f);
        var width = Math.Max(squareWidth, _cells.Max(cell => cell.Area.Width) + 2 * Padding);
        var position = new Vector2(Padding);
        var rowHeight = 0f;
        foreach (var cell in _cells)
        {
            if (position.X + cell.Area.Width + Padding > width)
            {
                position = new Vector2(Padding, position.Y + rowHeight + Padding);
                rowHeight = 0;
            }
            cell.Position = position;
            rowHeight = Math.Max(rowHeight, cell.Area.Height);
            position.X += cell.Area.Width + Padding;
        }
        return new Vector2(width, position.Y + rowHeight + Padding);
    }

    private void Paint(SKCanvas canvas)
    {
        foreach (var cell in _cells)
        {
            canvas.Save();
            canvas.Translate(cell.Position.X - cell.Area.Min.X, cell.Position.Y - cell.Area.Min.Y);
            canvas.ClipRect(SKRect.Create(cell.Area.Min.X, cell.Area.Min.Y, cell.Area.Width, cell.Area.Height));
            cell.Paint(canvas);
            canvas.Restore();
        }
    }

    /// <summary>A cell whose position on the sheet isn't final yet.</summary>
    private sealed record CellBuilder(Area Area, Action<SKCanvas> Paint)
    {
        public Vector2 Position { get; set; }

        public SheetCell Build(Vector2 size) => new(
            new Area(Area.Min.X, -Area.Max.Y, Area.Width, Area.Height),
            new Area(Position / size, Area.Size / size));
    }
}

/// <summary>An image on a sheet.</summary>
/// <param name="Area">Area relative to the part's joint, in units of the drawing, y up.</param>
/// <param name="SheetArea">Area on the sheet, 0 to 1, y down.</param>
internal readonly record struct SheetCell(Area Area, Area SheetArea)
{
    /// <summary>UV area on the texture that contains the sheet.</summary>
    public Area UvAreaOn(Sprite sheet) => new(sheet.UvArea.Min + SheetArea.Min * sheet.UvArea.Size, SheetArea.Size * sheet.UvArea.Size);
}

/// <summary>Images of a part, lowest layer first.</summary>
internal sealed record PartImages(Sprite Sheet, (PartLayer Layer, SheetCell Cell)[] Cells);
