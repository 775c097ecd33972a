namespace Eightfold;

/// <summary>Tabs of the bag screen.</summary>
public enum InventoryTab { Equipment, Rune, Consumable, Costume }
