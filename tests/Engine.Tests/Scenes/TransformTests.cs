using System.Numerics;

namespace Eightfold.Engine.Tests.Scenes;

public class TransformTests
{
    private static Transform Make(Transform? parent = null, Vector3 position = default)
    {
        var made = new SceneObject("made", parent).Transform;
        made.LocalPosition = position;
        return made;
    }

    [Fact]
    public void AUnitThatTurnsRoundTakesEverythingWithIt()
    {
        using var world = new TestWorld();
        var unit = Make(position: new(10, 0, 0));
        var muzzle = Make(unit, new(2, 1, 0));
        unit.LocalEuler = new(0, 180, 0);
        Assert.Equal(new Vector3(8, 1, 0), muzzle.Position);
        Assert.Equal(-Vector3.UnitX, muzzle.Right);
        Assert.Equal(new Vector3(0, 180, 0), muzzle.EulerAngles);
        muzzle.LocalEuler = new(0, 180, 0);
        Assert.Equal(Vector3.Zero, muzzle.EulerAngles);
        unit.LocalEuler = new(0, 540, -90);
        Assert.Equal(new Vector3(0, 180, 270), unit.LocalEuler);
    }

    [Theory]
    [InlineData(1, 0, 30)]
    [InlineData(1, 180, 30)]
    [InlineData(-1, 0, 30)]
    [InlineData(-1, 180, 0)]
    [InlineData(-2, 0, 90)]
    public void ANewParentChangesNothingThatIsSeen(float mirror, float facing, float tilt)
    {
        using var world = new TestWorld();
        var parent = Make(position: new(3, 4, 0));
        parent.LocalScale = new(mirror, Math.Abs(mirror), Math.Abs(mirror));
        parent.LocalEuler = new(0, facing, tilt);
        var child = Make(position: new(1, 2, 0));
        child.LocalEuler = new(0, 0, 20);
        var tip = Make(child, new(1, 0.5f, 0));
        var (place, seen, angles) = (child.Position, tip.Position, child.EulerAngles);

        child.SetParent(parent);
        Near(place, child.Position);
        Near(seen, tip.Position);
        Near(angles, child.EulerAngles);
        child.SetParent(null);
        Near(seen, tip.Position);
        Near(Vector3.One, child.LocalScale);

        child.SetParent(parent, keepWorldPose: false);
        Near(parent.TransformPoint(child.LocalPosition), child.Position);
    }

    [Fact]
    public void WhatMovesInFixedStepsIsDrawnBetweenThem()
    {
        using var world = new TestWorld();
        var walker = new SceneObject("walker").Add<Walker>().Transform;
        var follower = Make(walker, new(0, 1, 0));
        float StepAndGetDrawnX()
        {
            world.Step();
            return follower.DrawnPosition.X;
        }

        // One unit per fixed step of 0.02 s is 0.8333 units per frame, no matter which frames have a fixed step. The
        // drawn position is one step behind.
        world.Step(10);
        var before = StepAndGetDrawnX();
        for (var i = 0; i < 30; i++)
        {
            var now = StepAndGetDrawnX();
            Assert.Equal(before + 1 / 1.2f, now, 0.001f);
            before = now;
        }

        // A rotation doesn't interrupt the interpolation; setting the position does.
        walker.LocalEuler = new(0, 180, 0);
        Assert.Equal(before, follower.DrawnPosition.X, 0.001f);
        walker.Position = new(100, 0, 0);
        Assert.Equal(100, follower.DrawnPosition.X);
    }

    private sealed class Walker : SceneComponent
    {
        protected internal override void OnFixedStep() => Transform.Position += Vector3.UnitX;
    }

    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True((expected - actual).Length() < 0.001f, $"expected {expected}, not {actual}");
}
