namespace Eightfold;

/// <summary>Tabs of the pet screen.</summary>
public enum PetInventoryTab { Pet, Consumable, Gallery }
