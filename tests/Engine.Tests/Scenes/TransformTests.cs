/*
 * Checks how a transform derives its world pose and its drawn position from its own local values
 * and those of its parent. Each test starts a TestWorld, builds a small hierarchy with Create and
 * compares poses before and after a change. The tests of drawn positions also step the world,
 * because fixed steps move the objects through Walker or Spawner, while the drawn position is read
 * after each frame. AssertNear allows for rounding where an exact comparison would be too strict.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Scenes;

public class TransformTests
{
    private static Transform Create(Transform? parent = null, Vector3 position = default)
    {
        // The position is set after the parent is given, so it is relative to the parent and not
        // to the world.
        var transform = new SceneObject("made", parent).Transform;
        transform.LocalPosition = position;
        return transform;
    }

    [Fact]
    public void ChildrenFollowTheRotationOfTheirParent()
    {
        using var world = new TestWorld();
        var unit = Create(position: new(10, 0, 0));
        var muzzle = Create(unit, new(2, 1, 0));
        unit.LocalEuler = new(0, 180, 0);
        // The half turn around Y negates the muzzle's local X but leaves its Y: 10 - 2 = 8, and 1
        // stays 1.
        Assert.Equal(new Vector3(8, 1, 0), muzzle.Position);
        Assert.Equal(-Vector3.UnitX, muzzle.Right);
        Assert.Equal(new Vector3(0, 180, 0), muzzle.EulerAngles);
        muzzle.LocalEuler = new(0, 180, 0);
        // Two half turns add up to 360°, which must be reported as 0.
        Assert.Equal(Vector3.Zero, muzzle.EulerAngles);
        unit.LocalEuler = new(0, 540, -90);
        // Angles are brought into the range from 0 to below 360: 540 - 360 = 180, and -90 + 360 =
        // 270.
        Assert.Equal(new Vector3(0, 180, 270), unit.LocalEuler);
    }

    [Theory]
    [InlineData(1, 0, 30)]
    [InlineData(1, 180, 30)]
    [InlineData(-1, 0, 30)]
    [InlineData(-1, 180, 0)]
    [InlineData(-2, 0, 90)]
    public void ChangingTheParentKeepsTheWorldPose(float mirror, float facing, float tilt)
    {
        using var world = new TestWorld();
        var parent = Create(position: new(3, 4, 0));
        // Only X can be negative. The size is the same along all axes, since a tilted child under
        // an uneven scale would be skewed, which position, rotation and scale can't express.
        parent.LocalScale = new(mirror, Math.Abs(mirror), Math.Abs(mirror));
        parent.LocalEuler = new(0, facing, tilt);
        var child = Create(position: new(1, 2, 0));
        child.LocalEuler = new(0, 0, 20);
        // The tip is never moved to another parent itself. Its position shows whether the child's
        // rotation and scale are right, which the child's own position can't show.
        var tip = Create(child, new(1, 0.5f, 0));
        var (childPosition, tipPosition, childAngles) = (child.Position, tip.Position, child.EulerAngles);

        child.SetParent(parent);
        AssertNear(childPosition, child.Position);
        AssertNear(tipPosition, tip.Position);
        AssertNear(childAngles, child.EulerAngles);
        child.SetParent(null);
        AssertNear(tipPosition, tip.Position);
        // The scale must return to one, even after a parent that mirrors or doubles, so nothing
        // builds up when an object changes its parent repeatedly.
        AssertNear(Vector3.One, child.LocalScale);

        // Without keeping the world pose, the local position stays as it is and is now read in the
        // parent's space, so the child may jump.
        child.SetParent(parent, keepWorldPose: false);
        AssertNear(parent.TransformPoint(child.LocalPosition), child.Position);
    }

    [Fact]
    public void ElementKeepsItsSizeUnderAnotherParentWhileItIsEnlarged()
    {
        using var world = new TestWorld();
        var (screen, button) = (SceneObject.CreateUi("screen").Transform, (UiTransform)SceneObject.CreateUi("button").Transform);
        screen.LocalScale = new(2, 2, 1);
        button.ExtraScale = 1.5f;
        button.SetParent(screen);
        // The screen's scale of 2 must be compensated when the parent changes. Otherwise, the
        // button would have a scale of 2 * 1.5 = 3.
        AssertNear(new(1.5f, 1.5f, 1), button.WorldScale);
    }

    [Fact]
    public void DrawnPositionIsInterpolatedBetweenFixedSteps()
    {
        using var world = new TestWorld();
        var walker = new SceneObject("walker").Add<Walker>().Transform;
        var follower = Create(walker, new(0, 1, 0));
        float StepAndGetDrawnX()
        {
            world.Step();
            return follower.DrawnPosition.X;
        }

        // One unit per fixed step of 0.02 s is 0.8333 units per frame, no matter which frames have a fixed step. The
        // drawn position is one step behind.
        world.Step(10);
        var previous = StepAndGetDrawnX();
        for (var i = 0; i < 30; i++)
        {
            var current = StepAndGetDrawnX();
            Assert.Equal(previous + 1 / 1.2f, current, 0.001f);
            previous = current;
        }

        // The X is the one already drawn, so only Y changes and the follower stays on the walker's
        // axis of rotation for the next check.
        follower.DrawnPosition = new(previous, 5, 0);
        AssertNear(new(previous, 5, 0), follower.DrawnPosition);

        // A rotation doesn't interrupt the interpolation; setting the position does.
        walker.LocalEuler = new(0, 180, 0);
        Assert.Equal(previous, follower.DrawnPosition.X, 0.001f);
        walker.Position = new(100, 0, 0);
        // The comparison is exact: a drawn position blended from the old and the new one would be
        // somewhere before 100.
        Assert.Equal(100, follower.DrawnPosition.X);
    }

    /// <summary>For example, an effect whose tween starts at another position than the one where it ended the last time.</summary>
    [Fact]
    public void ObjectActivatedInFixedStepIsFirstDrawnAtItsActualPosition()
    {
        using var world = new TestWorld();
        var effect = new SceneObject("effect") { ActiveSelf = false };
        new SceneObject("spawner").Add<Spawner>(spawner => spawner.Spawned = effect);
        // Twenty frames of 1/60 s contain about 16 fixed steps, so the effect appears several
        // times, at different moments within a frame.
        for (var i = 0; i < 20; i++)
        {
            world.Step();
            if (effect.IsActive) AssertNear(effect.Transform.Position, effect.Transform.DrawnPosition);
        }
    }

    /// <summary>Activates the object in every second fixed step, and then moves it.</summary>
    private sealed class Spawner : SceneComponent
    {
        public SceneObject Spawned { get; set; } = null!;

        protected internal override void OnFixedStep()
        {
            Spawned.ActiveSelf = !Spawned.ActiveSelf;
            // The move comes after the activation, so the position at which the object was
            // activated is already outdated when it is first drawn.
            if (Spawned.ActiveSelf) Spawned.Transform.LocalPosition += Vector3.UnitX;
        }
    }

    private sealed class Walker : SceneComponent
    {
        protected internal override void OnFixedStep() => Transform.Position += Vector3.UnitX;
    }

    private static void AssertNear(Vector3 expected, Vector3 actual) =>
        Assert.True((expected - actual).Length() < 0.001f, $"expected {expected}, not {actual}");
}
