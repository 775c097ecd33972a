using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Interprets the letters of a <see cref="Tilemap"/>: which tile each cell shows, and which part of the cell is solid.</summary>
internal sealed class TileGrid
{
    private const int GentleSlopeCells = 3;

    /// <summary>Length of the horizontal part at each end of a gentle slope, in cells.</summary>
    private const float GentleSlopeFlatCells = 0.293f;

    private readonly string[] _rows;

    public TileGrid(string map)
    {
        _rows = [.. map.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries).Reverse()];
        Width = _rows.Length == 0 ? 0 : _rows.Max(row => row.Length);
    }

    public int Width { get; }

    public int Height => _rows.Length;

    /// <summary>
    /// Letter of a cell. Cells above the map are empty. Below and beside the map, the outermost cells repeat, so that
    /// the ground never looks cut off.
    /// </summary>
    private char this[int x, int y]
    {
        get
        {
            if (Width == 0 || y >= Height) return '.';
            var row = _rows[Math.Max(y, 0)];
            x = Math.Clamp(x, 0, Width - 1);
            return x < row.Length ? row[x] : '.';
        }
    }

    /// <summary>Returns the tiles to draw: their cells, the names of their images, and their layers from back to front.</summary>
    public IEnumerable<(int X, int Y, string ImageName, int Layer)> Tiles()
    {
        for (var y = 0; y < Height; y++)
        {
            for (var x = 0; x < Width; x++)
            {
                var letter = this[x, y];
                if (letter == '~') yield return (x, y, "hole_deep", 0);
                if (letter == '#' && !IsUnderSlope(x, y)) yield return (x, y, GroundTile(x, y), 1);
                // The sprite of a slope also covers the cell beneath it.
                if (letter == '/') yield return (x, y - 1, "slope_up_45", 2);
                if (letter == '\\') yield return (x, y - 1, "slope_down_45", 2);
                if (letter == '(' && IndexInSlope(x, y) == 0) yield return (x, y - 1, "slope_up_22", 2);
                if (letter == ')' && IndexInSlope(x, y) == 0) yield return (x, y - 1, "slope_down_22", 2);
                if (letter == '=') yield return (x, y, PlatformTile(x, y), 3);
            }
        }
    }

    public IEnumerable<TileCell> SolidCells()
    {
        for (var y = 0; y < Height; y++)
            for (var x = 0; x < Width; x++)
                switch (this[x, y])
                {
                    case '#':
                        yield return new TileCell(x, y);
                        break;
                    case '/':
                        yield return new TileCell(x, y, [new(0, 0), new(1, 0), new(1, 1)]);
                        break;
                    case '\\':
                        yield return new TileCell(x, y, [new(0, 0), new(1, 0), new(0, 1)]);
                        break;
                    case '(':
                        yield return new TileCell(x, y, GentleSlope(IndexInSlope(x, y)));
                        break;
                    case ')':
                        yield return new TileCell(x, y, Mirror(GentleSlope(GentleSlopeCells - 1 - IndexInSlope(x, y))));
                        break;
                    case '=':
                        yield return new TileCell(x, y, [new(0, 0.8f), new(1, 0.8f), new(1, 1), new(0, 1)], IsPlatform: true);
                        break;
                }
    }

    private bool IsSolid(int x, int y) => this[x, y] is '#' or '/' or '\\' or '(' or ')';

    private bool IsUnderSlope(int x, int y) => this[x, y + 1] is '/' or '\\' or '(' or ')';

    private string GroundTile(int x, int y)
    {
        var (left, right) = (IsSolid(x - 1, y), IsSolid(x + 1, y));
        if (!IsSolid(x, y + 1))
        {
            // The tile beside a hole has an overhang, because the inside of the hole is visible.
            if (!left) return IsHole(x - 1, y) ? "hole_right" : "top_left";
            if (!right) return IsHole(x + 1, y) ? "hole_left" : "top_right";
            return PickVariant("top", x, y, 4);
        }
        if (!left) return PickVariant("wall_left", x, y, 2);
        if (!right) return PickVariant("wall_right", x, y, 2);
        // Inner corner, where a floor meets a wall.
        if (this[x, y + 1] == '#' && !IsSolid(x - 1, y + 1)) return "corner_left";
        if (this[x, y + 1] == '#' && !IsSolid(x + 1, y + 1)) return "corner_right";
        return PickVariant("fill", x, y, 4);
    }

    private bool IsHole(int x, int y)
    {
        for (; y >= 0; y--)
            if (this[x, y] == '~')
                return true;
        return false;
    }

    private string PlatformTile(int x, int y) =>
        this[x - 1, y] != '=' ? "platform_left" : this[x + 1, y] != '=' ? "platform_right" : "platform_middle";

    /// <summary>Index of the cell within its slope, from the left.</summary>
    private int IndexInSlope(int x, int y)
    {
        var firstX = x;
        while (firstX > 0 && this[firstX - 1, y] == this[x, y]) firstX--;
        return (x - firstX) % GentleSlopeCells;
    }

    private static string PickVariant(string piece, int x, int y, int variants)
    {
        var pick = (uint)(x * 73856093 ^ y * 19349663) / 7 % variants;
        return pick == 0 ? piece : $"{piece}_{pick + 1}";
    }

    private static Vector2[] GentleSlope(int cellIndex)
    {
        var (from, to) = (Rise(cellIndex), Rise(cellIndex + 1));
        return cellIndex switch
        {
            0 => [new(GentleSlopeFlatCells, 0), new(1, 0), new(1, to)],
            GentleSlopeCells - 1 => [new(0, 0), new(1, 0), new(1, 1), new(1 - GentleSlopeFlatCells, 1), new(0, from)],
            _ => [new(0, 0), new(1, 0), new(1, to), new(0, from)],
        };

        static float Rise(float distance) => Math.Clamp((distance - GentleSlopeFlatCells) / (GentleSlopeCells - 2 * GentleSlopeFlatCells), 0, 1);
    }

    /// <summary>Mirrors an outline. Its points are reversed to remain counter-clockwise.</summary>
    private static Vector2[] Mirror(Vector2[] outline)
    {
        var mirrored = Array.ConvertAll(outline, point => new Vector2(1 - point.X, point.Y));
        Array.Reverse(mirrored);
        return mirrored;
    }
}
