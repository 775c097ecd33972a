/*
 * Tests walking, jumping and fighting on maps that are drawn as text, one character for each cell.
 * A test builds its map first, places units just above the ground and then steps the world by
 * frames. Heights are compared with multiples of Top, so the expected values can be read off the
 * rows of the map.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Units of the range on a small map of their own.</summary>
public sealed class RangeTests : IDisposable
{
    /// <summary>
    /// Height of one cell, and so of the ground's surface. The top of the third row lies at 3 *
    /// 1.28 = 3.84.
    /// </summary>
    private const float Top = 1.28f;

    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>Its lower left corner lies at <paramref name="x"/>, its ground is one cell high.</summary>
    private static void Build(string map, float x = 0) => Template.FromText($"""
        <object name="ground" position="{x} 0" layer="Ground">
          <Tilemap tiles="tiles/forest"><map>{map}</map></Tilemap>
          <TilemapCollider />
          <object name="platforms" layer="Platform"><TilemapCollider isOneWay="true" /></object>
        </object>
        """).Create();

    /// <summary>
    /// By default, the unit starts slightly above the ground, so that it lands instead of starting
    /// inside the collider.
    /// </summary>
    private static SceneObject Place(string template, float x, float y = Top + 0.01f) =>
        World.Assets.Template($"scenes/range/{template}")!.Create(new Vector3(x, y, 0), Quaternion.Identity);

    /// <summary>
    /// Covers slow and fast walking, and places far from the origin, where floats are coarser: near
    /// 5000 they are about 0.0005 apart.
    /// </summary>
    [Theory]
    [InlineData(0, 0.4f)]
    [InlineData(0, 17)]
    [InlineData(-5000, 0.4f)]
    [InlineData(5000, 7)]
    public void AUnitKeepsToTheGroundUphillAndDownhill(float x, float speed)
    {
        // The slope rises from 2.56 to 5.12, two cells high, and falls from 7.68 to 10.24. The
        // unit starts before it at 2.1 and stops after it at 12.
        Build("""
            .../##\....
            ../####\...
            ###########
            """, x);
        var unit = Place("unit", x + 2.1f);
        var walker = unit.Get<RangeWalker>()!;
        var highest = 0f;
        // Allows time for 11 units of way, though only 9.9 are needed. A unit that gets stuck thus
        // ends the loop and fails below, rather than running forever.
        for (var frame = 0; frame < 60 * 11 / speed && unit.Transform.Position.X < x + 12; frame++)
        {
            walker.Velocity.X = speed;
            _world.Step();
            // The first three frames are exempt, as the unit is still landing.
            Assert.True(walker.IsGrounded || frame < 3, $"it left the ground at {unit.Transform.Position}");
            highest = Math.Max(highest, unit.Transform.Position.Y);
        }
        Assert.True(unit.Transform.Position.X > x + 11.9f, $"it got stuck at {unit.Transform.Position}");
        Assert.Equal(3 * Top, highest, 0.02f);
        Assert.Equal(Top, unit.Transform.Position.Y, 0.02f);
    }

    [Fact]
    public void TheHeroJumpsOntoAPlatformAndDropsThroughIt()
    {
        // The platform spans x from 1.28 to 3.84, so the hero at 2.5 jumps up through it from
        // below and lands on its top.
        Build("""
            .==.
            ....
            ####
            """);
        TestRange.BindKeys();
        var hero = Place("hero", 2.5f);
        _world.Step(5);
        Press(Key.Space, 20);
        _world.Step(60);
        Assert.Equal(3 * Top, hero.Transform.Position.Y, 0.02f);
        Press(Key.S, 3);
        _world.Step(60);
        Assert.Equal(Top, hero.Transform.Position.Y, 0.02f);
    }

    /// <summary>One press for each blow, early or late, is enough; each hit holds the game for a moment.</summary>
    [Fact]
    public void BlowsFlowOnAndAreFelt()
    {
        Build("##########");
        TestRange.BindKeys();
        var hero = Place("hero", 3);
        var dummy = Place("unit", 4.8f);
        dummy.GetInChildren<Skeleton>()!.Data = World.Assets.Get<SkeletonData>("walker");
        var struck = new List<string>();
        // Subscribed before the first step, so that no start is missed. Other animations are
        // recorded too and filtered out by their prefix below.
        hero.GetInChildren<Skeleton>()!.Started.Add(entry => struck.Add(entry.Name));
        _world.Step(5);

        var pauses = 0;
        for (var frame = 0; frame < 160; frame++)
        {
            // Four presses of one frame each, at uneven distances: one for each of the four
            // expected blows.
            if (frame is 0 or 14 or 40 or 62) _world.Input.Hold(Key.J);
            var stoodStill = World.Time.Scale.Value == 0;
            _world.Step();
            // Counts the ends of pauses, not their frames: a hit that holds the game for several
            // frames counts once.
            if (stoodStill && World.Time.Scale.Value > 0) pauses++;
            _world.Input.Release(Key.J);
        }
        Assert.Equal(["attack_a", "attack_b", "attack_c", "attack_d"], struck.Where(name => name.StartsWith("attack")));
        Assert.InRange(pauses, 3, 6);
        Assert.Equal(1, World.Time.Scale.Value);
        Assert.True(dummy.Transform.Position.X > 6, "nobody was thrown back");
        Assert.Empty(_world.Complaints);
    }

    /// <summary>
    /// Doesn't step after the release, so callers step on themselves to see what follows.
    /// </summary>
    private void Press(Key key, int frames)
    {
        _world.Input.Hold(key);
        _world.Step(frames);
        _world.Input.Release(key);
    }
}
