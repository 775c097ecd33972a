namespace Eightfold;

/// <summary>Subscription card in the shop, with its immediate, daily and weekly rewards and the remaining days.</summary>
public sealed class SubscriptionCardCell : SceneComponent
{
    private PurchaseFamily _family = null!;
    private PurchasePack _pack = null!;

    [FromTemplate] private Text CardName { get; set; } = null!;
    [FromTemplate] private Text Description { get; set; } = null!;
    [FromTemplate] private SceneObject Pennant { get; set; } = null!;

    /// <summary>Text of the discount.</summary>
    [FromTemplate] private Text Profit { get; set; } = null!;

    [FromTemplate] private ModuleShowRewards InstantRewards { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards DailyRewards { get; set; } = null!;
    [FromTemplate] private SceneObject WeeklySection { get; set; } = null!;
    [FromTemplate] private ModuleShowRewards WeeklyRewards { get; set; } = null!;
    [FromTemplate] private Text DaysLeft { get; set; } = null!;
    [FromTemplate] private PriceButton BuyButton { get; set; } = null!;

    public void Show(PurchaseFamily family, PurchasePack pack, PlayerContext player)
    {
        (_family, _pack) = (family, pack);
        var rewardPack = family == PurchaseFamily.Lifetime ? Loaders.LifeTimeRewardPack.Get()!.Packs[0] : pack;
        CardName.Content = pack.PackName.Localize();
        Description.Content = (pack.Description.Length > 0 ? pack.Description : pack.PackName + "_describe").Localize();
        Pennant.ActiveSelf = pack.DiscountLabel.Length > 0;
        Profit.Content = pack.DiscountLabel;
        InstantRewards.GenerateRewards(pack.GetRewards());
        DailyRewards.GenerateRewards(rewardPack.RewardDaily);
        WeeklySection.ActiveSelf = rewardPack.RewardWeekly.Count > 0;
        WeeklyRewards.GenerateRewards(rewardPack.RewardWeekly);
        var days = player.Shop.SubscriptionDurations.GetCount(pack.Id);
        DaysLeft.Content = pack.Duration > 0 && days > 0 ? UtilityGame.Format("day_left_format".Localize(), days) : "";
        if (family.IsSoldOut(player, pack)) BuyButton.Show("sold_out".Localize(), icon: null, isEnabled: false, isGold: false);
        else BuyButton.Show(pack, isEnabled: true, isGold: true);
    }

    protected override void OnCreated() => BuyButton.Clicked.Add(_ => ShopHandler.Buy(_family, _pack));
}
