namespace Eightfold;

/// <summary>Popup with the bonus for the player's first purchase. Pressing an item shows its details.</summary>
public sealed class ModuleUIFirstPurchase : AnimatedPanel
{
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    /// <summary>Opens the shop's tab for gems. Called by the template.</summary>
    public void GoToShop()
    {
        Close();
        ModuleUIShop.Open(ShopTab.CURRENCY_GEM);
    }

    protected override void OnShow() => Rewards.ShowRewards(AssetPaths.FirstPurchaseData.Get()!.Packs[0].Rewards, "×{0}");
}
