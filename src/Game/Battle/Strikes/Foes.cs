using System.Numerics;

namespace Eightfold;

/// <summary>Finds opponents near a unit.</summary>
public static class Foes
{
    private static readonly Collider[] Met = new Collider[96];
    private static readonly List<BaseCharacterController> Found = [];

    /// <param name="sight">Size of the searched area: length ahead of the unit, and height centred on its middle.</param>
    /// <returns>Living opponents that can be hurt. The list is reused by the next call.</returns>
    public static IReadOnlyList<BaseCharacterController> Ahead(BaseCharacterController unit, Vector2 sight)
    {
        Found.Clear();
        var center = unit.Middle + new Vector2(unit.Movement.DirX * sight.X / 2, 0);
        var count = World.Collisions.OverlapBox(center, sight, 0, Met, GameManager.LayerEnemyMask | GameManager.LayerPlayerMask);
        for (var i = 0; i < count; i++)
            if (Met[i].Unit() is { State.IsDead: false, CanHurt: true } foe && unit.IsFoe(foe) && !Found.Contains(foe))
                Found.Add(foe);
        return Found;
    }

    /// <inheritdoc cref="Ahead"/>
    /// <returns>The opponent nearest to the unit, or null.</returns>
    public static BaseCharacterController? Nearest(BaseCharacterController unit, Vector2 sight)
    {
        BaseCharacterController? nearest = null;
        var least = float.PositiveInfinity;
        foreach (var foe in Ahead(unit, sight))
        {
            var distance = Vector2.DistanceSquared(foe.Middle, unit.Middle);
            if (distance < least) (least, nearest) = (distance, foe);
        }
        return nearest;
    }
}
