namespace Eightfold;

/// <summary>A kind of pack that is sold in the store, and how it is asked for and counted.</summary>
/// <param name="Bought">Told with the pack's id once it is the player's.</param>
/// <param name="Book">Notes a purchase in the shop's record; client and server do it alike.</param>
/// <param name="Ever">How often each pack was bought ever, where the first time brings more.</param>
public sealed record PurchaseFamily(
    Loader<PurchaseData> Packs, OpCode Request, Signal<int> Bought, Action<PlayerShop, PurchasePack> Book, Func<PlayerShop, Dictionary<int, int>>? Ever = null)
{
    /// <summary>A product that several of them have belongs to the last.</summary>
    public static readonly PurchaseFamily[] All =
    [
        new(Loaders.ShopCurrencyData, OpCode.SHOP_PURCHASE_CURRENCY_PACK, ShopSignals.CurrencyPurchaseSuccess, (shop, pack) =>
        {
            shop.CurrencyDailyBought.Change(pack.Id, 1);
            shop.CountCurrencyBought.Change(pack.Id, 1);
        }, shop => shop.CountCurrencyBought),
        new(Loaders.ShopSkipTicketData, OpCode.SHOP_BUY_CURRENCY_SKIP_TICKET, ShopSignals.SkipTicketPurchaseSuccess, (shop, pack) => shop.SkipTicketBought.Change(pack.Id, 1),
            shop => shop.SkipTicketBought),
        new(Loaders.ShopFirstPurchaseData, OpCode.SHOP_PURCHASE_FIRST_TIME_PACK, ShopSignals.FirstPurchaseSuccess, (_, _) => { }),
        new(Loaders.ShopPetTabIapData, OpCode.SHOP_PURCHASE_PET_IAP_PACK, ShopSignals.PetIapPackPurchaseSuccess, (_, _) => { }),
        new(Loaders.DailyBundleData, OpCode.SHOP_PURCHASE_BUNDLE_PACK, ShopSignals.BundlePurchaseSuccess, (shop, pack) => shop.BundleDailyBought.Change(pack.Id, 1)),
        new(Loaders.WeeklyBundleData, OpCode.SHOP_PURCHASE_WEEKLY_BUNDLE_PACK, ShopSignals.WeeklyBundlePurchaseSuccess, (shop, pack) => shop.BundleWeeklyBought.Change(pack.Id, 1)),
        new(Loaders.ShopPremiumCard, OpCode.SHOP_PURCHASE_SUBSCRIPTION_PACK, ShopSignals.SubscriptionPackPurchaseSuccess, (shop, pack) =>
        {
            shop.AddSubscriptionDay(pack.Id, (int)(pack.Duration / TimeHelper.SecondsInDay));
            shop.IsSkipAds |= pack.IsSkipAds;
        }),
        new(Loaders.ShopCostumeData, OpCode.SHOP_PURCHASE_SKIN_PACK, ShopSignals.PurchaseSkinSuccess, (_, _) => { }),
        new(Loaders.LifeTimePack, OpCode.SHOP_PURCHASE_LIFETIME_PACK, ShopSignals.LifeTimePackPurchaseSuccess, (_, _) => { }),
    ];

    /// <summary>What the next purchase of a pack brings.</summary>
    public List<Resource> RewardsOf(PurchasePack pack, PlayerShop shop) =>
        Ever is null || Ever(shop).Of(pack.Id) == 0 ? [.. pack.GetRewards(), .. pack.Bonus] : pack.GetRewards();
}
