using System.Numerics;

namespace Eightfold;

/// <summary>
/// Reads the text of a map. Letters that don't stand for ground have these meanings:
/// <code>
/// @  hero's start position        [  ]  arena with its barriers    ^  upper spawn position in an arena
/// %  opponent's start position    {  }  arena without barriers     !  position of an arena's boss
/// |  invisible boundary           *     hidden box                 +  hazard
/// -  barriers that close a shaft, from wall to wall
/// </code>
/// All other letters stand for objects. A capital letter mirrors the object.
/// </summary>
public sealed class MapPlan
{
    private const string Ground = "#=/\\()", Nothing = "~.";

    private readonly Tilemap _tiles;

    /// <summary>From bottom to top.</summary>
    private readonly string[] _rows;

    private readonly List<(char Letter, int X, int Y)> _marks = [];

    public MapPlan(Tilemap tiles)
    {
        _tiles = tiles;
        _rows = [.. tiles.Map.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries).Reverse()];
        for (var x = 0; x < Width; x++)
            for (var y = 0; y < _rows.Length; y++)
                if (!Nothing.Contains(this[x, y]) && !Ground.Contains(this[x, y]))
                    _marks.Add((this[x, y], x, y));
        Arenas = [.. _marks.Where(mark => mark.Letter is '[' or '{').Select(Enclose)];
    }

    /// <summary>X positions of the inner sides of the walls at both ends.</summary>
    public float Left => Corner(1, 0).X;

    /// <inheritdoc cref="Left"/>
    public float Right => Corner(Width - 1, 0).X;

    /// <summary>Arenas from left to right.</summary>
    public IReadOnlyList<MapArena> Arenas { get; }

    public IEnumerable<(char Letter, Vector2 Position)> Things =>
        _marks.Where(mark => char.IsLetter(mark.Letter)).Select(mark => (mark.Letter, Foot(mark.X, mark.Y)));

    private int Width => _rows.Max(row => row.Length);

    private char this[int x, int y] => x < _rows[y].Length ? _rows[y][x] : '.';

    /// <summary>Returns all positions of a letter, from left to right.</summary>
    public IEnumerable<Vector2> Find(char letter) => _marks.Where(mark => mark.Letter == letter).Select(mark => Foot(mark.X, mark.Y));

    /// <summary>Returns the position on the solid ground at an x coordinate, ignoring ledges.</summary>
    public Vector2 OnGround(float x)
    {
        var (column, y) = (ColumnAt(x), 0);
        while (y < _rows.Length && !Ground.Contains(this[column, y])) y++;
        while (y < _rows.Length && Ground.Contains(this[column, y])) y++;
        return new Vector2(x, Corner(0, y).Y);
    }

    /// <summary>Whether the map has no ground at an x coordinate.</summary>
    public bool IsHole(float x) => !_rows.Any(row => ColumnAt(x) < row.Length && Ground.Contains(row[ColumnAt(x)]));

    private int ColumnAt(float x) => Math.Clamp(_tiles.CellAt(new Vector2(x, 0)).X, 0, Width - 1);

    private MapArena Enclose((char Letter, int X, int Y) start)
    {
        var end = _marks.Find(mark => mark.X > start.X && mark.Letter == (start.Letter == '[' ? ']' : '}'));
        var high = _marks.Where(mark => mark.Letter == '^' && mark.X > start.X && mark.X < end.X).Select(mark => Foot(mark.X, mark.Y));
        var throne = _marks.Where(mark => mark.Letter == '!' && mark.X > start.X && mark.X < end.X).Select(mark => (float?)Foot(mark.X, 0).X).FirstOrDefault();
        var (left, right) = (Foot(start.X, 0).X, Foot(end.X, 0).X);
        MapBarrier[] gates = start.Letter == '[' ? [new MapBarrier(OnGround(left)), new MapBarrier(OnGround(right))] : [];
        return new MapArena(left, right, [.. gates, .. Cover(start.X, end.X)], throne, [.. high]);
    }

    /// <summary>Returns the two horizontal barriers that close a shaft. They come out of its walls and meet in the middle.</summary>
    private IEnumerable<MapBarrier> Cover(int from, int to)
    {
        var lid = _marks.FindAll(mark => mark.Letter == '-' && mark.X >= from && mark.X <= to);
        if (lid is not [var first, .., var last]) return [];
        var (left, right) = (Corner(first.X, first.Y), Corner(last.X + 1, last.Y));
        var (up, reach) = (new Vector2(0, _tiles.CellSize / 2), (right.X - left.X) / 2);
        return [new MapBarrier(left + up, -90, reach), new MapBarrier(right + up, 90, reach)];
    }

    private Vector2 Foot(int x, int y) => Corner(x, y) + new Vector2(_tiles.CellSize / 2, 0);

    private Vector2 Corner(int x, int y) => _tiles.CenterOf(x, y) - new Vector2(_tiles.CellSize / 2);
}

/// <summary>Area in which the hero has to defeat waves of enemies.</summary>
/// <param name="Barriers">The left and the right barrier, then those that close a shaft. Empty for an open arena.</param>
/// <param name="Throne">X position of the boss; null for none.</param>
/// <param name="HighPlaces">Upper spawn positions, on ledges or in the air.</param>
public sealed record MapArena(float Left, float Right, IReadOnlyList<MapBarrier> Barriers, float? Throne, IReadOnlyList<Vector2> HighPlaces)
{
    public float Middle => (Left + Right) / 2;

    public bool IsClosed => Barriers.Count > 0;

    /// <summary>Y position of the barriers that close the shaft; null for none.</summary>
    public float? Lid => Barriers.FirstOrDefault(barrier => barrier.Degrees != 0)?.Foot.Y;
}

/// <summary>Barrier that rises from the ground or, if rotated, comes out of a wall.</summary>
/// <param name="Foot">Position at which it leaves the ground or wall.</param>
/// <param name="Reach">Length of the barrier; 0 for the default.</param>
public sealed record MapBarrier(Vector2 Foot, float Degrees = 0, float Reach = 0);
