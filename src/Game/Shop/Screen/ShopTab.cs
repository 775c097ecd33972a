namespace Eightfold;

/// <summary>Tabs of the shop.</summary>
public enum ShopTab
{
    CURRENCY_GEM = 1,
    CURRENCY_STAMINA,
    CURRENCY_FRIEND,
    FIRST_PURCHASE,

    /// <summary>Rewards for VIP points.</summary>
    ACCUMULATION,
    BUNDLES,
    GROWFUND,
    PREMIUM_CARD = 11,
    COSTUME,

    /// <summary>Pets for gems.</summary>
    PET_TAB_GEM = 14,

    /// <summary>Pet eggs for real money.</summary>
    PET_TAB_IAP,
    HERO_COIN_SHOP,
    BUNDLES_DAILY,
    BUNDLES_WEEKLY,

    /// <summary>Subscription cards that never expire.</summary>
    LIFE_TIME_PACK,
    CURRENCY_SKIP_TICKET,
}
