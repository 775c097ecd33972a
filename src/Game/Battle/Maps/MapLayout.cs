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
public sealed class MapLayout
{
    private const string GroundLetters = "#=/\\()", EmptyLetters = "~.";

    private readonly Tilemap _tiles;

    /// <summary>Rows of the text map, from bottom to top.</summary>
    private readonly string[] _rows;

    private readonly List<(char Letter, int X, int Y)> _markers = [];

    public MapLayout(Tilemap tiles)
    {
        _tiles = tiles;
        _rows = [.. tiles.Map.Split('\n', StringSplitOptions.TrimEntries | StringSplitOptions.RemoveEmptyEntries).Reverse()];
        for (var x = 0; x < Width; x++)
            for (var y = 0; y < _rows.Length; y++)
                if (!EmptyLetters.Contains(this[x, y]) && !GroundLetters.Contains(this[x, y]))
                    _markers.Add((this[x, y], x, y));
        Arenas = [.. _markers.Where(marker => marker.Letter is '[' or '{').Select(CreateArena)];
    }

    /// <summary>X positions of the inner sides of the walls at both ends.</summary>
    public float Left => BottomLeft(1, 0).X;

    /// <inheritdoc cref="Left"/>
    public float Right => BottomLeft(Width - 1, 0).X;

    /// <summary>Arenas from left to right.</summary>
    public IReadOnlyList<MapArena> Arenas { get; }

    public IEnumerable<(char Letter, Vector2 Position)> Objects =>
        _markers.Where(marker => char.IsLetter(marker.Letter)).Select(marker => (marker.Letter, BottomCenter(marker.X, marker.Y)));

    /// <summary>Y position of the lowest solid ground.</summary>
    public float LowestGround => Enumerable.Range(1, Width - 2).Min(x => GroundAt(_tiles.CenterOf(x, 0).X).Y);

    private int Width => _rows.Max(row => row.Length);

    private char this[int x, int y] => x < _rows[y].Length ? _rows[y][x] : '.';

    /// <summary>Returns all positions of a letter, from left to right.</summary>
    public IEnumerable<Vector2> Find(char letter) => _markers.Where(marker => marker.Letter == letter).Select(marker => BottomCenter(marker.X, marker.Y));

    /// <summary>
    /// Returns the position on the solid ground at an x coordinate, ignoring ledges. On a slope, returns the upper edge
    /// of its cell. Over a hole, returns the top of the map.
    /// </summary>
    public Vector2 GroundAt(float x)
    {
        var (column, y) = (ColumnAt(x), 0);
        while (y < _rows.Length && !GroundLetters.Contains(this[column, y])) y++;
        while (y < _rows.Length && GroundLetters.Contains(this[column, y])) y++;
        return new Vector2(x, BottomLeft(0, y).Y);
    }

    /// <summary>Whether the map has no ground at an x coordinate.</summary>
    public bool IsHole(float x) => !_rows.Any(row => ColumnAt(x) < row.Length && GroundLetters.Contains(row[ColumnAt(x)]));

    private int ColumnAt(float x) => Math.Clamp(_tiles.CellAt(new Vector2(x, 0)).X, 0, Width - 1);

    private MapArena CreateArena((char Letter, int X, int Y) start)
    {
        var end = _markers.Find(marker => marker.X > start.X && marker.Letter == (start.Letter == '[' ? ']' : '}'));
        var markers = _markers.FindAll(marker => marker.X > start.X && marker.X < end.X);
        var upperPositions = markers.Where(marker => marker.Letter == '^').Select(marker => BottomCenter(marker.X, marker.Y));
        var bossX = markers.Where(marker => marker.Letter == '!').Select(marker => (float?)BottomCenter(marker.X, 0).X).FirstOrDefault();
        var (left, right) = (BottomCenter(start.X, 0).X, BottomCenter(end.X, 0).X);
        // Over a hole, a barrier would hang in the air. The wall at the end of the map closes the arena there.
        var sideBarriers = start.Letter == '[' ? new[] { left, right }.Where(x => !IsHole(x)).Select(x => new MapBarrier(GroundAt(x))) : [];
        return new MapArena(left, right, [.. sideBarriers, .. ShaftBarriers(start.X, end.X)], bossX, [.. upperPositions]);
    }

    /// <summary>Returns the two horizontal barriers that close a shaft. They come out of its walls and meet in the middle.</summary>
    private IEnumerable<MapBarrier> ShaftBarriers(int firstColumn, int lastColumn)
    {
        var shaftBarrierMarkers = _markers.FindAll(marker => marker.Letter == '-' && marker.X >= firstColumn && marker.X <= lastColumn);
        if (shaftBarrierMarkers is not [var first, .., var last]) return [];
        var (left, right) = (BottomLeft(first.X, first.Y), BottomLeft(last.X + 1, last.Y));
        var (halfCell, length) = (new Vector2(0, _tiles.CellSize / 2), (right.X - left.X) / 2);
        return [new MapBarrier(left + halfCell, -90, length), new MapBarrier(right + halfCell, 90, length)];
    }

    private Vector2 BottomCenter(int x, int y) => BottomLeft(x, y) + new Vector2(_tiles.CellSize / 2, 0);

    private Vector2 BottomLeft(int x, int y) => _tiles.CenterOf(x, y) - new Vector2(_tiles.CellSize / 2);
}

/// <summary>Area in which the hero has to defeat waves of enemies.</summary>
/// <param name="Barriers">The left and the right barrier, except over holes, then those that close a shaft. Empty for an open arena.</param>
/// <param name="BossX">X position of the boss; null for none.</param>
/// <param name="UpperPositions">Upper spawn positions, on ledges or in the air.</param>
public sealed record MapArena(float Left, float Right, IReadOnlyList<MapBarrier> Barriers, float? BossX, IReadOnlyList<Vector2> UpperPositions)
{
    public float Middle => (Left + Right) / 2;

    public bool IsClosed => Barriers.Count > 0;

    /// <summary>Y position of the barriers that close the shaft; null for none.</summary>
    public float? ShaftBarrierY => Barriers.FirstOrDefault(barrier => barrier.Degrees != 0)?.Position.Y;
}

/// <summary>Barrier that rises from the ground or, if rotated, comes out of a wall.</summary>
/// <param name="Position">Position at which it leaves the ground or wall.</param>
/// <param name="Length">Length of the barrier; 0 for the default.</param>
public sealed record MapBarrier(Vector2 Position, float Degrees = 0, float Length = 0);
