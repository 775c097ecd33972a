namespace Eightfold;

public static class PurchasePackExtensions
{
    /// <summary>Returns the name of the pack, or else of its first item.</summary>
    public static string GetName(this PurchasePack pack) =>
        pack.NameKey.Length > 0 ? pack.NameKey.Localize() : ItemTexts.GetName(pack.Rewards[0].Type, pack.Rewards[0].Id);

    /// <summary>Returns the price as formatted by the store, or else in dollars: "$4.99", "$5".</summary>
    public static string GetPrice(this PurchasePack pack) =>
        IAPManager.Instance.GetPriceText(pack.StoreProductId) is { Length: > 0 } price ? price : UtilityGame.FormatDollars(pack.DollarPrice);
}
