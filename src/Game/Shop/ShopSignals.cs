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

    /// <summary>Posted when the server has saved the wish list.</summary>
    public static readonly Signal WishListSuccess = new();

    /// <summary>Posted before the reward for a home screen ad is added.</summary>
    public static readonly Signal WatchAdsSuccess = new();

    /// <summary>Posted after the reward for a home screen ad was added.</summary>
    public static readonly Signal ClaimHomeAds = new();

    /// <summary>Posted when the full set offer starts, and when the player has seen it.</summary>
    public static readonly Signal OpenFullSetOffer = new();

    /// <summary>Posted when the server has started a flash sale.</summary>
    public static readonly Signal StartFlashSale3 = new();

    /// <summary>Posted when the server has opened the pass of the hero Dera Zududed.</summary>
    public static readonly Signal ShowPopupUnlockHero8 = new();
}
