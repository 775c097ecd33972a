namespace Eightfold;

/// <summary>How many pieces of equipment a bag holds. What heroes wear takes no room.</summary>
public static class BagRoom
{
    /// <summary>Victories and quests pay into a full bag, too, until it would no longer fit into a message.</summary>
    public const int Most = 400;

    public static int Capacity(this PlayerInventory bag, RuleBook rules) => rules.Get(Loaders.InventorySlotData).GetCapacity(bag.Level);

    /// <summary>For so many more; 0 also when there are too many already.</summary>
    public static int Room(this PlayerInventory bag, RuleBook rules) => Math.Max(0, bag.Capacity(rules) - bag.Equipments.Count);

    /// <summary>Makes more room, for a price that rises.</summary>
    public static Deal Enlarge(IAccount account, RuleBook rules)
    {
        var (bag, room) = (account.Bag, rules.Get(Loaders.InventorySlotData));
        return bag.Capacity(rules) < room.GetCapacity(bag.Level + 1)
            ? new Deal([room.GetCost(bag.Level)], () => bag.Level++)
            : LogicCode.ITEM_INVENTORY_MAX_LEVEL;
    }
}
