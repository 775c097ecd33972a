namespace Eightfold;

/// <summary>Tabs of the chest screen, by the contents of the chests.</summary>
public enum GachaTab
{
    GACHA_WEAPON = 8,
    GACHA_EQUIPMENT,
    GACHA_RUNE,
    GACHA_RUZIRO,
    GACHA_ZEZOZIR,
    GACHA_RAREDU,
}
