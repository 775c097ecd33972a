namespace Eightfold;

/// <summary>Signals for changes to the player's pets.</summary>
public static class PetSignals
{
    public static readonly Signal PetInventoryUpgradeSlotSuccess = new();
    public static readonly Signal PetEquipSuccess = new();
    public static readonly Signal PetUnEquipSuccess = new();
    public static readonly Signal PetUpgradeSuccess = new();
    public static readonly Signal PetThingsSellSuccess = new();
    public static readonly Signal PetEggOpenSuccess = new();
}
