/*
 * Tests how rigid bodies fall, rest, bounce, pass one-way floors, stop at walls and rotate when
 * mirrored. AddGround and AddBody set up the scene, the world is stepped by frames of 1/60 s, and
 * then the body's state is compared with the hits that its HitRecorder has collected. Expected
 * heights refer to the centre of a body, so one that rests is half its height above the surface.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Collision;

public class RigidBodyTests
{
    private sealed class HitRecorder : SceneComponent
    {
        public readonly List<Hit> Hits = [];
        public readonly List<float> VerticalSpeeds = [];

        protected internal override void OnHitBegin(Hit hit)
        {
            Hits.Add(hit);
            VerticalSpeeds.Add(Object.Get<RigidBody>()!.Velocity.Y);
        }
    }

    /// <summary>
    /// Creates its body in the middle of a fixed step, and only once, since Spawned is set from
    /// then on.
    /// </summary>
    private sealed class Spawner : SceneComponent
    {
        public HitRecorder? Spawned;

        protected internal override void OnFixedStep()
        {
            // At a height of 0.1 the box of 0.5 reaches down to -0.15, so it already overlaps the
            // ground when it appears.
            if (Spawned == null) Spawned = AddBody(0, 0.1f, new Vector2(0.5f)).Recorder;
        }
    }

    private static SceneObject AddGround(string name, float x, float y, Vector2 size)
    {
        var sceneObject = new SceneObject(name) { Layer = World.Collisions.Layers["Ground"] };
        sceneObject.Transform.Position = new Vector3(x, y, 0);
        // Moves the box down by half its height, so that y is the level of its top surface.
        sceneObject.Add<BoxCollider>(box => (box.Size, box.Offset) = (size, new Vector2(0, -size.Y / 2)));
        return sceneObject;
    }

    private static (RigidBody Body, HitRecorder Recorder) AddBody(float x, float y, Vector2 size, Action<RigidBody>? configure = null)
    {
        var sceneObject = new SceneObject("drop");
        // The depth of 7 has no part in the physics and must still be there after the fall.
        sceneObject.Transform.Position = new Vector3(x, y, 7);
        sceneObject.Add<BoxCollider>(box => box.Size = size);
        return (sceneObject.Add(configure), sceneObject.Add<HitRecorder>());
    }

    [Fact]
    public void FallingBodyHitsTheGroundAndComesToRest()
    {
        using var world = new TestWorld();
        AddGround("ground", 0, 0, new Vector2(50, 1));
        var (body, recorder) = AddBody(3, 4, new Vector2(1, 0.6f), body => body.AngularVelocity = 90);
        world.Step(30);
        Assert.InRange(body.Transform.Position.Y, 2.5f, 3);
        // Half a second at 90° per second gives about 45°.
        Assert.True(body.Transform.LocalEuler.Z is > 20 and < 90);

        world.Step(240);
        Assert.Equal(Vector2.Zero, body.Velocity);
        Assert.Equal(0, body.AngularVelocity);
        Assert.True(body.IsAsleep);
        // The box is 0.6 high and has to end up lying on a long side, with its centre at 0.3.
        Assert.Equal(0.3f, body.Transform.Position.Y, 0.03f);
        Assert.Equal(7, body.Transform.Position.Z);
        Assert.Equal("ground", recorder.Hits[0].Collider.Name);
        Assert.Equal(1, recorder.Hits[0].Normal.Y, 1e-3f);
        Assert.Equal(0, recorder.Hits[0].Point.Y, 0.05f);

        // The body wakes up when the ground disappears. As a static body, it stays where it is placed.
        World.Scenes.Find("ground")!.ActiveSelf = false;
        world.Step(30);
        Assert.True(body.Transform.Position.Y < 0);
        body.Kind = BodyKind.Static;
        body.Transform.Position = new Vector3(1, 9, 0);
        world.Step(30);
        Assert.Equal(new Vector3(1, 9, 0), body.Transform.Position);
    }

    [Fact]
    public void BounceCanChangeWhileTheBodyMoves()
    {
        using var world = new TestWorld();
        AddGround("ground", 0, 0, new Vector2(50, 1));
        var (body, recorder) = AddBody(0, 4, new Vector2(0.5f));
        world.Step(10);
        // Set after the body has begun to fall, so the new value has to reach a body that the
        // simulation already knows.
        body.Bounce = 0.8f;
        world.StepUntil(() => recorder.Hits.Count > 0);
        // The extra frames let the bounce take effect before the velocity is read, which must then
        // point up.
        world.Step(2);
        Assert.InRange(body.Velocity.Y, 5, 8);
    }

    [Fact]
    public void BodyCreatedInAStepIsNotifiedOfTheGroundThatItTouches()
    {
        using var world = new TestWorld();
        var spawner = AddGround("ground", 0, 0, new Vector2(50, 1)).Add<Spawner>();
        world.Step(10);
        Assert.Equal("ground", Assert.Single(spawner.Spawned!.Hits).Collider.Name);
    }

    [Fact]
    public void OneWayFloorLetsBodiesPassFromBelow()
    {
        using var world = new TestWorld();
        AddGround("floor", 0, 2, new Vector2(6, 0.4f)).Get<BoxCollider>()!.IsOneWay = true;
        // Starts below the floor and moves up through it. The slow drift of 0.3 adds up to 1.2 in
        // the 240 frames, so the body still comes down on the floor, which reaches to 3.
        var (body, recorder) = AddBody(0, 0, new Vector2(0.5f), body => (body.Velocity, body.IsRotationFrozen) = (new Vector2(0.3f, 10), true));
        world.Step(40);
        Assert.True(body.Transform.Position.Y > 3, $"it got to {body.Transform.Position.Y}");
        // Passing from below must not count as a hit; the landing later is the single one.
        Assert.Empty(recorder.Hits);
        world.Step(200);
        Assert.Equal(2.25f, body.Transform.Position.Y, 0.03f);
        Assert.Equal(0, body.Transform.LocalEuler.Z);
        Assert.Single(recorder.Hits);
    }

    [Fact]
    public void FastBodyDoesNotTunnelThroughAThinWall()
    {
        using var world = new TestWorld();
        AddGround("wall", 10, 1, new Vector2(0.1f, 4));
        // At a speed of 70 the body moves 1.4 per fixed step, far more than its own width of 0.2
        // and the wall's 0.1 together. Checking just the end position of a step could miss the
        // wall.
        var (body, recorder) = AddBody(0, 0, new Vector2(0.2f), body => (body.Velocity, body.GravityScale) = (new Vector2(70, 0), 0));
        // Without the wall, 20 frames would take the body more than 23 units along.
        world.Step(20);
        Assert.InRange(body.Transform.Position.X, 5, 10);
        Assert.Equal(-1, recorder.Hits.Single().Normal.X, 1e-3f);
    }

    /// <summary>A mirrored and stretched object keeps its shape while it rotates, and its collider matches what is drawn.</summary>
    [Fact]
    public void MirroredBodyStillRotatesCounterclockwise()
    {
        using var world = new TestWorld();
        var (body, _) = AddBody(0, 0, Vector2.One, body => (body.GravityScale, body.AngularVelocity) = (0, 90));
        // The half turn makes the object's right point to -X. A quarter turn counterclockwise on
        // screen then brings it to -Y, while a clockwise one would give +Y.
        body.Transform.LocalEuler = new Vector3(0, 180, 0);
        body.Transform.LocalScale = new Vector3(2, 1, 1);
        // 61 frames take slightly over a second, enough for about 90°.
        world.Step(61);
        var right = body.Transform.Right;
        Assert.Equal(0, right.X, 0.05f);
        Assert.Equal(-1, right.Y, 0.05f);
        // The side that is stretched to 2 now stands upright, so it shows up as the height of the
        // bounds.
        Assert.Equal(2, body.Object.Get<BoxCollider>()!.Bounds.Height, 0.1f);
    }
}
