using System.Numerics;

namespace Eightfold;

/// <summary>Checks for obstacles between two units: walls, and objects that one side places in the other's way.</summary>
public static class ObstacleChecks
{
    private static readonly Hit[] RayHits = new Hit[32];

    /// <summary>
    /// Whether an obstacle blocks a melee attack. Slopes don't. At least two of three heights have to be blocked, so steps
    /// and ledges don't count either.
    /// </summary>
    public static bool IsMeleeBlocked(this BaseCharacterController unit, float distance)
    {
        var links = unit.Links;
        return IsBlocked(links.CenterPoint) + IsBlocked(links.EyeCastPoint) + IsBlocked(links.FeetPoint) >= 2;

        int IsBlocked(Transform? from) => from != null && IsObstacleAhead(from.Position.AsVector2()) ? 1 : 0;

        bool IsObstacleAhead(Vector2 origin)
        {
            foreach (var hit in CastRay(origin, new Vector2(unit.Movement.FacingDirection, 0), distance))
                if (hit.Collider.HasTag(Tags.ground) && hit.Normal.Y <= 0 || hit.Collider.HasTag(Tags.HardObject)) return true;
            return false;
        }
    }

    /// <summary>Whether an obstacle blocks the line from the attacker to the unit.</summary>
    public static bool IsShieldedFrom(this BaseCharacterController unit, BaseCharacterController? attacker)
    {
        if (attacker == null) return false;
        var (links, attackerLinks) = (unit.Links, attacker.Links);
        var distance = Vector3.Distance(links.CenterPoint.Position, attackerLinks.CenterPoint.Position);
        return IsBetween(attackerLinks.CenterPoint, links.CenterPoint)
            || attackerLinks.EyeCastPoint != null && attackerLinks.FeetPoint != null
            && IsBetween(attackerLinks.EyeCastPoint, links.EyeCastPoint) && IsBetween(attackerLinks.FeetPoint, links.FeetPoint);

        bool IsBetween(Transform? from, Transform? to) =>
            from != null && to != null && unit.IsShieldedFromRay(from.Position.AsVector2(), to.Position.AsVector2() - from.Position.AsVector2(), distance);
    }

    /// <summary>Whether a ray towards the unit hits an obstacle first.</summary>
    public static bool IsShieldedFromRay(this BaseCharacterController unit, Vector2 origin, Vector2 direction, float maxDistance)
    {
        var (targetTag, targetLayerMask) = unit.IsEnemy ? (Tags.Enemy, GameManager.LayerEnemyMask) : (Tags.Player, GameManager.LayerPlayerMask);
        foreach (var hit in CastRay(origin, direction, maxDistance))
        {
            if (hit.Collider.HasTag(Tags.ground)) return true;
            if (hit.Collider.HasTag(Tags.HardObject) && (1 << hit.Collider.Object.Layer & targetLayerMask) != 0) return true;
            if (hit.Collider.HasTag(targetTag) && hit.Collider.Unit() == unit) return false;
        }
        return false;
    }

    private static ReadOnlySpan<Hit> CastRay(Vector2 origin, Vector2 direction, float distance) =>
        RayHits.AsSpan(0, World.Collisions.Raycast(origin, direction, distance, RayHits, GameManager.LayerObstacleMask));
}
