using System.Numerics;

namespace Eightfold;

/// <summary>Destroys the heroes' projectiles at the edge of a circle. Projectiles fired inside the circle are unaffected.</summary>
public sealed class ShotWard : SceneComponent
{
    private const float Edge = 1;

    private CircleCollider _circle = null!;

    protected override void OnCreated() => _circle = Object.Get<CircleCollider>()!;

    protected override void OnContactBegin(Collider other)
    {
        if (other.Object.Get<Bullet>() is not { } shot || shot.CharacterController.OrNull()?.Leader.OrNull() is not PlayerController) return;
        var place = shot.Transform.Position.AsVector2();
        if (Vector2.Distance(place, _circle.Bounds.Center) < _circle.Bounds.Width / 2 - Edge) return;
        BattleFx.Instance.Hit(HitWeight.Light, place, isLeft: false, shot.Color);
        SmartPool.Instance.Despawn(shot.Object);
    }
}
