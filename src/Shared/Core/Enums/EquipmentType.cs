namespace Eightfold;

/// <summary>Equipment slots of a hero.</summary>
public enum EquipmentType { None, Weapon, Helm, Armor, Boots, Capes, Amulet, Rings, Skin }
