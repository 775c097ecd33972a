namespace Eightfold;

/// <summary>Tabs of the shop.</summary>
public enum ShopTab
{
    CURRENCY_GEM = 1,
    CURRENCY_STAMINA,
    CURRENCY_FRIEND,
    FIRST_PURCHASE,
    ACCUMULATION,
    BUNDLES,
    GROWFUND,
    PREMIUM_CARD = 11,
    COSTUME,
    PET_TAB_GEM = 14,
    PET_TAB_IAP,
    HERO_COIN_SHOP,
    BUNDLES_DAILY,
    BUNDLES_WEEKLY,
    LIFE_TIME_PACK,
    CURRENCY_SKIP_TICKET,
}
