using System.Numerics;

namespace Eightfold;

/// <summary>Feels for walls before and behind an enemy.</summary>
public sealed class EnemyWallTrigger : SceneComponent
{
    public float DistanceContact { get; set; } = 1;

    public bool CheckWallFront() => IsWall(1);

    public bool CheckWallBehind() => IsWall(-1);

    public bool CheckWallContact() => CheckWallFront() || CheckWallBehind();

    private bool IsWall(float side)
    {
        var (from, ahead) = (Transform.Position, Transform.Right * side);
        return World.Collisions.Ray(
            new Vector2(from.X, from.Y), new Vector2(ahead.X, ahead.Y), DistanceContact, out _, GameManager.LayerGroundMask);
    }
}
