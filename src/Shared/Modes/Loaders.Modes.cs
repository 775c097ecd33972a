/*
 * Ties the tables of the battle modes to their paths under conf, with the type argument naming the
 * class that a table is read into. The fields are static and readonly, so all callers share one
 * loader per table. A path with {0} or {1} is a template for a family of tables, and its numbers
 * have to be given in the order of the placeholders. What a number selects differs by path: a
 * stage, a variant or a set of data. Modes with the same kind of content share a class, such as
 * StageSpawn for enemies, so a change to that class affects all of them.
 */
namespace Eightfold;

public static partial class Loaders
{
    // Shared by all battles
    public static readonly Loader<EnemyInfoConfig> EnemyInfoConfig = new("conf/enemy_skill/enemy_info");
    /// <summary>
    /// One table covers several modes, by mode, place and difficulty; a combination without a row
    /// gives a power of 0.
    /// </summary>
    public static readonly Loader<PowerTable> PowerTable = new("conf/power");
    public static readonly Loader<BuffCardConfigData> BuffCardConfigData = new("conf/item/buff_card_config");

    // Campaign and tower
    public static readonly Loader<CampaignConfig> CampaignConfig = new("conf/campaign/common/campaign_config");
    public static readonly Loader<MapStarRewards> MapStarRewards = new("conf/campaign/common/game_star");
    /// <summary>
    /// Stage 15 leads to conf/campaign/stage_spawn/15. In the variants below, the first number
    /// belongs to the folder: variant 2 of that stage is conf/campaign/stage_spawn_2/15.
    /// </summary>
    public static readonly Loader<StageSpawn> StageSpawn = new("conf/campaign/stage_spawn/{0}");

    /// <summary>Enemies in a variant of the A/B test of campaign stages, by variant and stage.</summary>
    public static readonly Loader<StageSpawn> StageSpawnVariants = new("conf/campaign/stage_spawn_{0}/{1}");
    public static readonly Loader<StageDefinition> StageDefinition = new("conf/campaign/stage_reward/{0}");
    /// <summary>
    /// The number in this path is a variant of the A/B test, not a stage. The fallback id 0 stands
    /// for config_stage_reward_0, so that table has to exist.
    /// </summary>
    public static readonly Loader<StageRewardVariants> StageRewardVariants = new("conf/campaign/stage_reward/config_stage_reward_{0}")
    {
        AbTest = AbTest.CampaignStageRewards, FallbackId = 0
    };
    public static readonly Loader<StageResultAdsData> StageResultAds = new("conf/campaign/stage_battle_result_ads/stage_ads");
    public static readonly Loader<BuffCards> CampaignBuffCards = new("conf/campaign/common/campaign_buff_card");
    public static readonly Loader<TowerFloors> TowerFloors = new("conf/tower/config/config_{0}");
    public static readonly Loader<StageSpawn> TowerSpawn = new("conf/tower/stage_spawn/{0}");

    // Arena
    public static readonly Loader<ArenaRankDefinitionData> ArenaRankDefinitionData = new("conf/arena/config/arena_rank_definition");
    public static readonly Loader<AchievementArenaData> AchievementArenaData = new("conf/arena/config/arena_achievement");
    public static readonly Loader<ArenaEloResetConfigData> ArenaEloResetConfig = new("conf/arena/config/arena_elo_reset_config");
    public static readonly Loader<ArenaRanks> ArenaRanks = new("conf/arena/config/reward");
    /// <summary>
    /// Read through PurchaseFamily.Arena, which also sets the limits of these packs.
    /// </summary>
    public static readonly Loader<PackCollection> ArenaShopData = new("conf/arena/config/arena_shop");

