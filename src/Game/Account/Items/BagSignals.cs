namespace Eightfold;

/// <summary>What comes into the bag, leaves it, and is worn.</summary>
public static class BagSignals
{
    public static readonly Signal ChangeInventoryEquipment = new();
    public static readonly Signal<List<PlayerEquipment>> ReceiveNewEquipment = new();

    /// <summary>Its id.</summary>
    public static readonly Signal<int> ReceiveNewRune = new();

    /// <inheritdoc cref="ReceiveNewRune"/>
    public static readonly Signal<int> ReceiveNewCostume = new();

    /// <inheritdoc cref="ReceiveNewRune"/>
    public static readonly Signal<int> SubCostume = new();
    public static readonly Signal<Resource> ReceiveNewConsumable = new();

    /// <summary>The id of a gift of choice that was opened.</summary>
    public static readonly Signal<int> ChangeConsumableItem = new();
    public static readonly Signal ItemSellActionFinish = new();

    /// <summary>The id of the hero who wears something else now.</summary>
    public static readonly Signal<int> ChangeAccessoryEquipped = new();

    /// <summary>A piece was fed.</summary>
    public static readonly Signal EnhanceEquipment = new();

    /// <summary>The player wants to see gear of one kind.</summary>
    public static readonly Signal<EquipmentType> SelectEquipment = new();

    /// <summary>The id of the hero whom the player wants to see; -1 for an empty place.</summary>
    public static readonly Signal<int> ShowCharacterSubUI = new();
}
