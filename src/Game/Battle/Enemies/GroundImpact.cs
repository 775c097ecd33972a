using System.Numerics;

namespace Eightfold;

/// <summary>Dust where an enemy or its weapon hits the ground, aligned with the slope.</summary>
internal static class GroundImpact
{
    /// <summary>Maximum height above the feet at which a skeleton part counts as touching the ground.</summary>
    private const float ContactHeight = 0.5f;

    private const float SearchDepth = 3;

    /// <summary>Shows the effect below the foremost skeleton part that touches the ground, or between the feet if none does.</summary>
    public static void Show(string effect, EnemyController enemy)
    {
        var (feet, direction, furthest) = (enemy.Position2D, enemy.Movement.FacingDirection, 0f);
        foreach (var part in enemy.SkeletonAnimation.Parts)
            if (part.Tip.Y < feet.Y + ContactHeight)
                furthest = Math.Max(furthest, (part.Tip.X - feet.X) * direction);
        var position = feet + new Vector2(furthest * direction, SearchDepth / 2);
        // There may be no ground, for example beyond a ledge or inside a wall.
        if (!Terrain.FindGround(position, out var ground, SearchDepth) || ground.Distance == 0) return;
        var dust = BattleFx.Instance.Play(effect, ground.Point, enemy.State.IsFacingLeft);
        dust.Transform.Rotation = Terrain.RotationOn(ground);
    }
}
