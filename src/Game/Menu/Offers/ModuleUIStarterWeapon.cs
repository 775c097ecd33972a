/*
 * Shows the weapon, the daily rewards and either the buy button or the claim state of the starter
 * weapon offer. Opening the popup, an account reload, a purchase and a shop change all lead to
 * Refresh, which rebuilds the whole content from the player's offer data. Before the purchase the
 * countdown runs to the end of the sale, and afterwards to the end of the rewards.
 */
namespace Eightfold;

/// <summary>Starter weapon offer: the player buys it once, and claims the weapon on the first day and other rewards on the following ones.</summary>
public sealed class ModuleUIStarterWeapon : AnimatedPanel
{
    private CellList<MilestoneCell> _days = null!;

    [FromTemplate] private Template DayTemplate { get; set; } = null!;
    [FromTemplate] private Transform Days { get; set; } = null!;
    [FromTemplate] private Image Weapon { get; set; } = null!;
    [FromTemplate] private Text WeaponName { get; set; } = null!;
    [FromTemplate] private CountdownText TimeLeft { get; set; } = null!;
    [FromTemplate] private Text VipPoints { get; set; } = null!;
    [FromTemplate] private PackBuyButton Price { get; set; } = null!;

    protected override void OnCreated()
    {
        _days = new CellList<MilestoneCell>(DayTemplate, Days);
        SignalBase.Listen(this, Refresh, ShopSignals.Bought, ShopSignals.Changed);
    }

    protected override void OnShow() => Refresh();

    protected internal override void OnAccountReloaded() => Refresh();

    private void Refresh()
    {
        // Signals can arrive while the popup is closed, and the account may have no such offer.
        if (!IsOpened || DataAccountPlayer.PlayerStarterWeapon is not { } offer) return;
        var (player, family, steps) = (PlayerContext.Local, PackFamily.StarterWeapons, AssetPaths.StarterWeaponCheckinData.Get()!.Steps);
        // If no pack is on sale, the first of all packs stands in, so there must be at least one.
        // The weapon is the first reward of the first step.
        var (pack, claimableDay, weapon) =
            (family.Packs.OnSale(player).FirstOrDefault() ?? family.Packs.All(player.Rules).First(), offer.ClaimableStep(player.Rules), steps[0].Rewards[0]);
        Weapon.Sprite = IconHelper.GetIcon(weapon)?.Enlarged(2);
        WeaponName.Content = ShopPackCell.Describe(weapon);
        // With a claimed count of 2, the step with Id 2 appears as claimed and the one with Id 3
        // does not. The step that can be claimed now is the one that gets a click action.
        _days.Show(steps, (cell, day) => cell.Show(
            day.Rewards[0], day.Id, offer.ClaimedDayCount >= day.Id, offer.ClaimedDayCount >= day.Id, isLocked: !offer.IsBought,
            day == claimableDay ? ShopHandler.ClaimStarterWeaponReward : null));
        (Price.Object.ActiveSelf, VipPoints.Object.ActiveSelf) = (!offer.IsBought, !offer.IsBought);
        VipPoints.Content = UtilityGame.Format("number_vip_points".Localize(), pack.VipPoints);
        Price.Show(family, pack, player);
        TimeLeft.OnEnded = CloseThis;
        // At least one second is passed on, even if the end has already gone by. An unbought pack
        // must have an end time, as its value is read without a check.
        TimeLeft.Init((int)Math.Max(1, (offer.IsBought ? offer.RewardsEndTime(player.Rules) : family.Packs.EndTimeOf(pack, player)!.Value) - player.Rules.Now));
    }
}
