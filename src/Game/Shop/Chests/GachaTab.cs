namespace Eightfold;

/// <summary>What the chests hold.</summary>
public enum GachaTab
{
    GACHA_WEAPON = 8,
    GACHA_EQUIPMENT,
    GACHA_RUNE,
    GACHA_RUZIRO,
    GACHA_ZEZOZIR,
    GACHA_RAREDU,
}
