using System.Numerics;

namespace Eightfold.Engine.Tests.Drawing;

public class TilemapTests
{
    private const string Map = """
        .........===.
        ....(((#)))..
        ###.########\
        ###~#########
        """;

    public static TheoryData<string> Grounds =>
        [.. Directory.GetDirectories(Path.Combine(TestWorld.ContentFolder, "art", "tiles")).Select(folder => Path.GetFileName(folder)).Order()];

    [Fact]
    public void ASceneWaitsForTheGroundThatItShows()
    {
        using var world = new TestWorld(new RecordingGraphics());
        var scene = Template.FromText("""<object><Tilemap tiles="tiles/forest"><map>###</map></Tilemap></object>""");
        Assert.Equal(0, scene.LoadedFraction);
        World.Assets.Atlas.WaitForAll();
        Assert.True(scene.IsReady);
        Assert.Empty(world.Complaints);
    }

    /// <summary>
    /// Checks the moment after the window was enlarged. The tiles are still rasterised at half the resolution then, so
    /// their soft edges are twice as wide.
    /// </summary>
    [Theory]
    [MemberData(nameof(Grounds))]
    public void NothingIsSeenBetweenThePiecesOfTheGround(string tiles)
    {
        const string hills = """
            ...(((#)))../\.
            ###############
            ###############
            ###############
            """;
        var graphics = new PictureGraphics(1280, 720);
        using var world = new TestWorld(graphics);
        var camera = new SceneObject("camera").Add<Camera>(camera => camera.Background = Color.Clear);
        var home = new SceneObject("map");
        home.Transform.LocalPosition = new Vector3(-9.6f, -3, 0);
        home.Add<TilemapCollider>();
        home.Add<Tilemap>(map => (map.Tiles, map.Map) = (World.Assets.Get<TileSet>($"tiles/{tiles}"), hills));
        World.Assets.Atlas.OutputHeight = 360;
        World.Assets.Atlas.WaitForAll();
        world.Step();

        var pixels = graphics.Read(null);
        var found = new Collider[4];
        for (var y = 0; y < 720; y++)
            for (var x = 0; x < 1280; x++)
                if (pixels[(y * 1280 + x) * 4 + 3] < 250)
                    Assert.False(IsInside(camera.FromScreen(new Vector2(x, y))), $"one sees through the ground at {x}, {y}");

        // Ignores points near the outline, since the drawn outline is uneven.
        bool IsInside(Vector2 point) =>
            Array.TrueForAll<Vector2>([new(0.13f, 0), new(-0.13f, 0), new(0, 0.13f), new(0, -0.13f)],
                way => World.Collisions.OverlapPoint(point + way, found) > 0);
    }

    [Fact]
    public void CellsAreFoundWhereTheyAreSeenAndFelt()
    {
        using var world = new TestWorld();
        var home = new SceneObject("map");
        home.Transform.Teleport(new Vector3(100, 20, 0), Rotations.HalfTurn);
        home.Transform.LocalScale = new Vector3(2, 2, 1);
        home.Add<TilemapCollider>();
        var map = home.Add<Tilemap>(map => (map.Tiles, map.Map, map.CellSize) = (World.Assets.Get<TileSet>("tiles/forest"), Map, 1));
        var found = new Collider[4];
        for (var y = 0; y < map.Height; y++)
        {
            for (var x = 0; x < map.Width; x++)
            {
                var center = map.CenterOf(x, y);
                Assert.Equal((x, y), map.CellAt(center));
                Assert.Equal((x, y), map.CellAt(Vector2.Transform(new Vector2(0.1f, 0.9f), map.MatrixAt(x, y))));
                // The map is mirrored, so its columns run to the left.
                Assert.Equal(100 - (x + 0.5f) * 2, center.X, 1e-3f);
            }
        }
        Assert.Empty(world.Complaints);

        // The hill's slopes are even, and continue the ground beside it without a step.
        foreach (var (x, height) in (ReadOnlySpan<(float, float)>)[(0.5f, 2), (3.5f, 0), (4.2f, 2), (5.5f, 2.5f), (7.5f, 3), (9.5f, 2.5f),
            (10.9f, 2), (12.5f, 1.5f)])
        {
            if (height > 0) Assert.True(IsSolid(x, height - 0.05f), $"no ground at {x}");
            Assert.False(IsSolid(x, height + 0.05f), $"ground above {height} at {x}");
        }

        bool IsSolid(float x, float y) => World.Collisions.OverlapPoint(Vector2.Transform(new Vector2(x, y), home.Transform.ToPlane), found) > 0;
    }
}
