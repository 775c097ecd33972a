using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Joins the cells of a map: into few convex parts, and into the lines around them. Measured in cells.</summary>
internal sealed class TileGround
{
    private readonly HashSet<(int X, int Y)> _full = [];
    private readonly List<Vector2[]> _pieces = [];

    public TileGround(IEnumerable<TileCell> cells)
    {
        foreach (var (x, y, outline, _) in cells)
        {
            if (outline is null) _full.Add((x, y));
            else _pieces.Add(CounterClockwise(Array.ConvertAll(outline, point => point + new Vector2(x, y))));
        }
    }

    /// <summary>Rectangles for the full cells, as wide and then as high as they get, and the other cells as they are.</summary>
    public List<Vector2[]> Parts()
    {
        var parts = new List<Vector2[]>(_pieces);
        var left = new HashSet<(int X, int Y)>(_full);
        foreach (var (x, y) in _full.OrderBy(cell => cell.Y).ThenBy(cell => cell.X))
        {
            if (!left.Contains((x, y))) continue;
            var (right, top) = (x + 1, y + 1);
            while (left.Contains((right, y))) right++;
            while (Enumerable.Range(x, right - x).All(column => left.Contains((column, top)))) top++;
            left.RemoveWhere(cell => cell.X >= x && cell.X < right && cell.Y >= y && cell.Y < top);
            parts.Add([new(x, y), new(right, y), new(right, top), new(x, top)]);
        }
        return parts;
    }

    /// <summary>
    /// Closed lines with the ground on their left, the first point repeated. Straight stretches are one line, whatever
    /// cells they cross.
    /// </summary>
    public List<Vector2[]> Outlines()
    {
        var sides = OuterSides();
        var outlines = new List<Vector2[]>();
        while (sides.Count > 0) outlines.Add(WithoutStraightCorners(TakeLine(sides, sides.Keys.First())));
        return outlines;
    }

    private static List<Vector2> TakeLine(Dictionary<Vector2, List<Vector2>> sides, Vector2 at)
    {
        var line = new List<Vector2>();
        while (sides.TryGetValue(at, out var ends))
        {
            line.Add(at);
            if (ends.Count == 1) sides.Remove(at);
            at = ends[^1];
            ends.RemoveAt(ends.Count - 1);
        }
        return line;
    }

    /// <summary>What is left of all sides once those between two cells have cancelled out, by where they start.</summary>
    private Dictionary<Vector2, List<Vector2>> OuterSides()
    {
        var sides = new Dictionary<Vector2, List<Vector2>>();
        // Cells meet on the lines of the grid: each such line notes how much ground lies on its one side and its other.
        var across = new Dictionary<float, SortedDictionary<float, int>>();
        var upward = new Dictionary<float, SortedDictionary<float, int>>();
        foreach (var piece in _full.Select(Square).Concat(_pieces))
        {
            for (var i = 0; i < piece.Length; i++)
            {
                var (from, to) = (piece[i], piece[(i + 1) % piece.Length]);
                if (from.Y == to.Y && float.IsInteger(from.Y)) Note(across, from.Y, from.X, to.X);
                else if (from.X == to.X && float.IsInteger(from.X)) Note(upward, from.X, from.Y, to.Y);
                else Add(from, to);
            }
        }
        foreach (var (y, changes) in across) Cut(changes, (from, to) => Add(new Vector2(from, y), new Vector2(to, y)));
        foreach (var (x, changes) in upward) Cut(changes, (from, to) => Add(new Vector2(x, from), new Vector2(x, to)));
        return sides;

        void Add(Vector2 from, Vector2 to)
        {
            if (!sides.TryGetValue(from, out var ends)) sides[from] = ends = [];
            ends.Add(to);
        }
    }

    /// <summary>Counts a side that runs along a line: 1 where it runs up the axis, −1 where it runs down.</summary>
    private static void Note(Dictionary<float, SortedDictionary<float, int>> lines, float line, float from, float to)
    {
        if (!lines.TryGetValue(line, out var changes)) lines[line] = changes = [];
        changes[from] = changes.GetValueOrDefault(from) + 1;
        changes[to] = changes.GetValueOrDefault(to) - 1;
    }

    private static void Cut(SortedDictionary<float, int> changes, Action<float, float> add)
    {
        var (last, count) = (0f, 0);
        foreach (var (place, change) in changes)
        {
            if (count > 0) add(last, place);
            else if (count < 0) add(place, last);
            last = place;
            count += change;
        }
    }

    private static Vector2[] WithoutStraightCorners(List<Vector2> line)
    {
        var corners = new List<Vector2>();
        for (var i = 0; i < line.Count; i++)
        {
            var (before, at, after) = (line[(i + line.Count - 1) % line.Count], line[i], line[(i + 1) % line.Count]);
            if (MathF.Abs(ColliderShape.Cross(at - before, after - at)) > 1e-5f) corners.Add(at);
        }
        return [.. corners, corners[0]];
    }

    private static Vector2[] Square((int X, int Y) cell) =>
        [new(cell.X, cell.Y), new(cell.X + 1, cell.Y), new(cell.X + 1, cell.Y + 1), new(cell.X, cell.Y + 1)];

    private static Vector2[] CounterClockwise(Vector2[] outline)
    {
        if (ColliderShape.TwiceArea(outline) < 0) Array.Reverse(outline);
        return outline;
    }
}
