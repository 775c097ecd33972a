/*
 * Walls are looked for by raycast at the moment of each call, with no state between calls.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Detects walls in front of and behind an enemy.</summary>
public sealed class WallDetector : SceneComponent
{
    public float MaxDistance { get; set; } = 1;

    public bool IsWallAhead() => IsWall(1);

    public bool IsWallBehind() => IsWall(-1);

    public bool IsWallNear() => IsWallAhead() || IsWallBehind();

    /// <summary>
    /// Any ground-layer hit within MaxDistance counts, as the surface's slope isn't checked.
    /// </summary>
    private bool IsWall(float side) =>
        World.Collisions.Raycast(Transform.Position.AsVector2(), (Transform.Right * side).AsVector2(), MaxDistance, out _, GameManager.LayerGroundMask);
}
