namespace Eightfold;

/// <summary>
/// Operations of the forge. Enhance, Awaken, Runes (inserts and removes them) and Bonuses (rerolls them) work on a
/// single piece of gear. FuseGear fuses three pieces into one, FusePairs fuses pairs of fully enhanced pieces, and
/// FuseRunes three equal runes.
/// </summary>
public enum ForgeMode { Enhance, Awaken, Runes, Bonuses, FuseGear, FusePairs, FuseRunes }
