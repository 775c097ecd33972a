namespace Eightfold;

public static class PurchasePackExtensions
{
    /// <summary>Name of the pack, or else of its first item.</summary>
    public static string GetName(this PurchasePack pack) =>
        pack.PackName.Length > 0 ? pack.PackName.Localize() : ItemTexts.GetLocalizeFromType(pack.Rewards[0].Type, pack.Rewards[0].Id);

    /// <summary>Price as formatted by the store, or else in dollars: "$4.99", "$5".</summary>
    public static string GetPrice(this PurchasePack pack) =>
        IAPManager.Instance.GetPriceStringById(pack.StoreProductId) is { Length: > 0 } price ? price : UtilityGame.PriceInDollars(pack.PriceValue);
}
