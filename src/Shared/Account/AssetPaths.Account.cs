/*
 * Names the configuration assets for accounts, heroes, skills, quests and rewards, each as a path
 * with the type of its content. Numbered placeholders such as {0} stand for the parts of a path
 * that vary, and their order is part of the contract with whoever fills them in. Several types
 * serve more than one path, so a change to such a type touches each of its assets.
 */
namespace Eightfold;

public static partial class AssetPaths
{
    public static readonly AssetPath<BasicInfoConfig> BasicInfoConfig = new("conf/player/common/basic_info_config");
    public static readonly AssetPath<NameCollection> NameCollection = new("conf/player/common/names");
    public static readonly AssetPath<HeroSellData> HeroSellData = new("conf/player/common/hero_sell");
    public static readonly AssetPath<FeatureRequirements> FeatureRequirements = new("conf/player/common/feature_required_config");
    public static readonly AssetPath<HeroActionIcons> HeroActionIcons = new("conf/player/hero/Char_{0}/hero") { HeroesWithMagicalVariant = MagicalHeroSet.All };
    /// <summary>
    /// Cluster first, then hero: 1 and 5 lead to cluster_1/data_level_hero_5. No other path here
    /// sets a FallbackId.
    /// </summary>
    public static readonly AssetPath<HeroLevelConfig> HeroLevels = new("conf/player/hero/cluster_{0}/data_level_hero_{1}") { FallbackId = 0 };
    /// <summary>
    /// Has no content type, unlike its neighbours, so the path alone doesn't tell what it holds.
    /// </summary>
    public static readonly AssetPath SkillDataLevelConfig = new("conf/player/skill/cluster_{0}/Char_{1}/skill_{2}");
    public static readonly AssetPath<SkillConfig> SkillConfig = new("conf/player/skill/common/skill_config");
    /// <summary>
    /// The placeholder is the whole file name, in the same folder as skill_config and ResetSkill.
    /// </summary>
    public static readonly AssetPath<SkillUpgradeCosts> SkillUpgradeCosts = new("conf/player/skill/common/{0}");
    public static readonly AssetPath<SkillResetCost> SkillResetCost = new("conf/player/skill/common/ResetSkill");
    public static readonly AssetPath<StatUpgradeTable> StatUpgradeData = new("conf/player/statsUpgrade/upgrade_stat_data");
    public static readonly AssetPath<DailyQuestTable> DailyQuests = new("conf/quest_achievement/daily_quest_data");
    public static readonly AssetPath<AchievementTable> AchievementData = new("conf/quest_achievement/achievement_data");
    public static readonly AssetPath<RewardTrack> DailyRewards = new("conf/daily_login/daily_reward");
    /// <summary>
    /// Has the same RewardTrack format as the daily rewards and the training rewards below.
    /// </summary>
    public static readonly AssetPath<RewardTrack> WelcomeBackData = new("conf/welcome_back/welcome_back_rewards");
    public static readonly AssetPath<RatingConditionData> RatingConditionData = new("conf/rating/rating_conditions");
    public static readonly AssetPath<RatingConditionData> FacebookRatingConditions = new("conf/rating/fb_rating_conditions");
    public static readonly AssetPath<VipData> VipData = new("conf/vip/vip_data");
    public static readonly AssetPath<VipData> VipIaaData = new("conf/vip/vip_iaa_data");
    public static readonly AssetPath<RewardTrack> TrainingStageReward = new("conf/campaign/stage_training_reward/{0}");
}
