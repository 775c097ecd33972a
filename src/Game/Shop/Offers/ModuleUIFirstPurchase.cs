namespace Eightfold;

/// <summary>What the first purchase brings along, whatever it is. A press on a thing says more of it.</summary>
public sealed class ModuleUIFirstPurchase : AnimatorUGUIPanel
{
    [FromTemplate] private ModuleShowRewards Rewards { get; set; } = null!;

    /// <summary>Called by the button.</summary>
    public void GoToShop()
    {
        Close();
        ModuleUIShop.Open(ShopTab.CURRENCY_GEM);
    }

    protected override void OnShow() => Rewards.GenerateRewards(Loaders.FirstPurchaseData.Get()!.Packs[0].Rewards, "×{0}");
}
