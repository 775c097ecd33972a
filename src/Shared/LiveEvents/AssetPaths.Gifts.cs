/*
 * Pairs the config paths for rewarded player actions with their parsers. RewardTrack tables hold
 * the steps to reach, and PointValues tables hold what an action is worth, by column name.
 */
namespace Eightfold;

public static partial class AssetPaths
{
    // Rewards for player actions, and the points for each action
    public static readonly AssetPath<EventData<RewardTrack>> BronzeChestEventRewards = new("conf/event/event_gacha_time_basic");
    public static readonly AssetPath<EventData<RewardTrack>> GoldenChestEventRewards = new("conf/event/event_gacha_time_premium");
    public static readonly AssetPath<EventData<RewardTrack>> ChestPointRewards = new("conf/event/event_gacha_point");
    /// <summary>
    /// ScoredAction.PointsColumn must name an existing column of such a table, because the
    /// PointValues indexer throws for an unknown one.
    /// </summary>
    public static readonly AssetPath<EventData<PointValues>> ChestPointValues = new("conf/event/event_gacha_point_config");
    public static readonly AssetPath<EventData<GearShelves>> EventGachaCollectionData = new("conf/event/event_gacha_collection");
    public static readonly AssetPath<EventData<PointValues>> GloryWeekPointValues = new("conf/event/event_glory_week_points");
    /// <summary>
    /// PlayerEventEnhanceGear needs the columns gold_spent and point. With 1000 and 5 in them, 2500
    /// gold gives 2 full units and 10 points.
    /// </summary>
    public static readonly AssetPath<EventData<PointValues>> EnhanceGearPointValues = new("conf/event/event_enhance_gear_points");
    public static readonly AssetPath<EventData<RewardTrack>> EventHalloweenFestival2Data = new("conf/event/event_halloween_festival_2");
    public static readonly AssetPath<EventData<PointValues>> HalloweenFestivalPointValues = new("conf/event/event_halloween_festival_2_points");
    public static readonly AssetPath<EventData<RewardTrack>> HalloweenCheckInGifts = new("conf/event/event_halloween_check_in_gift");
    public static readonly AssetPath<EventData<ArenaCardBenefits>> ArenaCardBenefits = new("conf/event/event_arena_card_fights");
}
