using System.Numerics;

namespace Eightfold;

/// <summary>Dust where a body or what it holds strikes the ground, along the slope there.</summary>
internal static class GroundImpact
{
    /// <summary>What is no higher than this has struck it.</summary>
    private const float Low = 0.5f;

    private const float Deep = 3;

    /// <summary>Of all that touches the ground it is what is furthest ahead; between the feet where nothing does.</summary>
    public static void Show(string effect, EnemyController enemy)
    {
        var (feet, side, furthest) = (enemy.Position2D, enemy.Movement.DirX, 0f);
        foreach (var part in enemy.SkeletonAnimation.Parts)
            if (part.Tip.Y < feet.Y + Low)
                furthest = Math.Max(furthest, (part.Tip.X - feet.X) * side);
        var place = feet + new Vector2(furthest * side, Deep / 2);
        // Whoever strikes over an edge strikes nothing there.
        if (!Terrain.FindGround(place, out var ground, Deep)) return;
        var shown = BattleFx.Instance.Play(effect, ground.Point, enemy.State.FlipChar);
        shown.Transform.Rotation = Rotations.FromEuler(0, 0, float.RadiansToDegrees(MathF.Atan2(-ground.Normal.X, ground.Normal.Y)));
    }
}
