/*
 * Samples the floors of a campaign map in narrow columns and treats them as a directed graph,
 * whose edges are the moves of a walking unit or a hero. Each test first calls FindFloors, which
 * creates the map and fills the shared column list that the other helpers read. FindReachable then
 * searches the graph with the move function it is given. One test searches with hero moves,
 * forwards and backwards; the other lets enemies walk from their spawn points and then examines
 * the raised barriers.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Path search on every campaign map: each position has to be reachable, and must not be a dead end.</summary>
public sealed class MapReachabilityTests : IDisposable
{
    /// <summary>Horizontal distance between the examined columns, and the maximum height difference when walking to the next one.</summary>
    private const float ColumnSpacing = 0.32f, MaxStepHeight = 0.36f;

    /// <summary>Height and distance that a hero can always cover with a double jump, without a dash.</summary>
    private const float JumpHeight = 5.4f, JumpLength = 4;

    private const float BarrierHeight = 14, MapMargin = 2;

    private readonly GameWorld _world = new();
    /// <summary>
    /// The list at index i holds the floors at MapLeft + (i + 1) * ColumnSpacing, from top to
    /// bottom. FindFloors only appends, which works because xUnit creates a new instance for each
    /// case.
    /// </summary>
    private readonly List<List<Floor>> _floors = [];
    private BattleMap _map = null!;

    public static TheoryData<string> Maps => MapTests.Maps;

    public void Dispose() => _world.Dispose();

    [Theory, MemberData(nameof(Maps))]
    public void EveryPositionCanBeReachedAndLeft(string name)
    {
        FindFloors(name);
        var start = FindFloorBelow(_map.PlayerStartPosition);
        var reached = FindReachable([start], GetHeroMoves);
        // Some maps have a wall shortly before their ends.
        var (left, right) = (_map.MapLeft + MapMargin, _map.MapRight - MapMargin);
        var unreachable = _floors.SelectMany(column => column).Where(floor => floor.X > left && floor.X < right && !reached.Contains(floor)).ToList();
        Assert.True(unreachable.Count == 0, $"no way leads to {DescribePositions(unreachable)}");
        foreach (var box in new MapLayout(_map.Object.GetInChildren<Tilemap>()!).Find('*'))
            Assert.True(reached.Any(floor => MathF.Abs(floor.X - box.X) < ColumnSpacing && MathF.Abs(floor.Y - box.Y) < 0.1f),
                $"the hidden box at {MapTests.DescribePosition(_map, box)} floats");
        // Searches backwards for all positions from which the start can be reached.
        var reversedMoves = new Dictionary<Floor, List<Floor>>();
        // Moves are not symmetric, as a deep drop can't be walked up again. So each move is stored
        // under its target, with the floor it comes from.
        foreach (var floor in reached)
            foreach (var next in GetHeroMoves(floor))
                (reversedMoves.TryGetValue(next, out var from) ? from : reversedMoves[next] = []).Add(floor);
        var returning = FindReachable([start], floor => reversedMoves.GetValueOrDefault(floor) ?? []);
        // Each floor found backwards is the start or the origin of a move from a reached floor. It
        // is therefore in the reached set too, and equal counts mean equal sets.
        Assert.True(returning.Count == reached.Count, $"no way leads back from {DescribePositions(reached.Where(floor => !returning.Contains(floor)))}");
    }

    /// <summary>Enemies have to reach the arena's centre by walking, and heroes must not get past its barriers.</summary>
    [Theory, MemberData(nameof(Maps))]
    public void ArenasAreClosedAndReachableForEnemies(string name)
    {
        FindFloors(name);
        var overlapResults = new Collider[8];
        foreach (var zone in _map.Arenas)
        {
            var (left, right) = (zone.Arena.Left, zone.Arena.Right);
            foreach (var (number, position) in zone.SpawnPoints.Index())
            {
                Assert.InRange(position.X, left + 1, right - 1);
                var reachableFloors = FindReachable([FindFloorBelow(new Vector3(position, 0) + new Vector3(0, 0.5f, 0))], GetWalkingMoves);
                Assert.True(reachableFloors.Any(floor => MathF.Abs(floor.X - zone.Arena.Middle) < 1),
                    $"who comes out of place {number} at {position} of arena {zone.Index} stays there");
            }
            var arenaFloors = _floors.SelectMany(column => column).Where(floor => floor.X > left && floor.X < right).ToList();
            // GroundAt has to agree with the scan: in each of these columns, one floor lies within
            // 0.05 of its result.
            Assert.All(arenaFloors, floor => Assert.Contains(GetColumn(floor.X), ground => MathF.Abs(ground.Y - _map.GroundAt(floor.X).Y) < 0.05f));
            var barriers = zone.Object.Get<ArenaBarriers>()!;
            barriers.Raise();
            foreach (var blockage in barriers.Barriers)
            {
                var barrier = blockage.Transform.Position;
                var count = World.Collisions.OverlapBox(
                    barrier.AsVector2() - new Vector2(0, 0.5f), new Vector2(0.1f), 0, overlapResults, GameManager.LayerGroundMask);
                // The barrier's own collider may be among the results, so another object has to be
                // found. Entries after the count can be left over from an earlier barrier, since
                // the array is reused.
                Assert.True(blockage.IsHorizontal || overlapResults.Take(count).Any(ground => ground.Object != blockage.Object),
                    $"the barrier of arena {zone.Index} at {barrier.X:F1} hangs over a hole");
                // The list pattern demands at least one floor, because TrueForAll also holds for
                // an empty column.
                Assert.False(GetColumn(barrier.X) is [_, ..] column && column.TrueForAll(static floor => floor.IsPlatform),
                    $"the barrier of arena {zone.Index} at {barrier.X:F1} stands on a platform, and one gets through below it");
                // Some barriers stand inside the rock at the end of the map.
                if (GetColumn(barrier.X).Where(floor => !floor.IsPlatform).MinBy(floor => floor.Y) is { } ground
                    && MathF.Abs(ground.X - barrier.X) < ColumnSpacing)
                    Assert.True(barrier.Y < ground.Y + 0.1f, $"the barrier of arena {zone.Index} at {barrier.X:F1} floats");
                // Compares the barrier's top with a jump from the arena's highest floor: with the
                // barrier at 0, that floor has to be lower than 14 - 5.4 = 8.6.
                Assert.True(barrier.Y + BarrierHeight > arenaFloors.Max(floor => floor.Y) + JumpHeight,
                    $"one gets over the barrier of arena {zone.Index} at {barrier.X:F1}");
            }
        }
    }

    private string DescribePositions(IEnumerable<Floor> floors) =>
        string.Join(", ", floors.Select(floor => MapTests.DescribePosition(_map, new Vector2(floor.X, floor.Y))).Distinct().Take(12));

    private void FindFloors(string name)
    {
        _map = MapTests.CreateMap(name);
        _world.Step();
        var top = _map.Object.GetInChildren<Tilemap>()!.Bounds!.Value.Max.Y;
        for (var x = _map.MapLeft + ColumnSpacing; x < _map.MapRight; x += ColumnSpacing)
        {
            var column = new List<Floor>();
            // False at first, so that a column which begins inside rock yields no floor until the
            // scan has met free space.
            var wasFree = false;
            for (var y = top - 0.1f; y > Holes.FallLimitY; y -= 0.16f)
            {
                var isFree = !IsSolid(new Vector2(x, y), GameManager.LayerGroundPlatformMask);
                // The surface lies between this solid point and the free one 0.16 above, from
                // which a ray finds its exact height. If nothing of the ground layer is found 0.02
                // below the surface, the floor counts as a platform.
                if (!isFree && wasFree && World.Collisions.Raycast(new Vector2(x, y + 0.16f), -Vector2.UnitY, 0.3f, out var hit,
                    GameManager.LayerGroundPlatformMask, includeTriggers: false)
                    && HasSpaceForHero(x, hit.Point.Y))
                    column.Add(new Floor(_floors.Count, x, hit.Point.Y, !IsSolid(hit.Point - new Vector2(0, 0.02f), GameManager.LayerGroundMask)));
                wasFree = isFree;
            }
            // Empty columns are added too, since the index stands for the horizontal position.
            // This comes last because the new floors took the list's count as their column number.
            _floors.Add(column);
        }
    }

    private static bool IsSolid(Vector2 position, int layers) => World.Collisions.OverlapPoint(position, new Collider[1], layers, includeTriggers: false) > 0;

    /// <summary>
    /// The box spans 0.4 to 2.3 above the floor, so low bumps don't count. Platforms don't either,
    /// because only the ground layer is asked.
    /// </summary>
    private static bool HasSpaceForHero(float x, float y) =>
        World.Collisions.OverlapBox(new Vector2(x, y + 1.35f), new Vector2(0.4f, 1.9f), 0, new Collider[1], GameManager.LayerGroundMask,
            includeTriggers: false) == 0;

    /// <summary>
    /// Inverse of the scan in FindFloors, whose first column lies one spacing right of MapLeft,
    /// hence the - 1. At MapLeft + 1, the quotient 3.125 rounds to 3 and gives column 2. Positions
    /// outside the map get the outermost column.
    /// </summary>
    private List<Floor> GetColumn(float x) => _floors[Math.Clamp((int)MathF.Round((x - _map.MapLeft) / ColumnSpacing) - 1, 0, _floors.Count - 1)];

    /// <summary>
    /// Allows for floors up to a step above the position, so a point slightly below the surface
    /// still finds its ground.
    /// </summary>
    private Floor FindFloorBelow(Vector3 position) => GetColumn(position.X).Where(floor => floor.Y < position.Y + MaxStepHeight).MaxBy(floor => floor.Y)
        ?? throw new InvalidOperationException($"no ground below {position}");

    /// <summary>
    /// Breadth-first search whose result includes the starts. Add returns false for a known floor,
    /// so each is expanded once and the search ends although moves lead back and forth. Floors are
    /// records and compare by value.
    /// </summary>
    private static HashSet<Floor> FindReachable(List<Floor> starts, Func<Floor, IEnumerable<Floor>> getMoves)
    {
        var (reached, queue) = (new HashSet<Floor>(starts), new Queue<Floor>(starts));
        while (queue.TryDequeue(out var floor))
            foreach (var next in getMoves(floor))
                if (reached.Add(next))
                    queue.Enqueue(next);
        return reached;
    }

    /// <summary>Positions next to this one that a walking unit can reach, including drops at edges.</summary>
    private IEnumerable<Floor> GetWalkingMoves(Floor from)
    {
        foreach (var direction in (int[])[-1, 1])
        {
            var column = from.Column + direction;
            // Right beside a wall, there may be no space to stand.
            if (column > 0 && column < _floors.Count - 1 && _floors[column].Count == 0) column += direction;
            if (column < 0 || column >= _floors.Count) continue;
            // There is no lower limit, so an edge leads to the highest floor below, however deep.
            // From height 2, a floor at 2.3 is chosen over one at 2.5, which exceeds 2.36.
            var next = _floors[column].Where(floor => floor.Y < from.Y + MaxStepHeight).MaxBy(floor => floor.Y);
            if (next is not null && IsFree(new Vector2(from.X, from.Y + 1.2f), new Vector2(next.X, from.Y + 1.2f))) yield return next;
        }
    }

    /// <summary>Positions that a hero can reach directly, by walking, jumping or dropping through a platform.</summary>
    private IEnumerable<Floor> GetHeroMoves(Floor from)
    {
        foreach (var next in GetWalkingMoves(from)) yield return next;
        if (from.IsPlatform && _floors[from.Column].Where(floor => floor.Y < from.Y - 0.1f).MaxBy(floor => floor.Y) is { } below) yield return below;
        // Rounds 12.5 down to 12 columns, or 3.84 units. The loop includes the hero's own column,
        // for jumps straight up.
        var columnRange = (int)(JumpLength / ColumnSpacing);
        for (var column = Math.Max(0, from.Column - columnRange); column <= Math.Min(_floors.Count - 1, from.Column + columnRange); column++)
            foreach (var floor in _floors[column])
            {
                if (floor.Y - from.Y is < 0.1f or > JumpHeight) continue;
                // The path has to be free upwards and, at foot and head height, sideways.
                var height = floor.Y + 0.2f;
                // IsFree asks only for the ground layer, so platforms don't block a jump from
                // below.
                if (IsFree(new Vector2(from.X, from.Y + 0.2f), new Vector2(from.X, height + 2))
                    && IsFree(new Vector2(from.X, height), new Vector2(floor.X, height))
                    && IsFree(new Vector2(from.X, height + 2), new Vector2(floor.X, height + 2)))
                    yield return floor;
            }
    }

    /// <summary>
    /// For a floor straight above, both ends of the sideways path are equal, which leaves no
    /// direction for a ray and counts as free.
    /// </summary>
    private static bool IsFree(Vector2 from, Vector2 to) =>
        from == to || !World.Collisions.Raycast(from, to - from, Vector2.Distance(from, to), out _, GameManager.LayerGroundMask, includeTriggers: false);

    /// <summary>Position where a unit can stand.</summary>
    private sealed record Floor(int Column, float X, float Y, bool IsPlatform);
}
