/*
 * Maps the tables of hero lands and event lands to path templates, with the class that parses them
 * as the type argument. Arguments fill the placeholders by position, so callers must keep their
 * order: 2 and 101 in the Frozen Land stage template give data_2/stage_reward/101.
 */
namespace Eightfold;

public static partial class Loaders
{
    // Lands of heroes; {0} is the hero's folder
    public static readonly Loader<CampaignConfig> HeroBoostLandConfig = new("conf/hero_boost/{0}/land/common/campaign_config");
    /// <summary>
    /// Holds more than rewards: StageDefinition also reads the stamina cost, power, traps and
    /// quests from this table.
    /// </summary>
    public static readonly Loader<StageDefinition> HeroBoostStageReward = new("conf/hero_boost/{0}/land/stage_reward/{1}");
    public static readonly Loader<StageSpawn> HeroBoostStageSpawn = new("conf/hero_boost/{0}/land/stage_spawn/{1}");
    public static readonly Loader<MapStarRewards> HeroBoostGameStarReward = new("conf/hero_boost/{0}/land/cluster_{1}/common/game_star") { FallbackId = 1 };
    /// <summary>
    /// The hero's folder is also part of the file name, so {0} occurs twice: folder x and cluster 2
    /// give x/land/cluster_2/common/x_land_bonus_reward.
    /// </summary>
    public static readonly Loader<RewardTrack> HeroBoostBonusReward = new("conf/hero_boost/{0}/land/cluster_{1}/common/{0}_land_bonus_reward") { FallbackId = 1 };
    public static readonly Loader<PackCollection> HeroBoostBundle = new("conf/hero_boost/{0}/bundle/hero_boost_{0}_bundle");

    // Lands of events; the first number is the data id of the event's run
    public static readonly Loader<CampaignConfig> FrozenLandConfig = new("conf/event_frozen_land_campaign/data_{0}/common/campaign_config") { FallbackId = 1 };
    public static readonly Loader<StageDefinition> FrozenLandStageReward = new("conf/event_frozen_land_campaign/data_{0}/stage_reward/{1}") { FallbackId = 1 };
    public static readonly Loader<StageSpawn> FrozenLandStageSpawn = new("conf/event_frozen_land_campaign/data_{0}/stage_spawn/{1}") { FallbackId = 1 };
    /// <summary>
    /// One table serves the whole run, without a cluster as in hero lands; MapStarRewards separates
    /// its maps by the map_id column.
    /// </summary>
    public static readonly Loader<MapStarRewards> FrozenLandStarReward = new("conf/event_frozen_land_campaign/data_{0}/common/game_star") { FallbackId = 1 };
    public static readonly Loader<CampaignConfig> RareduLandConfig = new("conf/event_raredu_land_campaign/data_{0}/common/campaign_config") { FallbackId = 1 };
    public static readonly Loader<StageDefinition> RareduLandStageReward = new("conf/event_raredu_land_campaign/data_{0}/stage_reward/{1}") { FallbackId = 1 };
    public static readonly Loader<StageSpawn> RareduLandStageSpawn = new("conf/event_raredu_land_campaign/data_{0}/stage_spawn/{1}") { FallbackId = 1 };
    public static readonly Loader<MapStarRewards> RareduLandStarReward = new("conf/event_raredu_land_campaign/data_{0}/common/game_star") { FallbackId = 1 };
    public static readonly Loader<RewardTrack> RareduLandBonusReward = new("conf/event_raredu_land_campaign/data_{0}/common/event_raredu_land_bonus_reward")
    {
        FallbackId = 1
    };
}
