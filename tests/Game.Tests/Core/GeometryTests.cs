/*
 * Checks matrix decomposition, movement towards a target, and the conversion of angles to
 * directions. Results of trigonometry and matrix products are compared with a small tolerance.
 */
using System.Numerics;

namespace Eightfold.Tests;

public class GeometryTests
{
    [Theory]
    [InlineData(-2, 3, 4)]
    [InlineData(2, -3, 4)]
    public void DecomposedMatrixCanBeRecomposed(float x, float y, float z)
    {
        var originalRotation = Quaternion.CreateFromYawPitchRoll(0.4f, -0.7f, 1.9f);
        var matrix = Matrix4x4.CreateScale(x, y, z) * Matrix4x4.CreateFromQuaternion(originalRotation)
            * MatrixCalculation.TranslationMatrix(new Vector3(1, 2, 3));
        MatrixCalculation.DecomposeMatrix(matrix, out var position, out var rotation, out var scale);
        Assert.Equal(new Vector3(1, 2, 3), position);
        // Both cases expect the negative sign on X. Mirroring Y equals mirroring X plus half a
        // turn around Z, so (2, -3, 4) comes back as (-2, 3, 4) with another rotation. That is why
        // the recomposed matrix is compared, not the rotation.
        Assert.True((scale - new Vector3(-2, 3, 4)).Length() < 1e-4f, $"{scale}");
        var recomposed = Matrix4x4.CreateScale(scale) * Matrix4x4.CreateFromQuaternion(rotation) * Matrix4x4.CreateTranslation(position);
        Assert.True((Vector3.Transform(Vector3.One, recomposed) - Vector3.Transform(Vector3.One, matrix)).Length() < 1e-4f);
    }

    /// <summary>At speed 2 the movement takes half a second, even if the target moves meanwhile.</summary>
    [Fact]
    public void MovementToMovingTargetArrivesInTime()
    {
        using var world = new GameWorld();
        var (mover, target, hasArrived) = (new SceneObject("moved").Transform, new SceneObject("target").Transform, false);
        World.Routines.Start(MovementUtils.MoveTo(mover, target, speed: 2, () => hasArrived = true));
        world.Step(20);
        target.Position = new Vector3(5, 1, 0);
        Assert.False(hasArrived);
        // Half a second is 30 frames. After 20 the mover is still on its way, and after 35 it must
        // be exactly at the new position.
        world.Step(15);
        Assert.Equal((true, target.Position), (hasArrived, mover.Position));
    }

    [Fact]
    public void NinetyDegreesPointUp() => Assert.True((UtilityGame.DegreeToVector2(90) - Vector2.UnitY).Length() < 1e-6f);
}
