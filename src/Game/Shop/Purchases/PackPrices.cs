namespace Eightfold;

public static class PackPrices
{
    /// <summary>Its own, or that of the thing that is sold.</summary>
    public static string GetName(this PurchasePack pack) =>
        pack.PackName.Length > 0 ? pack.PackName.Localize() : ThingTexts.GetLocalizeFromType(pack.Rewards[0].Type, pack.Rewards[0].Id);

    /// <summary>As the store writes it, or in dollars: "$4.99", "$5".</summary>
    public static string GetPrice(this PurchasePack pack) =>
        IAPManager.Instance.GetPriceStringById(pack.PackageNameIAP) is { Length: > 0 } price ? price : UtilityGame.PriceInDollars(pack.PriceValue);
}
