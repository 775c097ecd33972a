using System.Numerics;

namespace Eightfold;

/// <summary>Whom a unit can see and strike.</summary>
public static class Foes
{
    private static readonly Collider[] Met = new Collider[96];
    private static readonly List<BaseCharacterController> Found = [];

    /// <param name="sight">How far ahead it looks, and how high around its middle.</param>
    /// <returns>Valid until the next call.</returns>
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
    /// <returns>The one next to it, or null.</returns>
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
