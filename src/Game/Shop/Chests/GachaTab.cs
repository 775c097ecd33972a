namespace Eightfold;

/// <summary>
/// Tabs of the chest screen, named after the contents of their chests. The last three belong to chests with the weapons
/// of a single hero.
/// </summary>
public enum GachaTab
{
    GACHA_WEAPON = 8,
    GACHA_EQUIPMENT,
    GACHA_RUNE,
    GACHA_RUZIRO,
    GACHA_ZEZOZIR,
    GACHA_RAREDU,
}
