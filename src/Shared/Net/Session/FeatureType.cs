namespace Eightfold;

/// <summary>Features that the server can enable and disable.</summary>
public enum FeatureType
{
    CAMPAIGN = 1,
    DAILY_DUNGEON,
    HERO,
    SHOP_SKIN,
    SHOP_FRIEND,
    SURVIVAL,
    EQUIPMENT,
    FRIEND,
    SKIP_TUTORIAL,
    HERO_RUZIRO,
    ARENA,

    /// <summary>The campaign's second world.</summary>
    WORLD_2,

    /// <summary>Unused.</summary>
    OFFER_WALL,
    CHAT,
    HERO_ZEZOZIR,
    TOWER,
    HERO_SELL,
    SKIN_SELL,
    SURVIVAL2,
    GUILD,

    /// <summary>The hero Raredu.</summary>
    HERO_SIX,
    SHOP_PET,
    AWAKEN,

    /// <summary>The hero Rudevav.</summary>
    HERO_SEVEN,

    /// <summary>The hero Dera Zududed.</summary>
    HERO_EIGHT,
    DERA_ZUDUDED_PASS,
    STARTER_WEAPON,
    LIFE_TIME_PACK,
    SKIP_AD,
    FULL_SET_LEGEND,
    FULL_SET_ULTIMATE,
    HERO_LAND_VIDEVU,
    HERO_LAND_RUZIRO,
    HERO_LAND_ZEZOZIR,
    HERO_LAND_RAREDU,
    HERO_LAND_RUDEVAV,
    HERO_LAND_DERA_ZUDUDED,
    RUDEVAV_STARTER_PACK,
    PET,
    PET_BINGO,
    EVENT,

    /// <summary>New version of the rating prompt.</summary>
    RATING_NEW,
    CHEAT = 999,
}
