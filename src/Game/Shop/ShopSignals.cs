namespace Eightfold;

/// <summary>What was bought, each with the pack's id, and what is on offer.</summary>
public static class ShopSignals
{
    /// <summary>The product's name: told after every purchase with money.</summary>
    public static readonly Signal<string> PurchaseSuccess = new();
    public static readonly Signal<int> CurrencyPurchaseSuccess = new();
    public static readonly Signal<int> SkipTicketPurchaseSuccess = new();
    public static readonly Signal<int> FirstPurchaseSuccess = new();
    public static readonly Signal<int> PetIapPackPurchaseSuccess = new();
    public static readonly Signal<int> BundlePurchaseSuccess = new();
    public static readonly Signal<int> WeeklyBundlePurchaseSuccess = new();
    public static readonly Signal<int> SubscriptionPackPurchaseSuccess = new();
    public static readonly Signal<int> PurchaseSkinSuccess = new();
    public static readonly Signal<int> LifeTimePackPurchaseSuccess = new();

    public static readonly Signal WatchAdsSuccess = new();
    public static readonly Signal ClaimHomeAds = new();

    public static readonly Signal OpenFullSetOffer = new();
    public static readonly Signal StartFlashSale3 = new();
    public static readonly Signal ShowPopupUnlockHero8 = new();
}
