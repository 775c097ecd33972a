namespace Eightfold;

/// <summary>What is done in the forge: the first four with one piece, the others with several.</summary>
public enum ForgeWay { Enhance, Awaken, Runes, Bonuses, FuseGear, FusePairs, FuseRunes }
