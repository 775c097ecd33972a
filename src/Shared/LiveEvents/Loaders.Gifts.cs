/*
 * Pairs the tables for player actions with their content types. Rewards are read as `RewardTrack`
 * and the points for actions as `PointValues`, in separate tables, so that an event with both
 * needs two loaders. All are split into collections by event run.
 */
namespace Eightfold;

public static partial class Loaders
{
    // Rewards for player actions, and the points for each action
    public static readonly Loader<EventData<RewardTrack>> BronzeChestEventRewards = new("conf/event/event_gacha_time_basic");
    public static readonly Loader<EventData<RewardTrack>> GoldenChestEventRewards = new("conf/event/event_gacha_time_premium");
    public static readonly Loader<EventData<RewardTrack>> ChestPointRewards = new("conf/event/event_gacha_point");
    /// <summary>
    /// Counterpart of `ChestPointRewards`: this table has the points, that one the rewards. A
    /// change to the scale of one usually calls for a look at the other.
    /// </summary>
    public static readonly Loader<EventData<PointValues>> ChestPointValues = new("conf/event/event_gacha_point_config");
    public static readonly Loader<EventData<GearShelves>> EventGachaCollectionData = new("conf/event/event_gacha_collection");
    public static readonly Loader<EventData<PointValues>> GloryWeekPointValues = new("conf/event/event_glory_week_points");
    public static readonly Loader<EventData<PointValues>> EnhanceGearPointValues = new("conf/event/event_enhance_gear_points");
    /// <summary>
    /// Read as a reward track, unlike `EventHalloweenFestival1Data`, which has box drops.
    /// </summary>
    public static readonly Loader<EventData<RewardTrack>> EventHalloweenFestival2Data = new("conf/event/event_halloween_festival_2");
    public static readonly Loader<EventData<PointValues>> HalloweenFestivalPointValues = new("conf/event/event_halloween_festival_2_points");
    public static readonly Loader<EventData<RewardTrack>> EventHalloweenGiftData = new("conf/event/event_halloween_check_in_gift");
    public static readonly Loader<EventData<ArenaCardBenefits>> EventArenaCardBenefits = new("conf/event/event_arena_card_fights");
}
