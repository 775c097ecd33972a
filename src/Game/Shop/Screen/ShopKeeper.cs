namespace Eightfold;

/// <summary>Bows to whoever buys.</summary>
public sealed class ShopKeeper : SceneComponent
{
    [FromTemplate] private TweenAnimation Bow { get; set; } = null!;

    protected override void OnCreated() => ShopSignals.Bought.Listen(this, () => Bow.Play());
}
