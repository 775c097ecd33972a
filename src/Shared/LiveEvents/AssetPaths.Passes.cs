/*
 * Binds the config paths of five passes to the classes that parse them, one block for each pass.
 * Many tables share a type, so the compiler can't notice two swapped paths; only the string tells
 * them apart. Each initializer depends on nothing but its own literal. Keep it so, because C#
 * doesn't define the order in which static fields are initialized across the parts of a partial
 * class.
 */
namespace Eightfold;

/// <summary>Tables of the passes: packs, levels, rewards and quests.</summary>
public static partial class AssetPaths
{
    public static readonly AssetPath<EventData<PackCollection>> BattlePassPacks = new("conf/event/event_battle_pass");
    public static readonly AssetPath<EventData<PassLevels>> BattlePassLevels = new("conf/event/event_battle_pass_exp");
    /// <summary>
    /// The path endings mislead here: "_exp" belongs to the levels above, and "_levels" to their
    /// prices. Both are parsed as PassLevels, so a mix-up would still compile. The progression pass
    /// follows the same pattern.
    /// </summary>
    public static readonly AssetPath<EventData<PassLevels>> BattlePassLevelPrices = new("conf/event/event_battle_pass_levels");
    public static readonly AssetPath<EventData<RewardTrack>> BattlePassBasicRewards = new("conf/event/event_battle_pass_basic");
    public static readonly AssetPath<EventData<RewardTrack>> BattlePassPremiumRewards = new("conf/event/event_battle_pass_premium");
    public static readonly AssetPath<EventData<EventQuests>> BattlePassDailyQuests = new("conf/event/event_battle_pass_daily");
    public static readonly AssetPath<EventData<EventQuests>> BattlePassWeeklyQuests = new("conf/event/event_battle_pass_weekly");
    public static readonly AssetPath<EventData<PackCollection>> BattlePassShopPacks = new("conf/event/event_shop_battle_pass");

    /// <summary>
    /// The spelling "autum" is part of the lookup key in this whole block. Correcting it here alone
    /// would point to a different path.
    /// </summary>
    public static readonly AssetPath<EventData<PackCollection>> MidAutumnPassPacks = new("conf/event/event_battle_pass_mid_autum");
    /// <summary>
    /// Levels of this pass are sold as packs, so the table is a PackCollection and not PassLevels
    /// like the level prices of the battle pass.
    /// </summary>
    public static readonly AssetPath<EventData<PackCollection>> MidAutumnLevelPacks = new("conf/event/event_battle_pass_mid_autum_levels");
    public static readonly AssetPath<EventData<PassLevels>> MidAutumnPassLevels = new("conf/event/event_battle_pass_mid_autum_exp");
    /// <summary>
    /// A single table holds the rewards, where the battle pass has separate basic and premium ones.
    /// </summary>
    public static readonly AssetPath<EventData<RewardTrack>> MidAutumnPassRewards = new("conf/event/event_battle_pass_mid_autum_rewards");
    public static readonly AssetPath<EventData<EventQuests>> MidAutumnDailyQuests = new("conf/event/event_battle_pass_mid_autum_daily");
    public static readonly AssetPath<EventData<EventQuests>> MidAutumnWeeklyQuests = new("conf/event/event_battle_pass_mid_autum_weekly");
    public static readonly AssetPath<EventData<EventQuests>> MidAutumnTrialQuests = new("conf/event/event_battle_pass_mid_autum_trial");

    /// <summary>
    /// This block has neither quests nor level prices, so code shared between passes can't expect a
    /// full set of tables.
    /// </summary>
    public static readonly AssetPath<EventData<PackCollection>> FrozenGloryPacks = new("conf/event/event_frozen_glory");
    public static readonly AssetPath<EventData<PassLevels>> FrozenGloryLevels = new("conf/event/event_frozen_glory_exp");
    public static readonly AssetPath<EventData<RewardTrack>> FrozenGloryBasicRewards = new("conf/event/event_frozen_glory_basic");
    public static readonly AssetPath<EventData<RewardTrack>> FrozenGloryPremiumRewards = new("conf/event/event_frozen_glory_premium");

    public static readonly AssetPath<EventData<PackCollection>> DeraZududedPassPacks = new("conf/event/event_dera_zududed_pass");
    /// <summary>
    /// Parsed as an EventDuration without the EventData wrapper, so it isn't read through Content
    /// like its neighbours.
    /// </summary>
    public static readonly AssetPath<EventDuration> DeraZududedPassDuration = new("conf/event/event_dera_zududed_pass_duration");
    public static readonly AssetPath<EventData<PassLevels>> DeraZududedPassLevels = new("conf/event/event_dera_zududed_pass_exp");
    public static readonly AssetPath<EventData<PassLevels>> DeraZududedPassLevelPrices = new("conf/event/event_dera_zududed_pass_prices");
    /// <summary>
    /// One reward table again, as for the mid-autumn pass, though its path ends in "_lines".
    /// </summary>
    public static readonly AssetPath<EventData<RewardTrack>> DeraZududedPassRewards = new("conf/event/event_dera_zududed_pass_lines");
    public static readonly AssetPath<EventData<EventQuests>> DeraZududedPassQuests = new("conf/event/event_dera_zududed_pass_quests");

    public static readonly AssetPath<EventData<PackCollection>> ProgressionPassPacks = new("conf/event/event_progression_pass");
    public static readonly AssetPath<EventData<PassLevels>> ProgressionPassLevels = new("conf/event/event_progression_pass_exp");
    public static readonly AssetPath<EventData<PassLevels>> ProgressionPassLevelPrices = new("conf/event/event_progression_pass_levels");
    /// <summary>
    /// Daily quests only: this pass has no weekly table to go with them.
    /// </summary>
    public static readonly AssetPath<EventData<EventQuests>> ProgressionPassDailyQuests = new("conf/event/event_progression_pass_daily");
    public static readonly AssetPath<EventData<RewardTrack>> ProgressionPassBasicRewards = new("conf/event/event_progression_pass_basic");
    public static readonly AssetPath<EventData<RewardTrack>> ProgressionPassPremiumRewards = new("conf/event/event_progression_pass_premium");
}
