namespace Eightfold;

/// <summary>Tabs of the pet screen. Consumable contains food and eggs, Gallery all kinds of pets.</summary>
public enum PetInventoryTab { Pet, Consumable, Gallery }
