using System.Numerics;

namespace Eightfold;

/// <summary>The eyes of an enemy. It sees whom its field of view meets, if no ground hides all of him.</summary>
public sealed class EnemySight(EnemyController enemy)
{
    private double _lastUnSeenTime = double.NegativeInfinity;

    public bool IsEnemyInSight { get; private set; }

    private ControllerLinksHelperEnemy Links => (ControllerLinksHelperEnemy)enemy.LinksHelper;

    public bool Look(BaseCharacterController? target)
    {
        var isSeen = target.OrNull() is { CanBeInSight: true } unit && Sees(unit);
        if (IsEnemyInSight && !isSeen) _lastUnSeenTime = World.Time.Now;
        return IsEnemyInSight = isSeen;
    }

    /// <summary>It has lost him less than so many seconds ago.</summary>
    public bool Remembers(float seconds) => World.Time.Now - _lastUnSeenTime < seconds;

    /// <summary>Somebody else has told it of him: it looks for him as if it had just lost him.</summary>
    public void Notice() => _lastUnSeenTime = World.Time.Now;

    public void Forget() => (IsEnemyInSight, _lastUnSeenTime) = (false, double.NegativeInfinity);

    private bool Sees(BaseCharacterController unit)
    {
        if (Links.FovObject.OrNull()?.Get<BoxCollider>() is not { } view || Links.EyeCastPoint.OrNull() is not { } eye) return false;
        var body = unit.LinksHelper.MyCollider2D.Bounds;
        var (from, middle, top) = (eye.Position.AsVector2(), body.Center, new Vector2(0, body.Height / 2));
        return view.Bounds.Overlaps(body) && (IsFree(middle + top) || IsFree(middle) || IsFree(middle - top));

        bool IsFree(Vector2 place) =>
            !World.Collisions.Raycast(from, place - from, Vector2.Distance(from, place), out _, GameManager.LayerGroundMask, triggers: false);
    }
}
