/*
 * Checks the parts of a posed skeleton: their mirror image when the unit is turned, a part that
 * follows a driver, and the memory allocated by steady playback. Unit creates a skeleton from the
 * world's assets, so a TestWorld must be started first. The poses are read after stepping the
 * world, which updates the skeletons and the colliders that follow them.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests;

public class PartTests
{
    private static Skeleton Unit(string name, Transform? parent = null)
    {
        var unit = new SceneObject(name, parent).Add<Skeleton>(s => s.Data = World.Assets.Get<SkeletonData>(name));
        // The animation gives the parts an asymmetric pose, in which a missing mirroring shows.
        unit.Set(0, "attack_a");
        return unit;
    }

    /// <summary>Units turn round by half a turn, effects by a scale; one may stand in the other.</summary>
    [Theory]
    [InlineData(0, 1, 0, 1)]
    [InlineData(180, 1, 0, -1)]
    [InlineData(0, -1, 0, -1)]
    [InlineData(180, -1, 0, 1)]
    [InlineData(180, 1, 180, 1)]
    [InlineData(0, -1, 180, 1)]
    public void ATurnedUnitIsTheMirrorImageInAllItsParts(float turn, float scale, float innerTurn, float side)
    {
        using var world = new TestWorld();
        var plain = Unit("vuru");
        var outer = new SceneObject("outer");
        outer.Transform.LocalEuler = new Vector3(0, turn, 0);
        // A half turn and a negative scale each flip the X axis, and two flips cancel each other
        // out. With a turn of 180 and a scale of -1, the side is therefore 1.
        outer.Transform.LocalScale = new Vector3(scale, 1, 1);
        var turned = Unit("vuru", outer.Transform);
        turned.Transform.LocalEuler = new Vector3(0, innerTurn, 0);
        var collider = new SceneObject("claw", turned.Transform);
        collider.Add<PartFollower>(f => (f.Part, f.Fits) = ("weapon", true));
        var box = collider.Add<BoxCollider>();
        // Both units play the same animation for the same nine frames, so only the mirroring can
        // make them differ.
        world.Step(9);

        var (part, mirrored) = (plain.Part("weapon")!, turned.Part("weapon")!);
        AssertMirrored(part.Position, mirrored.Position);
        AssertMirrored(part.Tip, mirrored.Tip);
        AssertMirrored(part.Axis, mirrored.Axis);
        // The drawn corner of the blade and that of the collider on it.
        AssertMirrored(Vector2.Transform(part.Box.Min, part.ToWorld), Vector2.Transform(mirrored.Box.Min, mirrored.ToWorld));
        // The minimum of the part's box corresponds to the collider's corner with the lowest X and
        // the highest Y.
        var corner = box.Offset + box.Size * new Vector2(-0.5f, 0.5f);
        AssertMirrored(Vector2.Transform(part.Box.Min, part.ToWorld), Vector2.Transform(corner, collider.Transform.ToPlane));

        // Only X changes its sign: with a side of -1, (0.5, 1) is expected at (-0.5, 1).
        void AssertMirrored(Vector2 wanted, Vector2 found) =>
            Assert.True(Vector2.Distance(wanted * new Vector2(side, 1), found) < 0.002f, $"{found} instead of {wanted} times {side}");
    }

    [Fact]
    public void ADrivenPartTakesWhatItCarriesAlong()
    {
        using var world = new TestWorld();
        var unit = Unit("vuru");
        var puppeteer = new SceneObject("puppeteer").Transform;
        puppeteer.Position = new Vector3(1, 2, 0);
        unit.Part("handFront")!.Driver = puppeteer;
        world.Step(3);
        var hand = unit.Part("handFront")!.Position;
        Assert.True(Vector2.Distance(new Vector2(1, 2), hand) < 0.001f);
        // The weapon has no driver of its own, so it can only be near the hand if it was moved
        // along with it.
        Assert.True(Vector2.Distance(unit.Part("weapon")!.Position, hand) < 0.2f);
    }

    [Fact]
    public void ASteadyFightAllocatesNothing()
    {
        using var world = new TestWorld();
        var units = new[] { Unit("vuru"), Unit("runner"), Unit("lamia"), Unit("walker") };
        foreach (var unit in units) unit.Set(0, unit.Name == "vuru" ? "attack_d" : "attack", loop: true);
        // The first two seconds let buffers grow and code that runs only once finish, so that the
        // measurement covers the steady state.
        world.Step(120);
        // The counter covers only this thread, so allocations on other threads don't appear in the
        // result.
        var before = GC.GetAllocatedBytesForCurrentThread();
        world.Step(120);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
