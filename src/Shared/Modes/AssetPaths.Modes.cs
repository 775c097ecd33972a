/*
 * Maps each configuration table of the battle modes to a typed path, so that rules code passes a
 * field to `Rules.Get` and receives the parsed table in the field's type. Paths without
 * placeholders name a single table, while those with {0} or {1} are templates that must be
 * completed first, as the boss trial does with `PathOf`. Several fields share a type such as
 * `StageSpawn` or `SeasonRewards`, so the compiler can't notice when one mode's table is used for
 * another. The strings have to match the assets' names exactly, including literal underscores.
 */
namespace Eightfold;

public static partial class AssetPaths
{
    // Shared by all battles
    public static readonly AssetPath<EnemyInfoConfig> EnemyInfoConfig = new("conf/enemy_skill/enemy_info");
    public static readonly AssetPath<PowerTable> PowerTable = new("conf/power");
    public static readonly AssetPath<BuffCardConfigData> BuffCardConfigData = new("conf/item/buff_card_config");

    // Campaign and tower
    public static readonly AssetPath<CampaignConfig> CampaignConfig = new("conf/campaign/common/campaign_config");
    public static readonly AssetPath<MapStarRewards> MapStarRewards = new("conf/campaign/common/game_star");
    public static readonly AssetPath<StageSpawn> StageSpawn = new("conf/campaign/stage_spawn/{0}");

    /// <summary>Enemies in a variant of the A/B test of campaign stages, by variant and stage.</summary>
    public static readonly AssetPath<StageSpawn> StageSpawnVariants = new("conf/campaign/stage_spawn_{0}/{1}");
    public static readonly AssetPath<StageDefinition> StageDefinition = new("conf/campaign/stage_reward/{0}");
    /// <summary>
    /// Belongs to an A/B test, unlike the plain stage table above. With the fallback id 0, the
    /// template becomes "conf/campaign/stage_reward/config_stage_reward_0", so that table has to
    /// exist.
    /// </summary>
    public static readonly AssetPath<StageRewardVariants> StageRewardVariants = new("conf/campaign/stage_reward/config_stage_reward_{0}")
    {
        AbTest = AbTest.CampaignStageRewards, FallbackId = 0
    };
    public static readonly AssetPath<StageResultAdsData> StageResultAdMultipliers = new("conf/campaign/stage_battle_result_ads/stage_ads");
    public static readonly AssetPath<BuffCards> CampaignBuffCards = new("conf/campaign/common/campaign_buff_card");
    public static readonly AssetPath<TowerFloors> TowerFloors = new("conf/tower/config/config_{0}");
    public static readonly AssetPath<StageSpawn> TowerSpawn = new("conf/tower/stage_spawn/{0}");

    // Arena
    public static readonly AssetPath<ArenaRankDefinitionData> ArenaRankDefinitionData = new("conf/arena/config/arena_rank_definition");
    public static readonly AssetPath<AchievementArenaData> AchievementArenaData = new("conf/arena/config/arena_achievement");
    public static readonly AssetPath<ArenaEloResetConfigData> ArenaEloResets = new("conf/arena/config/arena_elo_reset_config");
    public static readonly AssetPath<ArenaRanks> ArenaRanks = new("conf/arena/config/reward");
    /// <summary>
    /// Must contain the pack with the id in `PlayerArena.AdPackId`, 3601. Only that pack's purchase
    /// count is removed at the start of a day, so under another id it would stay used up.
    /// </summary>
    public static readonly AssetPath<PackCollection> ArenaShopData = new("conf/arena/config/arena_shop");

