/*
 * Pairs the tables of event shops with `PackCollection`, split by event run. `EventPacks` reads
 * tables of this shape: it offers the packs of the active run's collection and nothing between
 * runs.
 */
namespace Eightfold;

public static partial class Loaders
{
    // Packs that events sell
    public static readonly Loader<EventData<PackCollection>> CustomizePackData = new("conf/event/event_customize_bundle");
    public static readonly Loader<EventData<PackCollection>> EventLunarNewYearGachaData = new("conf/event/event_lunar_new_year_gacha");
    /// <summary>
    /// The sale is split into three tables, and `PlayerEventBlackFriday` likewise keeps three
    /// separate purchase counts. A pack id that occurs in two groups is therefore counted
    /// separately in each.
    /// </summary>
    public static readonly Loader<EventData<PackCollection>> EventBlackFridayData = new("conf/event/event_black_friday");
    public static readonly Loader<EventData<PackCollection>> EventBlackFridayUnique = new("conf/event/event_black_friday_unique");
    public static readonly Loader<EventData<PackCollection>> EventBlackFridayRare = new("conf/event/event_black_friday_rare");
    public static readonly Loader<EventData<PackCollection>> EventSummerSaleData = new("conf/event/event_summer_sale");
    public static readonly Loader<EventData<PackCollection>> EventSummerSaleMassive = new("conf/event/event_summer_sale_massive");
    public static readonly Loader<EventData<PackCollection>> EventBossTrialShop = new("conf/boss_trial/shop/event_boss_trial_shop");
    public static readonly Loader<EventData<PackCollection>> EventBossTrialServerShop = new("conf/boss_trial/shop/event_boss_trial_shop_server");
}
