/*
 * Lists the config paths of packs that events sell, all parsed as PackCollection. Since the types
 * are equal, only the path and the shop that uses a field distinguish them.
 */
namespace Eightfold;

public static partial class AssetPaths
{
    // Packs that events sell
    public static readonly AssetPath<EventData<PackCollection>> CustomizePackData = new("conf/event/event_customize_bundle");
    public static readonly AssetPath<EventData<PackCollection>> EventLunarNewYearGachaData = new("conf/event/event_lunar_new_year_gacha");
    public static readonly AssetPath<EventData<PackCollection>> EventBlackFridayData = new("conf/event/event_black_friday");
    public static readonly AssetPath<EventData<PackCollection>> BlackFridayUniquePacks = new("conf/event/event_black_friday_unique");
    public static readonly AssetPath<EventData<PackCollection>> BlackFridayRarePacks = new("conf/event/event_black_friday_rare");
    public static readonly AssetPath<EventData<PackCollection>> EventSummerSaleData = new("conf/event/event_summer_sale");
    public static readonly AssetPath<EventData<PackCollection>> SummerSaleMassivePacks = new("conf/event/event_summer_sale_massive");
    /// <summary>
    /// LiveEvents.BossTrialShop sells these for medals, with a limit for each player.
    /// </summary>
    public static readonly AssetPath<EventData<PackCollection>> BossTrialShopPacks = new("conf/boss_trial/shop/event_boss_trial_shop");
    /// <summary>
    /// Here MaxPurchases caps the whole server: the shop compares it with the server's purchases in
    /// the current season, not with the player's own.
    /// </summary>
    public static readonly AssetPath<EventData<PackCollection>> BossTrialServerShopPacks = new("conf/boss_trial/shop/event_boss_trial_shop_server");
}
