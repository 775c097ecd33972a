/*
 * Checks tilemaps from three sides: loading from a template, the drawn pixels, and the agreement
 * of cells, world positions and collider. The tests that need the shape of the ground put a
 * TilemapCollider on the same object as the Tilemap and query it through World.Collisions. Tiles
 * aren't loaded right after a map is created, so the tests that depend on them wait for the atlas
 * first.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Drawing;

public class TilemapTests
{
    /// <summary>
    /// 13 columns and 4 rows, with row 0 in the last line. The expected heights in
    /// CellPositionsMatchTheDrawingAndTheCollider are read off this drawing, so both must change
    /// together.
    /// </summary>
    private const string Map = """
        .........===.
        ....(((#)))..
        ###.########\
        ###~#########
        """;

    /// <summary>
    /// Each folder below art/tiles becomes a test case, so a new tile set is covered without
    /// touching the test.
    /// </summary>
    public static TheoryData<string> TileSets =>
        [.. Directory.GetDirectories(Path.Combine(TestWorld.ContentFolder, "art", "tiles")).Select(folder => Path.GetFileName(folder)).Order()];

    [Fact]
    public void TemplateIsReadyOnceItsTilesAreLoaded()
    {
        using var world = new TestWorld(new RecordingGraphics());
        var scene = Template.FromText("""<object><Tilemap tiles="tiles/forest"><map>###</map></Tilemap></object>""");
        // Has to be read before the wait, while no tile is loaded yet.
        Assert.Equal(0, scene.LoadedFraction);
        World.Assets.Atlas.WaitForAll();
        Assert.True(scene.IsReady);
        Assert.Empty(world.LoggedProblems);
    }

    /// <summary>
    /// Checks the moment after the window was enlarged. The tiles are still rasterised at half the resolution then, so
    /// their soft edges are twice as wide.
    /// </summary>
    [Theory]
    [MemberData(nameof(TileSets))]
    public void TilesHaveNoVisibleSeams(string tiles)
    {
        const string hills = """
            ...(((#)))../\.
            ###############
            ###############
            ###############
            """;
        var graphics = new BitmapGraphics(1280, 720);
        using var world = new TestWorld(graphics);
        var camera = new SceneObject("camera").Add<Camera>(camera => camera.Background = Color.Transparent);
        var mapObject = new SceneObject("map");
        mapObject.Transform.LocalPosition = new Vector3(-9.6f, -3, 0);
        mapObject.Add<TilemapCollider>();
        mapObject.Add<Tilemap>(map => (map.Tiles, map.Map) = (World.Assets.Get<TileSet>($"tiles/{tiles}"), hills));
        // Half of the window's 720 rows. It is set before the wait, so that the tiles are already
        // rasterised for this height when the frame is drawn.
        World.Assets.Atlas.OutputHeight = 360;
        World.Assets.Atlas.WaitForAll();
        world.Step();

        var pixels = graphics.Read(null);
        var overlaps = new Collider[4];
        // Pixels have four bytes with alpha last: pixel (2, 1) has its alpha at (1280 + 2) * 4 + 3
        // = 5131. The camera's background is transparent, so a low alpha at a point inside the
        // collider means that the tiles leave a gap there. The limit of 250 instead of 255
        // tolerates slight deviations.
        for (var y = 0; y < 720; y++)
            for (var x = 0; x < 1280; x++)
                if (pixels[(y * 1280 + x) * 4 + 3] < 250)
                    Assert.False(IsInside(camera.FromScreen(new Vector2(x, y))), $"one sees through the ground at {x}, {y}");

        // Ignores points near the outline, since the drawn outline is uneven.
        bool IsInside(Vector2 point) =>
            Array.TrueForAll<Vector2>([new(0.13f, 0), new(-0.13f, 0), new(0, 0.13f), new(0, -0.13f)],
                offset => World.Collisions.OverlapPoint(point + offset, overlaps) > 0);
    }

    [Fact]
    public void CellPositionsMatchTheDrawingAndTheCollider()
    {
        using var world = new TestWorld();
        var mapObject = new SceneObject("map");
        mapObject.Transform.Teleport(new Vector3(100, 20, 0), Rotations.HalfTurn);
        mapObject.Transform.LocalScale = new Vector3(2, 2, 1);
        mapObject.Add<TilemapCollider>();
        var map = mapObject.Add<Tilemap>(map => (map.Tiles, map.Map, map.CellSize) = (World.Assets.Get<TileSet>("tiles/forest"), Map, 1));
        var overlaps = new Collider[4];
        for (var y = 0; y < map.Height; y++)
        {
            for (var x = 0; x < map.Width; x++)
            {
                var center = map.CenterOf(x, y);
                Assert.Equal((x, y), map.CellAt(center));
                // A point near the cell's corner must lead back to the same cell, not only the
                // centre. MatrixAt takes positions within the cell, from 0 to 1.
                Assert.Equal((x, y), map.CellAt(Vector2.Transform(new Vector2(0.1f, 0.9f), map.MatrixAt(x, y))));
                // The map is mirrored, so its columns run to the left.
                Assert.Equal(100 - (x + 0.5f) * 2, center.X, 1e-3f);
            }
        }
        Assert.Empty(world.LoggedProblems);

        // The hill's slopes are even, and continue the ground beside it without a step.
        foreach (var (x, height) in (ReadOnlySpan<(float, float)>)[(0.5f, 2), (3.5f, 0), (4.2f, 2), (5.5f, 2.5f), (7.5f, 3), (9.5f, 2.5f),
            (10.9f, 2), (12.5f, 1.5f)])
        {
            if (height > 0) Assert.True(IsSolid(x, height - 0.05f), $"no ground at {x}");
            Assert.False(IsSolid(x, height + 0.05f), $"ground above {height} at {x}");
        }

        // With a cell size of 1, local positions equal cell coordinates. The object's matrix then
        // applies its scale, half turn and offset.
        bool IsSolid(float x, float y) => World.Collisions.OverlapPoint(Vector2.Transform(new Vector2(x, y), mapObject.Transform.ToWorld2D), overlaps) > 0;
    }
}
