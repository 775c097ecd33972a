namespace Eightfold;

/// <summary>The parts of the collection.</summary>
public enum PetInventoryTab { Pet, Consumable, Gallery }
