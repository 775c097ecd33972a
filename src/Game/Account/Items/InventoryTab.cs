namespace Eightfold;

/// <summary>The parts of the bag.</summary>
public enum InventoryTab { Equipment, Rune, Consumable, Costume }
