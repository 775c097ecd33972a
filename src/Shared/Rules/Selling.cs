namespace Eightfold;

/// <summary>Sells items of the bag.</summary>
public static class Selling
{
    /// <summary>
    /// Removes the sold items from the bag: all of them, or none if one is missing or locked. The caller grants the
    /// resources that the player gets for them.
    /// </summary>
    public static AccountChange Sell(IAccount account, ItemSellMessage sold)
    {
        // Awakening stones can't be sold.
        if (sold.AwakenStonesAmount != 0) return LogicCode.INVALID_INPUT_DATA;
        if (ItemsOf(account, sold) is not { } items) return LogicCode.ITEM_NOT_FOUND;
        return items.Count > 0 ? new AccountChange([], () => items.Consume(account)) : LogicCode.INVALID_INPUT_DATA;
    }

    /// <summary>Resources that the player gets for the items. Items that can't be sold give none.</summary>
    public static IEnumerable<Resource> GetSaleRewards(IAccount account, ItemSellMessage sold, RuleBook rules) => ItemsOf(account, sold) is not { } items ? [] :
        items.Pieces.SelectMany(piece => rules.Get(AssetPaths.AwakenData).GetSaleRewards(piece, rules.RarityOf(piece)))
            .Concat(items.Resources.SelectMany(resource =>
                rules.Find(resource.Type, resource.Id)?.Rewards.Select(price => new Resource(price.Type, price.Id, price.Value * resource.Value)) ?? []));

    private static ConsumedItems? ItemsOf(IAccount account, ItemSellMessage sold) => ConsumedItems.FindInBag(
        account, sold.EquipmentUIds,
        ConsumedItems.ToResources(ResourceType.EnhanceCrystal, sold.CrystalCounts).Concat(ConsumedItems.ToResources(ResourceType.Rune, sold.RuneCounts)));
}
