namespace Eightfold;

/// <summary>The parts of the shop.</summary>
public enum ShopTab
{
    CURRENCY_GEM = 1,
    CURRENCY_STAMINA,
    CURRENCY_FRIEND,
    FIRST_PURCHASE,
    COSTUME = 12,
    BUNDLES_DAILY = 17,
    BUNDLES_WEEKLY,
    CURRENCY_SKIP_TICKET = 20,
}
