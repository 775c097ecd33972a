namespace Eightfold;

/// <summary>Selects the currency for a draw from a chest.</summary>
public static class DrawPrice
{
    public static bool IsAffordable(bool isSingle, ShopChest chest) => chest.GetAlternativePrices(isSingle).Any(ResourcesUtil.Instance.CanAfford);

    /// <summary>Returns the first price that the player can afford, or the last one if all are too high.</summary>
    public static Money GetCurrent(bool isSingle, ShopChest chest)
    {
        var costs = chest.GetAlternativePrices(isSingle);
        return costs.FirstOrDefault(ResourcesUtil.Instance.CanAfford, costs[^1]);
    }
}
