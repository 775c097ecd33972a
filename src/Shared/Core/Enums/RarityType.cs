namespace Eightfold;

/// <summary>Rarity tiers, from worst to best.</summary>
public enum RarityType { None, Common, Rare, Epic, Unique, Legendary, Ultimate }
