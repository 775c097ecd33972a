using System.Numerics;

namespace Eightfold;

/// <summary>Finds opponents near a unit.</summary>
public static class TargetFinder
{
    private static readonly Collider[] Overlaps = new Collider[96];
    private static readonly List<BaseCharacterController> Opponents = [];

    /// <param name="area">Size of the searched area: length ahead of the unit, and height centred on its middle.</param>
    /// <returns>Living opponents that can be hurt. The list is reused by the next call.</returns>
    public static IReadOnlyList<BaseCharacterController> FindAhead(BaseCharacterController unit, Vector2 area)
    {
        Opponents.Clear();
        var center = unit.Middle + new Vector2(unit.Movement.FacingDirection * area.X / 2, 0);
        var count = World.Collisions.OverlapBox(center, area, 0, Overlaps, GameManager.LayerEnemyMask | GameManager.LayerPlayerMask);
        for (var i = 0; i < count; i++)
            if (Overlaps[i].Unit() is { State.IsDead: false, CanLoseHealth: true } opponent && unit.IsFoe(opponent) && !Opponents.Contains(opponent))
                Opponents.Add(opponent);
        return Opponents;
    }

    /// <inheritdoc cref="FindAhead"/>
    /// <returns>The opponent nearest to the unit, or null.</returns>
    public static BaseCharacterController? FindNearest(BaseCharacterController unit, Vector2 area)
    {
        BaseCharacterController? nearest = null;
        var minDistance = float.PositiveInfinity;
        FindAhead(unit, area);
        foreach (var opponent in Opponents)
        {
            var distance = Vector2.DistanceSquared(opponent.Middle, unit.Middle);
            if (distance < minDistance) (minDistance, nearest) = (distance, opponent);
        }
        return nearest;
    }
}
