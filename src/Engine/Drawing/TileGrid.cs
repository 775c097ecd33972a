using System.Numerics;

namespace Eightfold.Engine;

/// <summary>The letters of a <see cref="Tilemap"/>: which piece each of them shows, and what of it is solid.</summary>
internal sealed class TileGrid
{
    private const int GentleLength = 3;

    /// <summary>A gentle slope has a short level foot and head.</summary>
    private const float GentleFoot = 0.293f;

    private readonly string[] _rows;

    public TileGrid(string map)
    {
        _rows = [.. map.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries).Reverse()];
        Width = _rows.Length == 0 ? 0 : _rows.Max(row => row.Length);
    }

    public int Width { get; }

    public int Height => _rows.Length;

    /// <summary>Nothing is above the map; below and beside it its outermost cells go on, so that it never looks cut off.</summary>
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

    public IEnumerable<(int X, int Y, string Piece, int Layer)> Tiles()
    {
        for (var y = 0; y < Height; y++)
        {
            for (var x = 0; x < Width; x++)
            {
                var letter = this[x, y];
                if (letter == '~') yield return (x, y, "hole_deep", 0);
                if (letter == '#' && !IsUnderSlope(x, y)) yield return (x, y, Ground(x, y), 1);
                // Slopes cover the cell beneath them too.
                if (letter == '/') yield return (x, y - 1, "slope_up_45", 2);
                if (letter == '\\') yield return (x, y - 1, "slope_down_45", 2);
                if (letter == '(' && Step(x, y) == 0) yield return (x, y - 1, "slope_up_22", 2);
                if (letter == ')' && Step(x, y) == 0) yield return (x, y - 1, "slope_down_22", 2);
                if (letter == '=') yield return (x, y, Platform(x, y), 3);
            }
        }
    }

    public IEnumerable<TileCell> Solid()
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
                        yield return new TileCell(x, y, Gentle(Step(x, y)));
                        break;
                    case ')':
                        yield return new TileCell(x, y, Mirror(Gentle(GentleLength - 1 - Step(x, y))));
                        break;
                    case '=':
                        yield return new TileCell(x, y, [new(0, 0.8f), new(1, 0.8f), new(1, 1), new(0, 1)], IsPlatform: true);
                        break;
                }
    }

    private bool IsSolid(int x, int y) => this[x, y] is '#' or '/' or '\\' or '(' or ')';

    private bool IsUnderSlope(int x, int y) => this[x, y + 1] is '/' or '\\' or '(' or ')';

    private string Ground(int x, int y)
    {
        var (left, right) = (IsSolid(x - 1, y), IsSolid(x + 1, y));
        if (!IsSolid(x, y + 1))
        {
            // A hole has an overhang where its depth can be seen.
            if (!left) return IsHole(x - 1, y) ? "hole_right" : "top_left";
            if (!right) return IsHole(x + 1, y) ? "hole_left" : "top_right";
            return Vary("top", x, y, 4);
        }
        if (!left) return Vary("wall_left", x, y, 2);
        if (!right) return Vary("wall_right", x, y, 2);
        // A floor that runs into a wall.
        if (this[x, y + 1] == '#' && !IsSolid(x - 1, y + 1)) return "corner_left";
        if (this[x, y + 1] == '#' && !IsSolid(x + 1, y + 1)) return "corner_right";
        return Vary("fill", x, y, 4);
    }

    private bool IsHole(int x, int y)
    {
        for (; y >= 0; y--)
            if (this[x, y] == '~')
                return true;
        return false;
    }

    private string Platform(int x, int y) =>
        this[x - 1, y] != '=' ? "platform_left" : this[x + 1, y] != '=' ? "platform_right" : "platform_middle";

    /// <summary>Which cell of its slope it is, from the left.</summary>
    private int Step(int x, int y)
    {
        var first = x;
        while (first > 0 && this[first - 1, y] == this[x, y]) first--;
        return (x - first) % GentleLength;
    }

    private static string Vary(string piece, int x, int y, int variants)
    {
        var pick = (uint)(x * 73856093 ^ y * 19349663) / 7 % variants;
        return pick == 0 ? piece : $"{piece}_{pick + 1}";
    }

    private static Vector2[] Gentle(int step)
    {
        var (from, to) = (Rise(step), Rise(step + 1));
        return step switch
        {
            0 => [new(GentleFoot, 0), new(1, 0), new(1, to)],
            GentleLength - 1 => [new(0, 0), new(1, 0), new(1, 1), new(1 - GentleFoot, 1), new(0, from)],
            _ => [new(0, 0), new(1, 0), new(1, to), new(0, from)],
        };

        static float Rise(float way) => Math.Clamp((way - GentleFoot) / (GentleLength - 2 * GentleFoot), 0, 1);
    }

    /// <summary>Turned round, so that its corners still run against the clock.</summary>
    private static Vector2[] Mirror(Vector2[] outline)
    {
        var mirrored = Array.ConvertAll(outline, point => new Vector2(1 - point.X, point.Y));
        Array.Reverse(mirrored);
        return mirrored;
    }
}
