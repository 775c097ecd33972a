namespace Eightfold;

/// <summary>What was bought and claimed in the shop, and what is on offer.</summary>
public static class ShopSignals
{
    /// <summary>Whatever it was paid with.</summary>
    public static readonly Signal<PurchasePack> Bought = new();

    /// <summary>The product's name: told after every purchase with money.</summary>
    public static readonly Signal<string> PurchaseSuccess = new();

    /// <summary>The shop has other things to show: something was bought, claimed or drawn.</summary>
    public static readonly Signal Changed = new();

    /// <summary>The player has asked for something of which the whole server buys.</summary>
    public static readonly Signal AskedOfAll = new();

    public static readonly Signal WishListSuccess = new();
    public static readonly Signal WatchAdsSuccess = new();
    public static readonly Signal ClaimHomeAds = new();

    public static readonly Signal OpenFullSetOffer = new();
    public static readonly Signal StartFlashSale3 = new();
    public static readonly Signal ShowPopupUnlockHero8 = new();
}
