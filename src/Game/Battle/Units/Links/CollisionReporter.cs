namespace Eightfold;

/// <summary>Reports collisions of one of a unit's solid colliders to the unit.</summary>
public sealed class CollisionReporter : SceneComponent
{
    public BaseCharacterController Unit { get; set; } = null!;

    protected override void OnHitBegin(Hit hit) => Unit.OnCollisionBegin(hit);

    protected override void OnHitEnd(Collider other) => Unit.OnCollisionEnd(other);
}
