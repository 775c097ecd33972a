namespace Eightfold;

/// <summary>Shopkeeper, who bows after each purchase.</summary>
public sealed class ShopKeeper : SceneComponent
{
    [FromTemplate] private TweenAnimation Bow { get; set; } = null!;

    protected override void OnCreated() => ShopSignals.Bought.Listen(this, () => Bow.Play());
}
