namespace Eightfold;

/// <summary>Operations of the forge. The first four work on a single piece of gear, the others fuse several items.</summary>
public enum ForgeMode { Enhance, Awaken, Runes, Bonuses, FuseGear, FusePairs, FuseRunes }
