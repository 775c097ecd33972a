namespace Eightfold;

/// <summary>Signals about purchases, claims and offers in the shop.</summary>
public static class ShopSignals
{
    /// <summary>Posted after each purchase, with any payment method.</summary>
    public static readonly Signal<PurchasePack> Bought = new();

    /// <summary>Posted with the product id after each purchase with real money.</summary>
    public static readonly Signal<string> StorePurchaseCompleted = new();

    /// <summary>Posted when screens with packs or event rewards must be updated, because something was bought, claimed or drawn.</summary>
    public static readonly Signal Changed = new();

    /// <summary>Posted to reload the remaining number of packs that all players of the server share, after an attempt to buy one.</summary>
    public static readonly Signal SharedStockRequested = new();

    /// <summary>Posted when the server has saved the wish list.</summary>
    public static readonly Signal WishListSaved = new();

    /// <summary>Posted before the reward for a home screen ad is added.</summary>
    public static readonly Signal HomeAdWatched = new();

    /// <summary>Posted after the reward for a home screen ad was added.</summary>
    public static readonly Signal HomeAdRewardReceived = new();

    /// <summary>Posted when the full set offer starts, and when the player has seen it.</summary>
    public static readonly Signal FullSetOfferChanged = new();

    /// <summary>Posted when the server has started a flash sale.</summary>
    public static readonly Signal FlashSaleStarted = new();

    /// <summary>Posted when the server has opened the pass of the hero Dera Zududed.</summary>
    public static readonly Signal HeroPassOpened = new();
}
