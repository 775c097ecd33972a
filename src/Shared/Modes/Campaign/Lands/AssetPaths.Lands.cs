/*
 * Holds the path templates from which Land loads its tables. For hero lands, ForFolder is given
 * the folder when the land is created, and the stage or the player's server id follows at lookup.
 * For event lands, Land passes the data id of the run first and the stage second, so the
 * placeholders have to keep that order.
 */
namespace Eightfold;

public static partial class AssetPaths
{
    // Lands of heroes; {0} is the hero's folder
    public static readonly AssetPath<CampaignConfig> HeroLandMaps = new("conf/hero_boost/{0}/land/common/campaign_config");
    public static readonly AssetPath<StageDefinition> HeroLandStages = new("conf/hero_boost/{0}/land/stage_reward/{1}");
    public static readonly AssetPath<StageSpawn> HeroBoostStageSpawn = new("conf/hero_boost/{0}/land/stage_spawn/{1}");
    /// <summary>
    /// The cluster is the player's server id, so star rewards can differ between servers, while the
    /// stages and enemies above have no such number.
    /// </summary>
    public static readonly AssetPath<MapStarRewards> HeroLandStarRewards = new("conf/hero_boost/{0}/land/cluster_{1}/common/game_star") { FallbackId = 1 };
    public static readonly AssetPath<RewardTrack> HeroLandBonusRewards = new("conf/hero_boost/{0}/land/cluster_{1}/common/{0}_land_bonus_reward")
        { FallbackId = 1 };
    /// <summary>
    /// The folder appears twice: DeraZududed becomes dera_zududed, which gives
    /// conf/hero_boost/dera_zududed/bundle/hero_boost_dera_zududed_bundle.
    /// </summary>
    public static readonly AssetPath<PackCollection> HeroLandPacks = new("conf/hero_boost/{0}/bundle/hero_boost_{0}_bundle");

    // Lands of events; the first number is the data id of the event's run
    public static readonly AssetPath<CampaignConfig> FrozenLandMaps = new("conf/event_frozen_land_campaign/data_{0}/common/campaign_config") { FallbackId = 1 };
    /// <summary>
    /// With data id 2 and stage 110101, this names data_2/stage_reward/110101 in the event's
    /// folder.
    /// </summary>
    public static readonly AssetPath<StageDefinition> FrozenLandStages = new("conf/event_frozen_land_campaign/data_{0}/stage_reward/{1}") { FallbackId = 1 };
    public static readonly AssetPath<StageSpawn> FrozenLandStageSpawn = new("conf/event_frozen_land_campaign/data_{0}/stage_spawn/{1}") { FallbackId = 1 };
    public static readonly AssetPath<MapStarRewards> FrozenLandStarRewards =
        new("conf/event_frozen_land_campaign/data_{0}/common/game_star") { FallbackId = 1 };
    public static readonly AssetPath<CampaignConfig> RareduLandMaps = new("conf/event_raredu_land_campaign/data_{0}/common/campaign_config") { FallbackId = 1 };
    public static readonly AssetPath<StageDefinition> RareduLandStages = new("conf/event_raredu_land_campaign/data_{0}/stage_reward/{1}") { FallbackId = 1 };
    public static readonly AssetPath<StageSpawn> RareduLandStageSpawn = new("conf/event_raredu_land_campaign/data_{0}/stage_spawn/{1}") { FallbackId = 1 };
    public static readonly AssetPath<MapStarRewards> RareduLandStarRewards =
        new("conf/event_raredu_land_campaign/data_{0}/common/game_star") { FallbackId = 1 };
    /// <summary>
    /// Looked up by data id alone, since one track covers the whole land; its steps are matched
    /// with the player's record by step id.
    /// </summary>
    public static readonly AssetPath<RewardTrack> RareduLandBonusRewards = new("conf/event_raredu_land_campaign/data_{0}/common/event_raredu_land_bonus_reward")
    {
        FallbackId = 1
    };
}
