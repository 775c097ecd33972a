namespace Eightfold;

/// <summary>Reports collisions of the physics body to a severed part.</summary>
public sealed class Physics2DBridgeAnimation : SceneComponent
{
    public OnTouchGroundChangeAnim Controller { get; set; } = null!;

    protected override void OnHitBegin(Hit hit) => Controller.MyOnHitBegin(hit);
}
