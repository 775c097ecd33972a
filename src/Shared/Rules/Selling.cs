namespace Eightfold;

/// <summary>Takes things of the bag apart.</summary>
public static class Selling
{
    /// <summary>All of it, or nothing.</summary>
    public static Deal Sell(IAccount account, ItemSellMessage sold)
    {
        // Nobody pays for awakening stones.
        if (sold.AwakenStonesAmount != 0) return LogicCode.INVALID_INPUT_DATA;
        if (OfferingOf(account, sold) is not { } offering) return LogicCode.ITEM_NOT_FOUND;
        return offering.Count > 0 ? new Deal([], () => offering.UseUp(account)) : LogicCode.INVALID_INPUT_DATA;
    }

    /// <summary>What comes back for it; nothing for what can't be sold.</summary>
    public static IEnumerable<Resource> Price(IAccount account, ItemSellMessage sold, RuleBook rules) => OfferingOf(account, sold) is not { } offering ? [] :
        offering.Pieces.SelectMany(piece => rules.Get(Loaders.AwakenData).GetSellItemReward(piece, rules.RarityOf(piece)))
            .Concat(offering.Things.SelectMany(thing =>
                rules.Find(thing.Type, thing.Id)?.Rewards.Select(price => new Resource(price.Type, price.Id, price.Value * thing.Value)) ?? []));

    private static Offering? OfferingOf(IAccount account, ItemSellMessage sold) => Offering.Of(
        account, sold.ListItemsUIds,
        Offering.Counted(TypeResources.EnhanceCrystal, sold.ListCrystalsIds).Concat(Offering.Counted(TypeResources.Rune, sold.ListRunesIds)));
}
