/*
 * Each check casts a new ray from the object's position against the ground layers; no result is
 * kept.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Detects walls in front of and behind an enemy.</summary>
public sealed class EnemyWallTrigger : SceneComponent
{
    public float DistanceContact { get; set; } = 1;

    public bool CheckWallFront() => IsWall(1);

    public bool CheckWallBehind() => IsWall(-1);

    public bool CheckWallContact() => CheckWallFront() || CheckWallBehind();

    /// <summary>
    /// Front is where Transform.Right points; a side of -1 reverses it.
    /// </summary>
    private bool IsWall(float side) =>
        World.Collisions.Raycast(Transform.Position.AsVector2(), (Transform.Right * side).AsVector2(), DistanceContact, out _, GameManager.LayerGroundMask);
}
