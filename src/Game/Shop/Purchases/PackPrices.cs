namespace Eightfold;

public static class PackPrices
{
    /// <summary>As the store writes it, or in dollars: "$4.99", "$5".</summary>
    public static string GetPrice(this PurchasePack pack) =>
        IAPManager.Instance.GetPriceStringById(pack.PackageNameIAP) is { Length: > 0 } price ? price : IAPManager.PriceInDollars(pack.PriceValue);
}