    // Survival and the survival event
    public static readonly Loader<SeasonRewards> SurvivalRankRewards = new("conf/survival/config/reward");
    public static readonly Loader<RewardTrack> SurvivalScoreRewards = new("conf/survival/config/point_rewards");
    public static readonly Loader<SurvivalLevelData> SurvivalLevel = new("conf/survival/config/survival_level");
    public static readonly Loader<PackCollection> SurvivalShopData = new("conf/survival/config/survival_shop");
    public static readonly Loader<SurvivalConfigData> SurvivalConfig = new("conf/survival/config/survival_config");
    /// <summary>
    /// The rules, factors and map of a run share data_{0} and have to come from the same number:
    /// the rules repeat waves by their index in the map, so rules for a longer map could point past
    /// its last wave.
    /// </summary>
    public static readonly Loader<SurvivalWaveRules> SurvivalWaveRules = new("conf/survival/gameplay/data_{0}/spawn_enemies_config");
    public static readonly Loader<SurvivalScoreFactors> SurvivalScoreFactors = new("conf/survival/gameplay/data_{0}/enemies_factor");
    public static readonly Loader<StageSpawn> SurvivalSpawn = new("conf/survival/gameplay/data_{0}/map");
    public static readonly Loader<SurvivalTalentTree> SurvivalTalentTree = new("conf/survival/talent_tree/config/talent_config_data");
    public static readonly Loader<Survival2Config> Survival2Config = new("conf/survival2/info/config_{0}");
    public static readonly Loader<BuffCards> Survival2BuffCards = new("conf/survival2/info/buff_card_{0}");
    public static readonly Loader<RewardTrack> Survival2WaveReward = new("conf/survival2/info/wave_reward_{0}");
    /// <summary>
    /// Has no placeholder, so one table of rank rewards serves all the numbered configs, buff cards
    /// and wave rewards above.
    /// </summary>
    public static readonly Loader<SeasonRewards> Survival2RankReward = new("conf/survival2/info/rank_reward");
    public static readonly Loader<StageSpawn> Survival2Spawn = new("conf/survival2/stage_spawn/data_{0}/{1}");

    // Dungeons
    public static readonly Loader<DailyDungeonTable> DailyDungeonTable = new("conf/daily_dungeon/info/dungeon_data");
    /// <summary>
    /// The order of the two numbers matters: 2 and 5 lead to 2_5, while 5 and 2 lead to 5_2, which
    /// may exist as well and would load the wrong enemies.
    /// </summary>
    public static readonly Loader<StageSpawn> DungeonSpawn = new("conf/daily_dungeon/stage_spawn/{0}_{1}");

    // Boss trials
    public static readonly Loader<SeasonRewards> BossTrialRankRewards = new("conf/boss_trial/leaderboard/event_boss_trial_leader_board");
    public static readonly Loader<BossTrialLevels> BossTrialLevels = new("conf/event/event_trial_boss_config_level");
    public static readonly Loader<BossTrialQuestPool> BossTrialQuestPool = new("conf/event/event_trial_boss_quest_GAME");
    /// <summary>
    /// The placeholder follows the name without a separator, so 3 leads to
    /// event_trial_boss_battle_reward3. The spawn table below is built alike.
    /// </summary>
    public static readonly Loader<EventData<EventBossTrialData>> BossTrialData = new("conf/event/event_trial_boss_battle_reward{0}");
    public static readonly Loader<EventData<StageSpawn>> BossTrialSpawn = new("conf/event/event_trial_boss_battle_spawn{0}");

    // Guild war
    public static readonly Loader<GuildConfigData> GuildConfigData = new("conf/guild/common/guild_config");
    public static readonly Loader<ItemRecords> GuildAvatarData = new("conf/guild/common/guild_avatar");
    /// <summary>
    /// From here on, the tables depend on the data set of the war, while the guild's own limits and
    /// avatars above are the same for all sets.
    /// </summary>
    public static readonly Loader<GuildWarConfigData> GuildWarConfigData = new("conf/guild/data_{0}/common/guild_war_config");
    public static readonly Loader<SeasonRewards> GuildWarRankConfigData = new("conf/guild/data_{0}/common/guild_war_rank_config");
    public static readonly Loader<RewardTrack> GuildWarStageRewardData = new("conf/guild/data_{0}/common/guild_war_stage_reward");
    /// <summary>
    /// Needs at least one row: the setup time is read from the first, and the first option is the
    /// default if none is marked.
    /// </summary>
    public static readonly Loader<GuildWarStartTimeConfig> GuildWarStartTimeConfig = new("conf/guild/data_{0}/common/guild_war_start_time_config");
    public static readonly Loader<StageSpawn> GuildSpawn = new("conf/guild/data_{0}/stage_spawn/{1}");
}
