namespace Eightfold;

/// <summary>
/// Operations of the forge. The first four work on a single piece of gear. The others fuse three pieces into one, pairs
/// of fully enhanced pieces, or three runes.
/// </summary>
public enum ForgeMode { Enhance, Awaken, Runes, Bonuses, FuseGear, FusePairs, FuseRunes }
