/*
 * Fills one card of the subscription page and starts its purchase. SubscriptionCardPage calls Show
 * for each visible pack, which sets all texts, rewards and the button from the pack and the
 * player's state. Show also stores the family and pack, and the click handler, added once in
 * OnCreated, reads them at the time of the click, so it buys the pack shown last.
 */
namespace Eightfold;

/// <summary>Subscription card in the shop, with its immediate, daily and weekly rewards and the remaining days.</summary>
public sealed class SubscriptionCardCell : SceneComponent
{
    private PackFamily _family = null!;
    private PurchasePack _pack = null!;

    [FromTemplate] private Text CardName { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private SceneObject DiscountBadge { get; set; } = null!;

    [FromTemplate] private Text DiscountText { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards InstantRewards { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards DailyRewards { get; set; } = null!;
    [FromTemplate] private SceneObject WeeklySection { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards WeeklyRewards { get; set; } = null!;
    [FromTemplate] private Text DaysLeft { get; set; } = null!;
    [FromTemplate] private PriceButton BuyButton { get; set; } = null!;

    public void Show(PackFamily family, PurchasePack pack, PlayerContext player)
    {
        (_family, _pack) = (family, pack);
        // Lifetime packs take their daily and weekly rewards from the first pack of a separate
        // asset; name, price and instant rewards still come from the pack itself.
        var rewardPack = family == PackFamily.LifetimePacks ? AssetPaths.LifetimePackGifts.Get()!.Packs[0] : pack;
        CardName.Content = pack.NameKey.Localize();
        // Without a description key, the name key gets a suffix: "card" becomes "card_describe".
        Description.Content = (pack.DescriptionKey.Length > 0 ? pack.DescriptionKey : pack.NameKey + "_describe").Localize();
        DiscountBadge.ActiveSelf = pack.DiscountLabel.Length > 0;
        DiscountText.Content = pack.DiscountLabel;
        InstantRewards.ShowRewards(pack.GetRewards());
        DailyRewards.ShowRewards(rewardPack.DailyRewards);
        WeeklySection.ActiveSelf = rewardPack.WeeklyRewards.Count > 0;
        WeeklyRewards.ShowRewards(rewardPack.WeeklyRewards);
        // A pack without an entry counts as 0 days, which leaves the text empty.
        var days = player.Shop.RemainingSubscriptionDays.GetValueOrDefault(pack.Id);
        DaysLeft.Content = pack.Duration > 0 && days > 0 ? UtilityGame.Format("day_left_format".Localize(), days) : "";
        // Gold is only a request here: PriceButton drops it for store prices, ads and unaffordable
        // packs.
        if (family.IsPurchaseBlocked(player, pack)) BuyButton.Show("sold_out".Localize(), icon: null, isEnabled: false, isGold: false);
        else BuyButton.Show(pack, isEnabled: true, isGold: true);
    }

    protected override void OnCreated() => BuyButton.Clicked.Add(_ => ShopHandler.Buy(_family, _pack));
}
