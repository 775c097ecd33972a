/*
 * Builds ground from tile cells and checks it with collision queries, walking units and a sliding
 * body. A cell without an outline is a full square; an outline gives corners within the cell's
 * unit square, which are scaled by the cell size. Random cells are compared with a formula for
 * their height, and hand-made ground shows that bodies get across slopes and seams.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Collision;

public class TilemapColliderTests
{
    /// <summary>
    /// The surface rises from 0 to 0.5 across the cell, an area of 0.25; UpperHalfSlope goes on
    /// from 0.5 to 1 and covers 0.75. They are told apart by reference, so cells must hold these
    /// very arrays.
    /// </summary>
    private static readonly Vector2[] LowerHalfSlope = [new(0, 0), new(1, 0), new(1, 0.5f)];
    private static readonly Vector2[] UpperHalfSlope = [new(0, 0), new(1, 0), new(1, 1), new(0, 0.5f)];

    [Fact]
    public void SolidAreaMatchesTheCells()
    {
        using var world = new TestWorld();
        var random = new Random(3);
        var cells = new Dictionary<(int X, int Y), Vector2[]?>();
        for (var i = 0; i < 400; i++)
            cells[(random.Next(-12, 12), random.Next(-12, 12))] = random.Next(4) switch { 0 => LowerHalfSlope, 1 => UpperHalfSlope, _ => null };
        var tiles = cells.Select(cell => new TileCell(cell.Key.X, cell.Key.Y, cell.Value)).ToList();
        var map = new SceneObject("map");
        map.Transform.Position = new Vector3(5000, 0, 0);
        map.Add<TilemapCollider>(collider => collider.SetCells(new Vector2(0.8f, 0.4f), tiles));

        var overlaps = new Collider[1];
        for (var i = 0; i < 5000; i++)
        {
            var point = new Vector2(random.NextSingle() * 26 - 13, random.NextSingle() * 26 - 13);
            var cell = ((int)MathF.Floor(point.X), (int)MathF.Floor(point.Y));
            var inCell = point - new Vector2(cell.Item1, cell.Item2);
            // Rounding at x = 5000 could move a point across a nearby edge, so points close to one
            // are skipped, as are those close to the surface.
            if (MathF.Min(MathF.Min(inCell.X, inCell.Y), MathF.Min(1 - inCell.X, 1 - inCell.Y)) < 0.01f) continue;
            // A missing cell has height 0 and a full one 1. At inCell.X = 0.4, the lower slope
            // reaches 0.2 and the upper one 0.7.
            var groundHeight = !cells.TryGetValue(cell, out var outline) ? 0 : outline is null ? 1 : inCell.X / 2 + (outline == LowerHalfSlope ? 0 : 0.5f);
            if (MathF.Abs(inCell.Y - groundHeight) < 0.01f) continue;
            var count = World.Collisions.OverlapPoint(new Vector2(5000, 0) + point * new Vector2(0.8f, 0.4f), overlaps);
            Assert.True(inCell.Y < groundHeight == count > 0, $"{point} is {(count > 0 ? "solid" : "free")}");
        }

        // This area is in cells, not world units. Single points can't reveal overlapping outlines,
        // but those would make the sum too large.
        var area = new TileGround(tiles).Outlines().Sum(polygon => ColliderShape.TwiceArea(polygon) / 2);
        Assert.Equal(cells.Values.Sum(outline => outline is null ? 1 : outline == LowerHalfSlope ? 0.25f : 0.75f), area, 1e-2f);
    }

    /// <summary>Moves like the game's units: forward, along a slope that is in the way, then down to the ground.</summary>
    [Theory]
    [InlineData(0, 0.03f)]
    [InlineData(0, 0.08f)]
    [InlineData(-300.3f, 0.08f)]
    [InlineData(5000, 0.2f)]
    public void UnitWalksOverHills(float x, float speed)
    {
        using var world = new TestWorld();
        var map = new SceneObject("map");
        map.Transform.Position = new Vector3(x, 0, 0);
        Vector2[] steep = [new(0, 0), new(1, 0), new(1, 1)];
        var hills = Enumerable.Range(-2, 30).Select(column => new TileCell(column, -1)).ToList();
        hills.AddRange([new(3, 0, steep), new(4, 0), new(4, 1, steep), new(5, 0), new(5, 1)]);
        hills.AddRange([new(6, 0), new(6, 1, Mirror(steep)), new(7, 0, Mirror(steep))]);
        hills.AddRange([new(11, 0, LowerHalfSlope), new(12, 0, UpperHalfSlope), new(13, 0), new(14, 0, Mirror(UpperHalfSlope)),
            new(15, 0, Mirror(LowerHalfSlope))]);
        map.Add<TilemapCollider>(collider => collider.SetCells(new Vector2(0.8f), hills));

        foreach (var isCapsule in (bool[])[false, true])
        {
            var unit = new SceneObject("unit");
            unit.Transform.Position = new Vector3(x, 1.01f, 0);
            Collider body = isCapsule
                ? unit.Add<CapsuleCollider>(capsule => capsule.Size = new Vector2(0.9f, 2))
                : unit.Add<BoxCollider>(box => box.Size = new Vector2(0.9f, 2));
            foreach (var direction in (int[])[1, -1])
            {
                // A climb uses up the step length along the slope, so 15 units of travel end short
                // of x + 15: the steep rise, 1.6 wide, takes about 2.26. The way back loses about
                // as much and ends near x.
                for (var steps = 0; steps < 15 / speed; steps++) Walk(body, direction * speed);
                Assert.Equal(direction > 0 ? x + 14.5f : x, unit.Transform.Position.X, 0.6f);
            }
            unit.DestroyNow();
        }

        // Flipping X also turns the counterclockwise corners clockwise, so the collider gets
        // outlines of both directions here.
        static Vector2[] Mirror(Vector2[] cell) => Array.ConvertAll(cell, corner => corner with { X = 1 - corner.X });
    }

    /// <summary>
    /// A surface ahead turns the step along it without changing its length: at a 45° slope, x =
    /// 0.08 becomes (0.057, 0.057). If that way is blocked as well, the body doesn't advance in
    /// this step.
    /// </summary>
    private static void Walk(Collider body, float x)
    {
        var movement = new Vector2(x, 0);
        if (World.Collisions.Sweep(body, movement, MathF.Abs(x) + 0.01f, out var ahead))
            movement = new Vector2(ahead.Normal.Y, -ahead.Normal.X) * x;
        if (!World.Collisions.Sweep(body, movement, MathF.Abs(x) + 0.01f, out _)) body.Transform.Position += new Vector3(movement, 0);
        // Looks further down than the 0.2 that the fastest unit loses per step on a 45° descent,
        // and keeps a gap of 0.01 to the ground.
        if (World.Collisions.Sweep(body, -Vector2.UnitY, 0.3f, out var below) && below.Distance > 0.01f)
            body.Transform.Position -= new Vector3(0, below.Distance - 0.01f, 0);
    }

    [Fact]
    public void GroundAndPlatformsHaveSeparateColliders()
    {
        using var world = new TestWorld();
        var map = new SceneObject("map") { Layer = World.Collisions.Layers["Ground"] };
        map.Add<TilemapCollider>();
        map.Add<Tilemap>(tilemap => (tilemap.Tiles, tilemap.CellSize, tilemap.Map) = (World.Assets.Get<TileSet>("tiles/forest"), 1, "==.\n.##"));
        // The map's last line is row 0, so its # tiles span x from 1 to 3, and the = tiles lie
        // above them from 0 to 2. The child gets the latter even though it is created after the
        // map was set.
        var platforms = new SceneObject("platforms", map.Transform) { Layer = World.Collisions.Layers["Platform"] };
        platforms.Add<TilemapCollider>(collider => collider.IsOneWay = true);
        Assert.Equal(new Area(1, 0, 2, 1), map.Get<TilemapCollider>()!.Bounds);
        Assert.Equal(new Vector2(2, 2), platforms.Get<TilemapCollider>()!.Bounds.Max);
        // The platform's top at y = 2 is only 3 units below the start, so the mask has to exclude
        // it for the ray to reach the ground at y = 1.
        Assert.True(World.Collisions.Raycast(new Vector2(1.5f, 5), -Vector2.UnitY, 9, out var hit, World.Collisions.Layers.GetMask("Ground")));
        Assert.Equal(4, hit.Distance, 1e-4f);
    }

    [Fact]
    public void SlidingBodyDoesNotCatchOnTileSeams()
    {
        using var world = new TestWorld();
        var map = new SceneObject("map") { Layer = World.Collisions.Layers["Ground"] };
        var floor = Enumerable.Range(0, 60).Select(x => new TileCell(x, 0)).Concat(Enumerable.Range(0, 20).Select(x => new TileCell(x * 3, -1)));
        map.Add<TilemapCollider>(collider => collider.SetCells(Vector2.One, floor));
        var sledge = new SceneObject("sledge");
        // The box starts 0.02 above its resting height of 1.25. As it has no friction, a loss of
        // speed means that it hit a seam.
        sledge.Transform.Position = new Vector3(2, 1.27f, 0);
        sledge.Add<BoxCollider>(box => box.Size = new Vector2(0.7f, 0.5f));
        var body = sledge.Add<RigidBody>(body => (body.Velocity, body.Friction) = (new Vector2(12, 0), 0));
        for (var i = 0; i < 200; i++)
        {
            world.Step();
            Assert.Equal(12, body.Velocity.X, 0.01f);
            Assert.InRange(sledge.Transform.Position.Y, 1.24f, 1.28f);
        }
    }
}
