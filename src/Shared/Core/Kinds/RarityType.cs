namespace Eightfold;

/// <summary>How rare something is, and so how good.</summary>
public enum RarityType { None, Common, Rare, Epic, Unique, Legendary, Ultimate }
