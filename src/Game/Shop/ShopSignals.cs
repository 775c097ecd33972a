namespace Eightfold;

/// <summary>Signals about purchases, claims and offers in the shop.</summary>
public static class ShopSignals
{
    /// <summary>Posted after each purchase, with any payment method.</summary>
    public static readonly Signal<PurchasePack> Bought = new();

    /// <summary>Posted with the product id after each purchase with real money.</summary>
    public static readonly Signal<string> PurchaseSuccess = new();

    /// <summary>Posted when screens with packs or event rewards must be updated, because something was bought, claimed or drawn.</summary>
    public static readonly Signal Changed = new();

    /// <summary>Posted after an attempt to buy from a stock that all players of the server share.</summary>
    public static readonly Signal SharedStockRequested = new();

    public static readonly Signal WishListSuccess = new();
    public static readonly Signal WatchAdsSuccess = new();
    public static readonly Signal ClaimHomeAds = new();

    public static readonly Signal OpenFullSetOffer = new();
    public static readonly Signal StartFlashSale3 = new();
    public static readonly Signal ShowPopupUnlockHero8 = new();
}
