namespace Eightfold;

/// <summary>The places for equipment on a hero.</summary>
public enum EquipmentType { None, Weapon, Helm, Armor, Boots, Capes, Amulet, Rings, Skin }
