using System.Numerics;

namespace Eightfold;

/// <summary>Rotates its object to the slope of the ground below, once after each activation. For flat effects, such as warning marks.</summary>
public sealed class FollowSlope : SceneComponent
{
    /// <summary>Maximum distance between the object and the ground, above and below.</summary>
    private const float MaxGroundDistance = 0.6f;

    private bool _isRotated;

    protected override void OnActivated() => _isRotated = false;

    protected override void OnEveryFrame()
    {
        if (_isRotated) return;
        _isRotated = true;
        Transform.Rotation = Terrain.FindGround(Transform.Position.AsVector2() + new Vector2(0, MaxGroundDistance), out var ground, 2 * MaxGroundDistance)
            ? Terrain.RotationOn(ground) : Quaternion.Identity;
    }
}
