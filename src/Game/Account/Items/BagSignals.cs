namespace Eightfold;

/// <summary>Changes of the inventory and of the heroes' equipment.</summary>
public static class BagSignals
{
    /// <summary>Items were added to the bag, removed from it or changed.</summary>
    public static readonly Signal ChangeInventoryEquipment = new();
    public static readonly Signal<List<PlayerEquipment>> ReceiveNewEquipment = new();

    /// <summary>The player has received a rune of a kind that wasn't in the bag. Passes the rune's item id.</summary>
    public static readonly Signal<int> ReceiveNewRune = new();

    /// <summary>The player has received a costume that wasn't in the bag. Passes the costume's item id.</summary>
    public static readonly Signal<int> ReceiveNewCostume = new();

    /// <summary>The player has sold a costume. Passes the costume's item id.</summary>
    public static readonly Signal<int> SubCostume = new();
    public static readonly Signal<Resource> ReceiveNewConsumable = new();

    /// <summary>The player has exchanged an item for rewards of their choice. Passes the id of that item.</summary>
    public static readonly Signal<int> ChangeConsumableItem = new();
    public static readonly Signal ItemSellActionFinish = new();

    /// <summary>The equipment of a hero has changed. Passes the hero's id.</summary>
    public static readonly Signal<int> ChangeAccessoryEquipped = new();

    /// <summary>Gear was enhanced.</summary>
    public static readonly Signal EnhanceEquipment = new();

    /// <summary>The player has pressed a button that selects a type of equipment.</summary>
    public static readonly Signal<EquipmentType> SelectEquipment = new();

    /// <summary>The player has pressed a hero slot. Passes the hero's id, or −1 for an empty slot.</summary>
    public static readonly Signal<int> ShowCharacterSubUI = new();
}
