using System.Numerics;

namespace Eightfold.Engine.Tests.Collision;

public class MirroredColliderTests
{
    /// <summary>
    /// An effect's collider in front of its unit. Both the unit and the effect can be turned by 180° or mirrored by a
    /// negative scale.
    /// </summary>
    [Theory]
    [InlineData(0, 1, 0, 1, 1)]
    [InlineData(180, 1, 0, 1, -1)]
    [InlineData(0, -1, 0, 1, -1)]
    [InlineData(180, 1, 0, -1, 1)]
    [InlineData(180, -1, 0, 1, 1)]
    [InlineData(180, 1, 180, 1, 1)]
    [InlineData(0, -1, 180, -1, -1)]
    public void ColliderFollowsRotationAndMirroringOfItsObject(float unitRotation, float unitScale, float effectRotation, float effectScale, int expectedSide)
    {
        using var world = new TestWorld();
        var unit = new SceneObject("unit");
        unit.Transform.Position = new Vector3(5000, 2, -100);
        var effect = new SceneObject("effect", unit.Transform);
        var hitbox = effect.Add<PolygonCollider>(polygon => polygon.Points = [new(1, 0), new(3, 0), new(3, 1)]);
        world.Step();

        unit.Transform.LocalEuler = new Vector3(0, unitRotation, 0);
        unit.Transform.LocalScale = new Vector3(unitScale, 1, 1);
        effect.Transform.LocalEuler = new Vector3(0, effectRotation, 0);
        effect.Transform.LocalScale = new Vector3(effectScale, 1, 1);

        Assert.Equal(expectedSide, MathF.Sign(effect.Transform.TransformPoint(Vector3.UnitX).X - 5000));
        Assert.Equal(expectedSide > 0 ? new Area(5001, 2, 2, 1) : new Area(4997, 2, 2, 1), hitbox.Bounds);
        // The slope rises away from the unit, between 1 and 3 units from its centre. A horizontal ray at half the height hits the slope at 2.
        Assert.True(World.Collisions.Raycast(new Vector2(5000, 2.5f), new Vector2(expectedSide, 0), 10, out var hit));
        Assert.Equal(2, hit.Distance, 1e-3f);
        Assert.True(hit.Normal.X * expectedSide < 0 && hit.Normal.Y > 0);
        Assert.False(World.Collisions.Raycast(new Vector2(5000, 2.5f), new Vector2(-expectedSide, 0), 10, out _));
    }
}
