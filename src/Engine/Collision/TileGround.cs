using System.Numerics;

namespace Eightfold.Engine;

/// <summary>Merges the solid cells of a tile map into few convex parts, and into outlines. The unit of length is one cell.</summary>
internal sealed class TileGround
{
    private readonly HashSet<(int X, int Y)> _fullCells = [];
    private readonly List<Vector2[]> _partialCells = [];

    public TileGround(IEnumerable<TileCell> cells)
    {
        foreach (var (x, y, outline, _) in cells)
        {
            if (outline is null) _fullCells.Add((x, y));
            else _partialCells.Add(MakeCounterClockwise(Array.ConvertAll(outline, point => point + new Vector2(x, y))));
        }
    }

    /// <summary>Merges the full cells into rectangles, first as wide and then as high as possible. Partly solid cells are kept as they are.</summary>
    public List<Vector2[]> ConvexParts()
    {
        var parts = new List<Vector2[]>(_partialCells);
        var remaining = new HashSet<(int X, int Y)>(_fullCells);
        foreach (var (x, y) in _fullCells.OrderBy(cell => cell.Y).ThenBy(cell => cell.X))
        {
            if (!remaining.Contains((x, y))) continue;
            var (right, top) = (x + 1, y + 1);
            while (remaining.Contains((right, y))) right++;
            while (Enumerable.Range(x, right - x).All(column => remaining.Contains((column, top)))) top++;
            remaining.RemoveWhere(cell => cell.X >= x && cell.X < right && cell.Y >= y && cell.Y < top);
            parts.Add([new(x, y), new(right, y), new(right, top), new(x, top)]);
        }
        return parts;
    }

    /// <summary>
    /// Returns the closed outlines, with the ground on their left and the first point repeated. A straight edge is a
    /// single line, however many cells it spans.
    /// </summary>
    public List<Vector2[]> Outlines()
    {
        var edges = OuterEdges();
        var outlines = new List<Vector2[]>();
        while (edges.Count > 0) outlines.Add(Simplify(TakeOutline(edges, edges.Keys.First())));
        return outlines;
    }

    private static List<Vector2> TakeOutline(Dictionary<Vector2, List<Vector2>> edges, Vector2 position)
    {
        var line = new List<Vector2>();
        while (edges.TryGetValue(position, out var ends))
        {
            line.Add(position);
            if (ends.Count == 1) edges.Remove(position);
            position = ends[^1];
            ends.RemoveAt(ends.Count - 1);
        }
        return line;
    }

    /// <summary>Edges on the outside of the ground, by their starting point. Edges between two cells cancel out.</summary>
    private Dictionary<Vector2, List<Vector2>> OuterEdges()
    {
        var edges = new Dictionary<Vector2, List<Vector2>>();
        // An edge between two solid cells occurs twice, once in each direction, and has to be dropped. So on each grid
        // line, an edge in the direction of the axis counts +1, and one against it −1. Where the sum is 0, there is no
        // outer edge. The dictionaries contain, for each grid line, the positions at which the sum changes, and the
        // change.
        var horizontalLines = new Dictionary<float, SortedDictionary<float, int>>();
        var verticalLines = new Dictionary<float, SortedDictionary<float, int>>();
        foreach (var outline in _fullCells.Select(GetSquareOutline).Concat(_partialCells))
        {
            for (var i = 0; i < outline.Length; i++)
            {
                var (from, to) = (outline[i], outline[(i + 1) % outline.Length]);
                if (from.Y == to.Y && float.IsInteger(from.Y)) AddEdge(horizontalLines, from.Y, from.X, to.X);
                else if (from.X == to.X && float.IsInteger(from.X)) AddEdge(verticalLines, from.X, from.Y, to.Y);
                else Add(from, to);
            }
        }
        foreach (var (y, sumChanges) in horizontalLines) EmitEdges(sumChanges, (from, to) => Add(new Vector2(from, y), new Vector2(to, y)));
        foreach (var (x, sumChanges) in verticalLines) EmitEdges(sumChanges, (from, to) => Add(new Vector2(x, from), new Vector2(x, to)));
        return edges;

        void Add(Vector2 from, Vector2 to)
        {
            if (!edges.TryGetValue(from, out var ends)) edges[from] = ends = [];
            ends.Add(to);
        }
    }

    /// <summary>Adds an edge on a grid line: +1 in the direction of the axis, −1 against it.</summary>
    private static void AddEdge(Dictionary<float, SortedDictionary<float, int>> lines, float line, float from, float to)
    {
        if (!lines.TryGetValue(line, out var sumChanges)) lines[line] = sumChanges = [];
        sumChanges[from] = sumChanges.GetValueOrDefault(from) + 1;
        sumChanges[to] = sumChanges.GetValueOrDefault(to) - 1;
    }

    /// <summary>Calls <paramref name="add"/> for each edge on a grid line that remains after opposite edges have cancelled out.</summary>
    private static void EmitEdges(SortedDictionary<float, int> sumChanges, Action<float, float> add)
    {
        var (last, sum) = (0f, 0);
        foreach (var (position, change) in sumChanges)
        {
            if (sum > 0) add(last, position);
            else if (sum < 0) add(position, last);
            last = position;
            sum += change;
        }
    }

    private static Vector2[] Simplify(List<Vector2> line)
    {
        var corners = new List<Vector2>();
        for (var i = 0; i < line.Count; i++)
        {
            var (previous, position, next) = (line[(i + line.Count - 1) % line.Count], line[i], line[(i + 1) % line.Count]);
            if (MathF.Abs(ColliderShape.Cross(position - previous, next - position)) > 1e-5f) corners.Add(position);
        }
        return [.. corners, corners[0]];
    }

    private static Vector2[] GetSquareOutline((int X, int Y) cell) =>
        [new(cell.X, cell.Y), new(cell.X + 1, cell.Y), new(cell.X + 1, cell.Y + 1), new(cell.X, cell.Y + 1)];

    private static Vector2[] MakeCounterClockwise(Vector2[] outline)
    {
        if (ColliderShape.TwiceArea(outline) < 0) Array.Reverse(outline);
        return outline;
    }
}
