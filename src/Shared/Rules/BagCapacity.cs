namespace Eightfold;

/// <summary>Number of pieces of gear that fit into the bag. Equipped gear takes no space.</summary>
public static class BagCapacity
{
    /// <summary>
    /// Hard limit for gear from rewards, which is added even if the bag is full. Further gear is mailed, because a larger
    /// bag wouldn't fit into a message.
    /// </summary>
    public const int MaxPieces = 400;

    public static int Capacity(this PlayerInventory bag, RuleBook rules) => rules.Get(AssetPaths.InventorySlotData).GetCapacity(bag.ExpansionCount);

    /// <summary>Number of free slots; 0 also if the bag is overfull.</summary>
    public static int FreeSlots(this PlayerInventory bag, RuleBook rules) => Math.Max(0, bag.Capacity(rules) - bag.Equipments.Count);

    /// <summary>Buys more space, at a rising price.</summary>
    public static AccountChange Enlarge(IAccount account, RuleBook rules)
    {
        var (bag, slots) = (account.Bag, rules.Get(AssetPaths.InventorySlotData));
        return bag.Capacity(rules) < slots.GetCapacity(bag.ExpansionCount + 1)
            ? new AccountChange([slots.GetCost(bag.ExpansionCount)], () => bag.ExpansionCount++)
            : LogicCode.ITEM_INVENTORY_MAX_LEVEL;
    }
}
