namespace Eightfold;

/// <summary>Changes of the inventory and of the heroes' equipment.</summary>
public static class BagSignals
{
    public static readonly Signal ChangeInventoryEquipment = new();
    public static readonly Signal<List<PlayerEquipment>> ReceiveNewEquipment = new();

    /// <summary>Id of the item type.</summary>
    public static readonly Signal<int> ReceiveNewRune = new();

    /// <inheritdoc cref="ReceiveNewRune"/>
    public static readonly Signal<int> ReceiveNewCostume = new();

    /// <inheritdoc cref="ReceiveNewRune"/>
    public static readonly Signal<int> SubCostume = new();
    public static readonly Signal<Resource> ReceiveNewConsumable = new();

    /// <summary>Id of the selection box (an item that lets the player choose the content) that was opened.</summary>
    public static readonly Signal<int> ChangeConsumableItem = new();
    public static readonly Signal ItemSellActionFinish = new();

    /// <summary>Id of the hero whose equipment has changed.</summary>
    public static readonly Signal<int> ChangeAccessoryEquipped = new();

    /// <summary>Gear was enhanced.</summary>
    public static readonly Signal EnhanceEquipment = new();

    /// <summary>The player has selected a slot type to browse its gear.</summary>
    public static readonly Signal<EquipmentType> SelectEquipment = new();

    /// <summary>Id of the hero that the player has selected; −1 for an empty slot.</summary>
    public static readonly Signal<int> ShowCharacterSubUI = new();
}
