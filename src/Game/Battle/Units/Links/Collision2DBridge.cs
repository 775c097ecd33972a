namespace Eightfold;

/// <summary>Reports collisions of one of a unit's solid colliders to the unit.</summary>
public sealed class Collision2DBridge : SceneComponent
{
    public BaseCharacterController CharacterController { get; set; } = null!;

    protected override void OnHitBegin(Hit hit) => CharacterController.CollisionBridge2DEnter(hit);

    protected override void OnHitEnd(Collider other) => CharacterController.CollisionBridge2DExit(other);
}
