/*
 * Checks a projectile's depth in the circle only when contact begins, and despawns it through the
 * pool.
 */
using System.Numerics;

namespace Eightfold;

/// <summary>Destroys the heroes' projectiles at the edge of a circle. Projectiles fired inside the circle are unaffected.</summary>
public sealed class ProjectileBarrier : SceneComponent
{
    private const float EdgeThickness = 1;

    private CircleCollider _circle = null!;

    protected override void OnCreated() => _circle = Object.Get<CircleCollider>()!;

    protected override void OnContactBegin(Collider other)
    {
        // A projectile without a living owner or leader passes too.
        if (other.Object.Get<Bullet>() is not { } projectile || projectile.Owner.OrNull()?.Leader.OrNull() is not PlayerController) return;
        var position = projectile.Transform.Position.AsVector2();
        // Depth tells arriving shots from those fired inside: with a width of 10, less than 4 from
        // the centre passes, 4 or more is destroyed.
        if (Vector2.Distance(position, _circle.Bounds.Center) < _circle.Bounds.Width / 2 - EdgeThickness) return;
        BattleFx.Instance.ShowHit(HitWeight.Light, position, isLeft: false, projectile.Color);
        SmartPool.Instance.Despawn(projectile.Object);
    }
}
