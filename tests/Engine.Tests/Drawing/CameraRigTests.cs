/*
 * Moves a hero, or gives the camera rig another target or a cinematic, and checks frame by frame
 * where the camera goes. The constructor sets up a world, a hero at the origin and a rig that
 * follows it; xUnit does this anew for each test, and each test disposes the world through its own
 * using declaration. Expected centres include the rig's offset of (0, 2).
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Drawing;

public class CameraRigTests
{
    /// <summary>
    /// Must stay the first field: initialisers run in textual order, and the hero needs a world to
    /// be created in.
    /// </summary>
    private readonly TestWorld _world = new();
    private readonly SceneObject _hero = new("hero");
    private readonly CameraRig _rig;
    private readonly Camera _camera;

    public CameraRigTests()
    {
        var cameraObject = new SceneObject("camera");
        _camera = cameraObject.Add<Camera>();
        _rig = cameraObject.Add<CameraRig>(rig => (rig.Target, rig.Offset, rig.Left, rig.Right) = (_hero.Transform, new Vector2(0, 2), -20, 60));
    }

    [Fact]
    public void FollowsSmoothlyWithinBounds()
    {
        using var world = _world;
        world.Step();
        Assert.Equal(new Vector2(0, 2), _rig.Center);

        _hero.Transform.Teleport(new Vector3(10, 0, 0));
        world.Step();
        // One step covers only part of the 10 units, but more than nothing; the rest follows
        // within 120 steps.
        Assert.InRange(_rig.Center.X, 0.5f, 5);
        world.Step(120);
        Assert.Equal(10, _rig.Center.X, 0.01f);

        _hero.Transform.Teleport(new Vector3(500, 0, 0));
        // The hero is far beyond the right bound. After the snap, a single step has to bring the
        // view's edge to exactly 60.
        _rig.Snap();
        world.Step();
        Assert.Equal(60, _camera.View.Max.X, 0.001f);
        // The bounds are narrower than the view, so the camera stays in their middle.
        (_rig.Left, _rig.Right) = (4, 10);
        world.Step();
        Assert.Equal(7, _rig.Center.X, 0.001f);
    }

    [Fact]
    public void SnapEndsTransitionToNewTarget()
    {
        using var world = _world;
        world.Step();
        var boss = new SceneObject("boss");
        boss.Transform.Teleport(new Vector3(8, 0, 0));
        _rig.Target = boss.Transform;
        // Leaves the transition unfinished, so that Snap has something to cut short.
        world.Step(5);
        _rig.Snap();
        world.Step();
        Assert.Equal(8, _rig.Center.X, 0.001f);
    }

    /// <summary>The camera must not jump, neither when the focus range is set nor when it is removed.</summary>
    [Fact]
    public void StaysWithinItsFocusRange()
    {
        using var world = _world;
        world.Step();
        var halfWidth = _camera.Size.X / 2;
        // The whole view has to fit into the range, so its centre may lie between halfWidth - 1
        // and halfWidth + 9. With a half width of 9.6, a hero at 0 gives a centre of 8.6, and one
        // at 11.6 is followed exactly.
        _rig.FocusRange = (-1, 2 * halfWidth + 9);
        Assert.Equal(halfWidth - 1, Settle(), 0.01f);
        _hero.Transform.Teleport(new Vector3(halfWidth + 2, 0, 0));
        Assert.Equal(halfWidth + 2, Settle(), 0.01f);
        _rig.FocusRange = null;
        _hero.Transform.Teleport(default);
        Assert.Equal(0, Settle(), 0.01f);

        // Runs long enough for the camera to come to rest and fails if it moves more than 1.5
        // units in any frame.
        float Settle()
        {
            for (var i = 0; i < 180; i++)
            {
                var before = _rig.Center.X;
                world.Step();
                Assert.InRange(MathF.Abs(_rig.Center.X - before), 0, 1.5f);
            }
            return _rig.Center.X;
        }
    }

    /// <summary>The limit applies to a rising hero, who would leave the view otherwise. The camera may lag further behind a falling one.</summary>
    [Fact]
    public void LagIsLimitedWhileTheHeroRises()
    {
        using var world = _world;
        _rig.MaxLag = 0.5f;
        world.Step();
        _hero.Transform.Teleport(new Vector3(0, 6, 0));
        world.Step();
        // The hero's 6 plus the offset of 2 make 8, and the camera may be at most 0.5 below that.
        Assert.Equal(7.5f, _rig.Center.Y, 0.01f);
        _hero.Transform.Teleport(default);
        world.Step();
        // The goal is now 2. If the limit applied downwards as well, the camera would already be
        // at 2.5.
        Assert.InRange(_rig.Center.Y, 5, 7.5f);
    }

    [Fact]
    public void CameraReturnsToItsPositionAfterAShake()
    {
        using var world = _world;
        world.Step();
        _rig.Shake(ShakeStrength.VeryStrong);
        // The weaker shake must not replace the stronger one that is still running; the lower
        // limit of 0.2 below would fail.
        _rig.Shake(ShakeStrength.VeryWeak);
        var maxOffset = 0f;
        for (var i = 0; i < 60; i++)
        {
            world.Step();
            // The shake moves the view but not the rig's Center, so their distance is the shake's
            // offset.
            maxOffset = MathF.Max(maxOffset, Vector2.Distance(_camera.View.Center, _rig.Center));
        }
        Assert.InRange(maxOffset, 0.2f, 0.7f);
        Assert.Equal(_rig.Center, _camera.View.Center);
    }

    /// <summary>In a boss's arena, the width of the view is fixed.</summary>
    [Fact]
    public void CloseUpMagnifiesViewOfMinWidthAroundTarget()
    {
        using var world = _world;
        (_camera.MinWidth, _rig.Left, _rig.Right) = (30, -20, 10);
        world.Step();
        var pixel = _camera.ToScreen(Vector2.Zero);
        // The bounds are exactly as wide as the view, so its centre is at x = -5, away from the
        // hero. The zoom has to keep the hero's pixel in place, not the centre, while 30 / 1.5
        // leaves a width of 20.
        _rig.CloseUpZoom = 1.5f;
        world.Step();
        Assert.Equal(20, _camera.Size.X, 0.01f);
        Assert.True(Vector2.Distance(pixel, _camera.ToScreen(Vector2.Zero)) < 0.1f);
    }

    [Fact]
    public void DisablingTheRigDoesNotChangeItsZoom()
    {
        using var world = _world;
        _rig.Zoom = 2;
        world.Step();
        // Switching the rig off and on must not apply the zoom twice: 10.8 / 2 is 5.4, and a
        // second division would give 2.7.
        _rig.Enabled = false;
        world.Step();
        _rig.Enabled = true;
        world.Step();
        Assert.Equal(5.4f, _camera.Size.Y, 0.01f);
    }

    /// <summary>A new target and a cinematic must not start or stop the camera suddenly.</summary>
    [Fact]
    public void CameraChangesItsSpeedGradually()
    {
        using var world = _world;
        world.Step();
        var boss = new SceneObject("boss");
        boss.Transform.Teleport(new Vector3(8, 0, 0));
        _rig.Cinematic.Stops.Add(new CameraStop(boss.Transform) { Offset = new Vector2(4, 0) });
        var (x, speed) = (_rig.Center.X, 0f);
        for (var frame = 0; frame < 200; frame++)
        {
            if (frame == 10) _rig.Target = boss.Transform;
            if (frame == 24) _rig.Cinematic.Play();
            world.Step();
            // Keeps the last frame's values, because the next line overwrites both; the change of
            // speed between two frames is what must stay small.
            var previous = (X: x, Speed: speed);
            (x, speed) = (_rig.Center.X, _rig.Center.X - previous.X);
            Assert.InRange(MathF.Abs(speed - previous.Speed), 0, 0.1f);
        }
        Assert.Equal(8, x, 0.01f);
    }

    [Fact]
    public void CinematicVisitsItsStopsAndReturns()
    {
        using var world = _world;
        world.Step();
        var boss = new SceneObject("boss");
        boss.Transform.Teleport(new Vector3(30, 0, 0));
        var events = new List<string>();
        _rig.Cinematic.Stops.Add(new CameraStop(boss.Transform)
        {
            MoveSeconds = 1, HoldSeconds = 0.5f, Zoom = 2, OnReached = () => events.Add($"boss {World.Time.FrameNumber}")
        });
        _rig.Cinematic.Stops.Add(new CameraStop(boss.Transform) { Offset = new Vector2(5, 0), MoveSeconds = 0, HoldSeconds = 0.5f });
        _rig.Cinematic.Play(() => events.Add($"end {World.Time.FrameNumber}"));
        // Play comes after frame 1. At 60 frames per second, the move ends at frame 61, and two
        // holds of 30 frames lead to 121. The second stop takes no time to reach, and the end is
        // reported when its hold is over.
        world.Step(61);
        Assert.Equal(30, _rig.Center.X, 0.01f);
        Assert.Equal(5.4f, _camera.Size.Y, 0.01f);
        world.Step(35);
        Assert.Equal(35, _rig.Center.X, 0.01f);
        world.Step(120);
        Assert.Equal(0, _rig.Center.X, 0.01f);
        Assert.Equal(10.8f, _camera.Size.Y, 0.01f);
        Assert.Equal(["boss 61", "end 121"], events);

        _rig.Cinematic.Play(() => events.Add("skipped"));
        world.Step(10);
        // Cancelling calls the callback at once, without another step, and the second Cancel must
        // not call it again.
        _rig.Cinematic.Cancel();
        _rig.Cinematic.Cancel();
        Assert.Equal("skipped", events[^1]);
        Assert.Equal(3, events.Count);
    }
}