    // Survival and the survival event
    public static readonly AssetPath<SeasonRewards> SurvivalRankRewards = new("conf/survival/config/reward");
    public static readonly AssetPath<RewardTrack> SurvivalScoreRewards = new("conf/survival/config/point_rewards");
    public static readonly AssetPath<SurvivalLevelData> SurvivalLevel = new("conf/survival/config/survival_level");
    public static readonly AssetPath<PackCollection> SurvivalShopData = new("conf/survival/config/survival_shop");
    public static readonly AssetPath<SurvivalConfigData> SurvivalConfig = new("conf/survival/config/survival_config");
    /// <summary>
    /// The wave rules, score factors and map lie in the same numbered folder. Fill all three
    /// templates with the same number, or the enemies and their scores come from different sets.
    /// </summary>
    public static readonly AssetPath<SurvivalWaveRules> SurvivalWaveRules = new("conf/survival/gameplay/data_{0}/spawn_enemies_config");
    public static readonly AssetPath<SurvivalScoreFactors> SurvivalScoreFactors = new("conf/survival/gameplay/data_{0}/enemies_factor");
    public static readonly AssetPath<StageSpawn> SurvivalSpawn = new("conf/survival/gameplay/data_{0}/map");
    public static readonly AssetPath<SurvivalTalentTree> SurvivalTalentTree = new("conf/survival/talent_tree/config/talent_config_data");
    /// <summary>
    /// The number is part of the file name here, as for the buff cards and wave rewards below. The
    /// rank rewards have no placeholder, so one table serves every number.
    /// </summary>
    public static readonly AssetPath<Survival2Config> Survival2Config = new("conf/survival2/info/config_{0}");
    public static readonly AssetPath<BuffCards> Survival2BuffCards = new("conf/survival2/info/buff_card_{0}");
    public static readonly AssetPath<RewardTrack> Survival2WaveReward = new("conf/survival2/info/wave_reward_{0}");
    public static readonly AssetPath<SeasonRewards> Survival2RankRewards = new("conf/survival2/info/rank_reward");
    /// <summary>
    /// The first value selects the folder and the second the file: 3 and 12 give "data_3/12".
    /// </summary>
    public static readonly AssetPath<StageSpawn> Survival2Spawn = new("conf/survival2/stage_spawn/data_{0}/{1}");

    // Dungeons
    public static readonly AssetPath<DailyDungeonTable> DailyDungeonTable = new("conf/daily_dungeon/info/dungeon_data");
    /// <summary>
    /// Both values form one file name, so their order matters: 2 and 5 give "2_5", not "5_2".
    /// </summary>
    public static readonly AssetPath<StageSpawn> DungeonSpawn = new("conf/daily_dungeon/stage_spawn/{0}_{1}");

    // Boss trials
    public static readonly AssetPath<SeasonRewards> BossTrialRankRewards = new("conf/boss_trial/leaderboard/event_boss_trial_leader_board");
    /// <summary>
    /// Covers all difficulties in one table. A difficulty without a row has a minimum level of 1,
    /// so it is open to everyone.
    /// </summary>
    public static readonly AssetPath<BossTrialLevels> BossTrialLevels = new("conf/event/event_trial_boss_config_level");
    /// <summary>
    /// "GAME" is a literal part of the name, not a placeholder.
    /// </summary>
    public static readonly AssetPath<BossTrialQuestPool> BossTrialQuestPool = new("conf/event/event_trial_boss_quest_GAME");
    /// <summary>
    /// The placeholder takes a suffix with its own underscore: difficulty 1 adds nothing, 2 adds
    /// "_hard" and 3 "_nightmare". The season then selects the entry within the table, for example
    /// boss 2 in season 8, as (8 - 1) % 6 + 1 = 2.
    /// </summary>
    public static readonly AssetPath<EventData<EventBossTrialData>> BossTrialData = new("conf/event/event_trial_boss_battle_reward{0}");
    /// <summary>
    /// Found by the same suffix and boss number as the rewards. Counting the kills of a victory
    /// relies on an entry here, so each trial with rewards needs its waves too.
    /// </summary>
    public static readonly AssetPath<EventData<StageSpawn>> BossTrialSpawn = new("conf/event/event_trial_boss_battle_spawn{0}");

    // Guild war
    public static readonly AssetPath<GuildConfigData> GuildConfigData = new("conf/guild/common/guild_config");
    public static readonly AssetPath<ItemRecords> GuildAvatarData = new("conf/guild/common/guild_avatar");
    /// <summary>
    /// From here on, the tables depend on a data number, while the guild's general settings and
    /// avatars above are shared by all numbers.
    /// </summary>
    public static readonly AssetPath<GuildWarConfigData> GuildWarConfigData = new("conf/guild/data_{0}/common/guild_war_config");
    public static readonly AssetPath<SeasonRewards> GuildWarRankConfigData = new("conf/guild/data_{0}/common/guild_war_rank_config");
    public static readonly AssetPath<RewardTrack> GuildWarStageRewardData = new("conf/guild/data_{0}/common/guild_war_stage_reward");
    public static readonly AssetPath<GuildWarStartTimeConfig> GuildWarStartTimeConfig = new("conf/guild/data_{0}/common/guild_war_start_time_config");
    public static readonly AssetPath<StageSpawn> GuildSpawn = new("conf/guild/data_{0}/stage_spawn/{1}");
}
