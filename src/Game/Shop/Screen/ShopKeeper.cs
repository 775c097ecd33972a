namespace Eightfold;

/// <summary>Shopkeeper, who bows after each purchase.</summary>
public sealed class ShopKeeper : SceneComponent
{
    [FromTemplate] private TweenAnimation BowAnimation { get; set; } = null!;

    protected override void OnCreated() => ShopSignals.Bought.Listen(this, () => BowAnimation.Play());
}
