namespace Eightfold;

/// <summary>Reports collisions of the physics body to a severed part.</summary>
public sealed class SeveredFigureCollision : SceneComponent
{
    public SeveredFigure Figure { get; set; } = null!;

    protected override void OnHitBegin(Hit hit) => Figure.OnBodyHit(hit);
}
