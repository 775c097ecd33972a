/*
 * Checks skeletons as parts of a scene: mirrored when a unit turns around, first drawn in the
 * right pose, with cloth, driven parts and running feet that move as they should. CreateUnit loads
 * a unit from the world's assets, so each test starts a TestWorld before calling it. Small
 * components defined here move or activate objects at a certain point of the frame, and the tests
 * then read part positions after Step. Where two units are compared, they are stepped together, so
 * that both are at the same time in their animation.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests;

public class SkeletonPartTests
{
    private static Skeleton CreateUnit(string name, Transform? parent = null)
    {
        var unit = new SceneObject(name, parent).Add<Skeleton>(s => s.Data = World.Assets.Get<SkeletonData>(name));
        // An attack is asymmetric and moves many parts, so errors in mirroring or updating show.
        // Only vuru has its attacks numbered by letter.
        unit.Play(0, name == "vuru" ? "attack_a" : "attack");
        return unit;
    }

    /// <summary>Units turn around by a rotation of 180°, effects by a negative scale. One can be the other's child.</summary>
    [Theory]
    [InlineData(0, 1, 0, 1)]
    [InlineData(180, 1, 0, -1)]
    [InlineData(0, -1, 0, -1)]
    [InlineData(180, -1, 0, 1)]
    [InlineData(180, 1, 180, 1)]
    [InlineData(0, -1, 180, 1)]
    public void TurnedUnitIsMirroredInAllParts(float outerRotation, float outerScale, float innerRotation, float expectedSide)
    {
        using var world = new TestWorld();
        var unturned = CreateUnit("vuru");
        var outer = new SceneObject("outer");
        outer.Transform.LocalEuler = new Vector3(0, outerRotation, 0);
        // Each half turn and each negative scale flips X once, and two flips cancel each other
        // out. An outer scale of -1 with an inner rotation of 180 therefore gives a side of 1.
        outer.Transform.LocalScale = new Vector3(outerScale, 1, 1);
        var turned = CreateUnit("vuru", outer.Transform);
        turned.Transform.LocalEuler = new Vector3(0, innerRotation, 0);
        var collider = new SceneObject("claw", turned.Transform);
        // The follower moves the collider onto the weapon and adapts its box, so the collider is
        // tested through the same mirroring as the drawing.
        collider.Add<PartFollower>(f => (f.PartName, f.ResizesCollider) = ("weapon", true));
        var box = collider.Add<BoxCollider>();
        world.Step(9);

        var (part, mirrored) = (unturned.Part("weapon")!, turned.Part("weapon")!);
        AssertMirrored(part.Position, mirrored.Position);
        AssertMirrored(part.Tip, mirrored.Tip);
        AssertMirrored(part.Direction, mirrored.Direction);
        // The same corner of the blade, as drawn and in the collider that follows it.
        AssertMirrored(Vector2.Transform(part.Bounds.Min, part.ToWorld), Vector2.Transform(mirrored.Bounds.Min, mirrored.ToWorld));
        // The minimum of the part's bounds corresponds to the collider's corner with the lowest X
        // and the highest Y.
        var corner = box.Offset + box.Size * new Vector2(-0.5f, 0.5f);
        AssertMirrored(Vector2.Transform(part.Bounds.Min, part.ToWorld), Vector2.Transform(corner, collider.Transform.ToWorld2D));

        // The sign applies to X alone: for a side of -1, the mirror image of (0.5, 1) is (-0.5,
        // 1). The tolerance is a distance in world units.
        void AssertMirrored(Vector2 expected, Vector2 actual) =>
            Assert.True(Vector2.Distance(expected * new Vector2(expectedSide, 1), actual) < 0.002f, $"{actual} instead of {expected} times {expectedSide}");
    }

    /// <summary>Many effects appear at an animation event or late in the frame, when the other skeletons have already been updated.</summary>
    [Fact]
    public void SkeletonActivatedLateInFrameIsFirstDrawnInItsAnimation()
    {
        using var world = new TestWorld();
        var posed = CreateUnit("vuru");
        posed.CurrentEntry(0)!.Time = 0.2f;
        // Applies the new time at once, without a step that would advance the animation beyond 0.2
        // s.
        posed.UpdatePose();
        var expected = posed.Part("head")!.Position;
        var effect = new SceneObject("effect") { ActiveSelf = false };
        var unit = CreateUnit("vuru", effect.Transform);
        unit.CurrentEntry(0)!.Time = 0.2f;
        var crown = new SceneObject("crown", unit.Transform);
        crown.Add<PartFollower>(follower => follower.PartName = "head");
        new SceneObject("spawner").Add<LateActivation>(spawner => spawner.Activated = effect);
        // The effect is activated at the end of this frame. Its pose has to be computed after
        // that, but without advancing its time, or it would differ from the expected one.
        world.Step();
        Assert.Equal(expected, unit.Part("head")!.Position);
        // The crown must follow in the same frame. Its position depends on the unit's pose, so it
        // has to be updated after it.
        Assert.Equal(expected, crown.Transform.Position.AsVector2());
    }

    private sealed class LateActivation : SceneComponent
    {
        public SceneObject Activated { get; set; } = null!;

        protected internal override void OnLateFrame() => Activated.ActiveSelf = true;
    }

    /// <summary>Right after the unit turns around, the cloth is still at its old position. Then it swings to the other side.</summary>
    [Fact]
    public void ScarfSwingsToTheOtherSideAfterATurn()
    {
        using var world = new TestWorld();
        var (unturned, turned) = (TestSkeletons.Create("vuru"), TestSkeletons.Create("vuru"));
        // Lets the cloth settle before the turn, so that its movement afterwards comes only from
        // the turn.
        world.Step(60);
        var previousTip = turned.Part("scarf4")!.Tip;
        turned.Transform.LocalRotation = Rotations.FromEuler(0, 180, 0);
        world.Step();
        // One frame after the turn, the tip may have moved by at most 0.25. A scarf that was
        // mirrored with the unit would jump to the other side at once.
        Assert.Equal(previousTip.X, turned.Part("scarf4")!.Tip.X, 0.25f);
        world.Step(240);
        var (unturnedTip, mirrored) = (unturned.Part("scarf4")!.Tip, turned.Part("scarf4")!.Tip);
        // After four seconds, the scarf hangs still again. Both units stand at the origin, so the
        // mirror image of X is simply -X.
        Assert.Equal(-unturnedTip.X, mirrored.X, 0.01f);
        Assert.Equal(unturnedTip.Y, mirrored.Y, 0.01f);
    }

    [Fact]
    public void DrivenPartMovesItsChildren()
    {
        using var world = new TestWorld();
        var unit = CreateUnit("vuru");
        var driver = new SceneObject("puppeteer").Transform;
        driver.Position = new Vector3(1, 2, 0);
        unit.Part("handFront")!.Driver = driver;
        world.Step(3);
        var hand = unit.Part("handFront")!.Position;
        Assert.True(Vector2.Distance(new Vector2(1, 2), hand) < 0.001f);
        // The weapon is carried by the hand and isn't driven itself yet, so its distance from the
        // hand stays small.
        Assert.True(Vector2.Distance(unit.Part("weapon")!.Position, hand) < 0.2f);
        unit.Part("weapon")!.Driver = driver;
        world.Step();
        // A driver also determines the rotation. This one is unrotated, which makes the weapon
        // point upwards, whatever the attack does with it.
        Assert.True(unit.Part("weapon")!.Direction.Y > 0.9f);
    }

    /// <summary>A severed part flies in fixed steps, which are longer than a frame, and its unit may still move, too.</summary>
    [Fact]
    public void DrivenPartMovesEvenly()
    {
        using var world = new TestWorld();
        var unit = CreateUnit("vuru");
        // The unit moves the other way. If its movement were added to that of the head, the head
        // would advance by less than its driver does.
        unit.Object.Add<Flight>(flight => flight.Movement = new(-0.02f, 0, 0));
        var driver = new SceneObject("severed").Add<Flight>(flight => flight.Movement = new(0.1f, 0, 0)).Transform;
        var head = unit.Part("head")!;
        head.Driver = driver;
        // The first frames give the interpolation two fixed steps to blend between.
        world.Step(3);
        for (var frame = 0; frame < 12; frame++)
        {
            var previousX = head.DrawnPosition.X;
            world.Step();
            // 0.1 units in each of 50 fixed steps per second are 0.0833 units in each of 60
            // frames, whether or not a frame contains a fixed step.
            Assert.Equal(0.1f * 50 / 60, head.DrawnPosition.X - previousX, 0.001f);
        }
    }

    private sealed class Flight : SceneComponent
    {
        public Vector3 Movement { get; set; }

        protected internal override void OnFixedStep() => Transform.Position += Movement;
    }

    /// <summary>The run animation is made for one speed. Its playback adapts to the unit's actual speed and size.</summary>
    [Theory]
    [InlineData("vuru", 5, 1)]
    [InlineData("vuru", 9, 1)]
    [InlineData("rudevav", 7, 0.8f)]
    [InlineData("runner", 7, 1.5f)]
    public void FeetDoNotSlideOnTheGround(string name, float speed, float scale)
    {
        using var world = new TestWorld();
        var data = World.Assets.Get<SkeletonData>(name)!;
        var unit = new SceneObject(name).Add<Skeleton>(s => s.Data = data);
        unit.Transform.LocalScale = new Vector3(scale);
        unit.Play(0, "run", loop: true);
        // Gives the playback a second to adapt to the speed before anything is measured.
        for (var i = 0; i < 60; i++) StepAndGetFootX();
        var (footMovements, previousX) = (new List<float>(), StepAndGetFootX());
        for (var i = 0; i < 100; i++)
        {
            var footMovement = StepAndGetFootX() - previousX;
            // Adding the difference makes this the foot's current X, ready for the next frame.
            previousX += footMovement;
            // Skips frames in which the foot is lifted and moves faster than the body.
            if (footMovement < speed / 60 / 2) footMovements.Add(footMovement);
        }
        // Without enough frames on the ground, the median below would say little.
        Assert.True(footMovements.Count > 20);
        // The median ignores the few frames in which the foot touches down or lifts off. The
        // tolerance is 2% of the body's movement per frame, for example 0.0017 units at a speed of
        // 5.
        Assert.Equal(0, footMovements.Order().ElementAt(footMovements.Count / 2), 0.02f * speed / 60);

        float StepAndGetFootX()
        {
            // The unit moves by speed / 60 before each frame, so that the step sees the movement
            // to which it adapts the playback.
            unit.Transform.Position += new Vector3(speed / 60, 0, 0);
            world.Step();
            // The channel holds the foot's X relative to the unit, in units of the pose. The
            // scales of the rig, the data and the object convert it to world units.
            return unit.Transform.Position.X + unit.Body!.GetChannel("footFront", 0) * data.SolverRig.PoseScale * data.Scale * scale;
        }
    }

    [Fact]
    public void AnimatedUnitsDoNotAllocate()
    {
        using var world = new TestWorld();
        var units = new[] { CreateUnit("vuru"), CreateUnit("runner"), CreateUnit("lamia"), CreateUnit("walker") };
        // The loop keeps the animations running for the whole measurement, on a second track above
        // the one started by CreateUnit.
        foreach (var unit in units) unit.Play(1, unit.Name == "vuru" ? "attack_d" : "attack", loop: true);
        // The first two seconds let buffers reach their final size, so that only the steady state
        // is measured.
        world.Step(120);
        Assert.Equal(0, Garbage.Measure(() => world.Step(120)));
    }
}
