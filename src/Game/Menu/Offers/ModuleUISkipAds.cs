namespace Eightfold;

/// <summary>Popup that sells days without ads: the player gets ad rewards without watching. It also shows the remaining days.</summary>
public sealed class ModuleUISkipAds : AnimatedPanel
{
    private CellList<AdFreeDaysCell> _cells = null!;

    [FromTemplate] private Template PackTemplate { get; set; } = null!;
    [FromTemplate] private Transform Packs { get; set; } = null!;

    /// <summary>Number of days without ads that the player has left.</summary>
    [FromTemplate] private Text Remaining { get; set; } = null!;

    protected override void OnCreated()
    {
        _cells = new CellList<AdFreeDaysCell>(PackTemplate, Packs);
        ShopSignals.Bought.Listen(this, _ => Refresh());
    }

    protected override void OnShow() => Refresh();

    protected internal override void OnAccountReloaded() => Refresh();

    private void Refresh()
    {
        var player = PlayerContext.Local;
        _cells.Show([.. PackFamily.SkipAdPacks.Packs.OnSale(player)], (cell, pack) => cell.Show(pack, player));
        Remaining.Content = DataAccountPlayer.PlayerSkipAdOffer is { SkipsAdsToday: true } offer
            ? UtilityGame.Format("day_left_format".Localize(), offer.TotalRemainingDays + 1)
            : "";
    }
}

/// <summary>Pack with a number of days without ads.</summary>
public sealed class AdFreeDaysCell : SceneComponent
{
    [FromTemplate] private Text PackName { get; set; } = null!;
    [FromTemplate] private Text Days { get; set; } = null!;
    [FromTemplate] private Text VipPoints { get; set; } = null!;

    /// <summary>Shown if the pack has a discount.</summary>
    [FromTemplate] private SceneObject Pennant { get; set; } = null!;

    [FromTemplate] private Text Discount { get; set; } = null!;
    [FromTemplate] private PackBuyButton Price { get; set; } = null!;

    internal void Show(PurchasePack pack, PlayerContext player)
    {
        PackName.Content = pack.GetName();
        Days.Content = $"{pack.Duration / TimeHelper.SecondsInDay}";
        VipPoints.Content = UtilityGame.Format("number_vip_points".Localize(), pack.VipPoints);
        (Pennant.ActiveSelf, Discount.Content) = (pack.DiscountLabel.Length > 0, pack.DiscountLabel);
        Price.Show(PackFamily.SkipAdPacks, pack, player);
    }
}
