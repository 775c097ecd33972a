/*
 * Places a box or capsule just above flat or sloping ground and sweeps it in all relevant
 * directions. A first long sweep finds the ground and the unit is set down with GroundGap left
 * below it. The later sweeps rely on that position: those that approach the ground must report
 * exact distances and normals, the others must find nothing.
 */
using System.Numerics;

namespace Eightfold.Engine.Tests.Collision;

/// <summary>Units stay 0.01 above the ground. Their sweeps have to be exact there, on slopes and far from the origin, too.</summary>
public class RestingUnitTests
{
    private const float GroundGap = 0.01f;

    public static TheoryData<float, float, bool> GroundCases()
    {
        var cases = new TheoryData<float, float, bool>();
        foreach (var x in (float[])[0, 5000, -5000.37f])
            foreach (var slope in (float[])[0, 44, -44])
                foreach (var isCapsule in (bool[])[false, true])
                    cases.Add(x, slope, isCapsule);
        return cases;
    }

    [Theory, MemberData(nameof(GroundCases))]
    public void SweepsOfARestingUnitMatchTheGround(float x, float slope, bool isCapsule)
    {
        using var world = new TestWorld();
        var ground = new SceneObject("ground");
        ground.Transform.Position = new Vector3(x, 0, 0);
        ground.Transform.LocalEuler = new Vector3(0, 0, slope);
        // The offset puts the middle of the top surface at the object's position, so the slope
        // turns around that point.
        ground.Add<BoxCollider>(box => (box.Size, box.Offset) = (new Vector2(40, 2), new Vector2(0, -1)));

        var unit = new SceneObject("unit");
        unit.Transform.Position = new Vector3(x + 0.3f, 3, 0);
        Collider body = isCapsule
            ? unit.Add<CapsuleCollider>(capsule => capsule.Size = new Vector2(0.8f, 1.9f))
            : unit.Add<BoxCollider>(box => box.Size = new Vector2(0.8f, 1.9f));
        Assert.True(World.Collisions.Sweep(body, -Vector2.UnitY, 10, out var landing));
        unit.Transform.Position -= new Vector3(0, landing.Distance - GroundGap, 0);

        // This is the up vector turned by the slope. For 44° it is about (-0.69, 0.72), so the
        // ground rises to the right.
        var normal = new Vector2(-MathF.Sin(slope * MathF.PI / 180), MathF.Cos(slope * MathF.PI / 180));
        var tangent = new Vector2(normal.Y, -normal.X);

        Assert.False(World.Collisions.Sweep(body, Vector2.UnitX, 0, out _), "it touches where it stands");
        // The sweep is just as long as the gap, so a hit at the very end of its length has to
        // count.
        Assert.True(World.Collisions.Sweep(body, -Vector2.UnitY, GroundGap, out var below), "the ground is lost");
        // Near x = 5000, neighbouring floats are about 0.0005 apart, which just fits into this
        // tolerance.
        Assert.Equal(GroundGap, below.Distance, 0.0006f);
        Assert.Equal(normal.X, below.Normal.X, 1e-4f);
        Assert.False(World.Collisions.Sweep(body, Vector2.UnitY, 5, out _), "it hits its head on the floor");
        // Moving parallel to the surface keeps the gap, so even five units along it must not
        // touch.
        Assert.False(World.Collisions.Sweep(body, tangent, 5, out _), "it can't walk up or down");
        Assert.False(World.Collisions.Sweep(body, -tangent, 5, out _), "it can't walk up or down");
        foreach (var direction in (int[])[-1, 1])
        {
            // On flat ground normal.X is 0, so neither direction is uphill and both sweeps must
            // miss.
            var isUphill = normal.X * direction < 0;
            Assert.Equal(isUphill, World.Collisions.Sweep(body, new Vector2(direction, 0), 5, out var ahead));
            if (!isUphill) continue;
            // Horizontally, a slope that lies 0.01 below is 0.01 / tan 44° ≈ 0.0104 away. The
            // normal's X changes sign with the slope, but this distance doesn't.
            Assert.Equal(GroundGap / MathF.Tan(44 * MathF.PI / 180), ahead.Distance, 0.0006f);
            Assert.Equal(normal.Y, ahead.Normal.Y, 1e-4f);
        }
    }
}
