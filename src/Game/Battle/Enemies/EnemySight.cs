using System.Numerics;

namespace Eightfold;

/// <summary>Line of sight of an enemy. A target is visible inside the enemy's field of view, unless ground hides it completely.</summary>
public sealed class EnemySight(EnemyController enemy)
{
    private double _lostSightAt = double.NegativeInfinity;

    public bool IsTargetInSight { get; private set; }

    private EnemyLinks Links => (EnemyLinks)enemy.Links;

    /// <summary>Checks whether a target is visible, stores the result in <see cref="IsTargetInSight"/> and returns it.</summary>
    public bool UpdateSight(BaseCharacterController? target)
    {
        var isSeen = target.OrNull() is { CanBeTargeted: true } unit && IsVisible(unit);
        if (IsTargetInSight && !isSeen) _lostSightAt = World.Time.Now;
        return IsTargetInSight = isSeen;
    }

    /// <summary>Whether the target was lost from sight less than this many seconds ago.</summary>
    public bool WasLostWithin(float seconds) => World.Time.Now - _lostSightAt < seconds;

    /// <summary>Alerts the enemy to a target that it hasn't seen. It searches as if it had just lost sight of the target.</summary>
    public void Alert() => _lostSightAt = World.Time.Now;

    public void Reset() => (IsTargetInSight, _lostSightAt) = (false, double.NegativeInfinity);

    private bool IsVisible(BaseCharacterController unit)
    {
        if (Links.FovObject.OrNull()?.Get<BoxCollider>() is not { } view || Links.EyeCastPoint.OrNull() is not { } eye) return false;
        var body = unit.Links.GroundCollider.Bounds;
        var (from, middle, top) = (eye.Position.AsVector2(), body.Center, new Vector2(0, body.Height / 2));
        return view.Bounds.Overlaps(body) && (IsFree(middle + top) || IsFree(middle) || IsFree(middle - top));

        bool IsFree(Vector2 point) =>
            !World.Collisions.Raycast(from, point - from, Vector2.Distance(from, point), out _, GameManager.LayerGroundMask, includeTriggers: false);
    }
}
