namespace Eightfold;

/// <summary>Tells a part that flies off what its body bumps into.</summary>
public sealed class Physics2DBridgeAnimation : SceneComponent
{
    public OnTouchGroundChangeAnim Controller { get; set; } = null!;

    protected override void OnHitBegin(Hit hit) => Controller.MyOnHitBegin(hit);
}
