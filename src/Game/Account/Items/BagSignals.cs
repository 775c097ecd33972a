namespace Eightfold;

/// <summary>Changes of the inventory and of the heroes' equipment.</summary>
public static class BagSignals
{
    /// <summary>Items were added to the bag, removed from it or changed.</summary>
    public static readonly Signal BagChanged = new();
    public static readonly Signal<List<EquipmentPiece>> GearReceived = new();

    /// <summary>The player has received a rune of a kind that wasn't in the bag. Passes the rune's item id.</summary>
    public static readonly Signal<int> NewRuneReceived = new();

    /// <summary>The player has received a costume that wasn't in the bag. Passes the costume's item id.</summary>
    public static readonly Signal<int> NewCostumeReceived = new();

    /// <summary>The player has sold a costume. Passes the costume's item id.</summary>
    public static readonly Signal<int> CostumeSold = new();
    public static readonly Signal<Resource> ConsumableReceived = new();

    /// <summary>The player has exchanged an item for rewards of their choice. Passes the id of that item.</summary>
    public static readonly Signal<int> RewardsChosen = new();
    public static readonly Signal ItemsSold = new();

    /// <summary>The equipment of a hero has changed. Passes the hero's id.</summary>
    public static readonly Signal<int> HeroEquipmentChanged = new();

    /// <summary>Gear was enhanced.</summary>
    public static readonly Signal GearEnhanced = new();

    /// <summary>The player has pressed a button that selects a type of equipment.</summary>
    public static readonly Signal<EquipmentType> EquipmentTypePressed = new();

    /// <summary>The player has pressed a hero slot. Passes the hero's id, or −1 for an empty slot.</summary>
    public static readonly Signal<int> HeroSlotPressed = new();
}
