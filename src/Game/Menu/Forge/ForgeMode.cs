namespace Eightfold;

/// <summary>
/// Operations of the forge. Those before FuseGear work on a single piece of gear. ChangeRunes inserts and removes runes.
/// FuseGear fuses three pieces into one, FuseEnhancedPairs fuses pairs of fully enhanced pieces, and FuseRunes three
/// equal runes.
/// </summary>
public enum ForgeMode { Enhance, Awaken, ChangeRunes, RerollBonuses, FuseGear, FuseEnhancedPairs, FuseRunes }
