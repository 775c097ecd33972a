namespace Eightfold;

/// <summary>
/// Records of an account. The value is the bit position of a record in a <see cref="PlayerDataMask"/>. Records whose
/// names end with BOOST hold the progress in the land of a hero.
/// </summary>
public enum PlayerDataType
{
    BASIC_INFO,
    HERO_COLLECTION,
    INVENTORY,
    CAMPAIGN,
    MAIL,
    FRIEND,
    BLOCKED_PLAYER_LIST,
    QUEST,
    ACHIEVEMENT,
    STATISTICS,
    SHOP,
    DAILY_LOGIN,
    DAILY_DUNGEON,
    SURVIVAL,
    SPECIAL_OFFER,
    ARENA,
    STARTER_PACK,
    FLASH_SALE,

    /// <summary>Progress in the series of ad rewards on the home screen.</summary>
    ADS_MAIN,
    BEGINNER_QUEST,

    /// <summary>Buyer segment of the player.</summary>
    SEGMENT,
    TOWER,

    /// <summary>The survival event.</summary>
    SURVIVAL2,
    ONE_DOLLAR_BUNDLE,
    PET_COLLECTION,
    PET_BINGO,
    EVENT_TIME = 30,

    /// <summary>Features that the server offers, and what unlocks them.</summary>
    SERVER_FEATURE,
    CHAT_PUBLIC = 40,
    CHAT_PRIVATE,
    WELCOME_BACK,
    GUILD_BASIC_INFO,
    GUILD_APPLICATION,
    VIDEVU_BOOST,
    RUZIRO_BOOST,
    RAREDU_BOOST,
    ZEZOZIR_BOOST,
    RUDEVAV_BOOST,
    WEEKLY_SHOP,
    FLASH_SALE_2,
    LIFETIME_PACK,
    FLASH_SALE_3,
    STARTER_PACK_2,
    FULL_SET_OFFER = 60,
    DERA_ZUDUDED_BOOST,
    DERA_ZUDUDED_PASS,
    STARTER_PACK_SKIN,
    STARTER_WEAPON,
    SKIP_AD,
    HERO_WEAPON_OFFER,
    DAILY_ENHANCE_PACK,
}
