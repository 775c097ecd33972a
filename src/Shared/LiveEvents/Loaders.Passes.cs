/*
 * Groups the loaders by pass, with a blank line between passes. A pass is spread over several
 * tables, which are joined only by the run: each table typed `EventData<T>` is searched for the
 * collection with the run's `DataId`, so a new run needs a collection in every table that its pass
 * reads. The passes don't all have the same set of tables, so code for one can't assume the tables
 * of another.
 */
namespace Eightfold;

/// <summary>Tables of the passes: packs, levels, rewards and quests.</summary>
public static partial class Loaders
{
    public static readonly Loader<EventData<PackCollection>> EventBattlePassData = new("conf/event/event_battle_pass");
    /// <summary>
    /// Shares the type `PassLevels` with `BattlePassLevelPrices`, although one has experience and
    /// the other prices. Swapping the two paths would still compile, and so would swapping the
    /// basic and premium rewards below.
    /// </summary>
    public static readonly Loader<EventData<PassLevels>> EventBattlePassExp = new("conf/event/event_battle_pass_exp");
    public static readonly Loader<EventData<PassLevels>> BattlePassLevelPrices = new("conf/event/event_battle_pass_levels");
    public static readonly Loader<EventData<RewardTrack>> EventBattlePassBasic = new("conf/event/event_battle_pass_basic");
    public static readonly Loader<EventData<RewardTrack>> EventBattlePassPremium = new("conf/event/event_battle_pass_premium");
    public static readonly Loader<EventData<EventQuests>> EventBattlePassDaily = new("conf/event/event_battle_pass_daily");
    public static readonly Loader<EventData<EventQuests>> EventBattlePassWeekly = new("conf/event/event_battle_pass_weekly");
    /// <summary>
    /// Separate from `EventBattlePassData`: both are pack collections, but each has its own path
    /// and therefore its own packs.
    /// </summary>
    public static readonly Loader<EventData<PackCollection>> EventShopBattlePassData = new("conf/event/event_shop_battle_pass");

    /// <summary>
    /// The path must match the name of the asset letter for letter. `mid_autum` is part of that
    /// name for all seven tables of this pass, so a different spelling here needs the assets
    /// renamed as well.
    /// </summary>
    public static readonly Loader<EventData<PackCollection>> EventBattlePassMidAutumn = new("conf/event/event_battle_pass_mid_autum");
    /// <summary>
    /// Levels are read as packs here, not as `PassLevels` like the level prices of the battle pass.
    /// Code that handles `PassLevels` can't take this table.
    /// </summary>
    public static readonly Loader<EventData<PackCollection>> EventMidAutumnLevels = new("conf/event/event_battle_pass_mid_autum_levels");
    public static readonly Loader<EventData<PassLevels>> EventMidAutumnExp = new("conf/event/event_battle_pass_mid_autum_exp");
    /// <summary>
    /// One table has all rewards of this pass, where the battle pass has one for basic and one for
    /// premium.
    /// </summary>
    public static readonly Loader<EventData<RewardTrack>> EventMidAutumnRewards = new("conf/event/event_battle_pass_mid_autum_rewards");
    public static readonly Loader<EventData<EventQuests>> EventMidAutumnDaily = new("conf/event/event_battle_pass_mid_autum_daily");
    public static readonly Loader<EventData<EventQuests>> EventMidAutumnWeekly = new("conf/event/event_battle_pass_mid_autum_weekly");
    public static readonly Loader<EventData<EventQuests>> EventMidAutumnTrial = new("conf/event/event_battle_pass_mid_autum_trial");

    public static readonly Loader<EventData<PackCollection>> EventFrozenGloryData = new("conf/event/event_frozen_glory");
    public static readonly Loader<EventData<PassLevels>> EventFrozenGloryExp = new("conf/event/event_frozen_glory_exp");
    public static readonly Loader<EventData<RewardTrack>> EventFrozenGloryBasic = new("conf/event/event_frozen_glory_basic");
    public static readonly Loader<EventData<RewardTrack>> EventFrozenGloryPremium = new("conf/event/event_frozen_glory_premium");

    public static readonly Loader<EventData<PackCollection>> EventDeraZududedPassDataAsset = new("conf/event/event_dera_zududed_pass");
    /// <summary>
    /// Not wrapped in `EventData`, so there is one duration for the table as a whole and no lookup
    /// by `DataId`.
    /// </summary>
    public static readonly Loader<EventDuration> DeraZududedPassDuration = new("conf/event/event_dera_zududed_pass_duration");
    public static readonly Loader<EventData<PassLevels>> DeraZududedPassExp = new("conf/event/event_dera_zududed_pass_exp");
    public static readonly Loader<EventData<PassLevels>> DeraZududedPassPrices = new("conf/event/event_dera_zududed_pass_prices");
    public static readonly Loader<EventData<RewardTrack>> DeraZududedPassRewards = new("conf/event/event_dera_zududed_pass_lines");
    public static readonly Loader<EventData<EventQuests>> DeraZududedPassQuests = new("conf/event/event_dera_zududed_pass_quests");

    public static readonly Loader<EventData<PackCollection>> EventProgressionPassData = new("conf/event/event_progression_pass");
    public static readonly Loader<EventData<PassLevels>> EventProgressionPassExp = new("conf/event/event_progression_pass_exp");
    /// <summary>
    /// Has the same type as `EventProgressionPassExp`, so only the path keeps prices and experience
    /// apart.
    /// </summary>
    public static readonly Loader<EventData<PassLevels>> ProgressionPassLevelPrices = new("conf/event/event_progression_pass_levels");
    public static readonly Loader<EventData<EventQuests>> EventProgressionPassDaily = new("conf/event/event_progression_pass_daily");
    public static readonly Loader<EventData<RewardTrack>> EventProgressionPassBasic = new("conf/event/event_progression_pass_basic");
    public static readonly Loader<EventData<RewardTrack>> EventProgressionPassPremium = new("conf/event/event_progression_pass_premium");
}
