namespace Eightfold;

/// <summary>Tells a unit what one of its solid colliders bumps into.</summary>
public sealed class Collision2DBridge : SceneComponent
{
    public BaseCharacterController CharacterController { get; set; } = null!;

    protected override void OnHitBegin(Hit hit) => CharacterController.CollisionBridge2DEnter(hit);

    protected override void OnHitEnd(Collider other) => CharacterController.CollisionBridge2DExit(other);
}
