/*
 * Binds account config types to asset paths, one static field per table or family of tables. The
 * type argument picks the class that reads the data, so fields of one type, like the RewardTrack
 * ones, differ only in path. Numbered placeholders in a path must be filled before it names a
 * table.
 */
namespace Eightfold;

public static partial class Loaders
{
    /// <summary>
    /// Loading also reads a second sheet at this path plus "_levels", and gives null unless the
    /// first has exactly one row, so rename both together.
    /// </summary>
    public static readonly Loader<BasicInfoConfig> BasicInfoConfig = new("conf/player/common/basic_info_config");
    public static readonly Loader<NameCollection> NameCollection = new("conf/player/common/names");
    public static readonly Loader<HeroSellData> HeroSellData = new("conf/player/common/hero_sell");
    public static readonly Loader<FeatureRequirements> FeatureRequirements = new("conf/player/common/feature_required_config");
    public static readonly Loader<HeroActionIcons> HeroActionIcons = new("conf/player/hero/Char_{0}/hero") { HeroesWithMagicalVariant = MagicalHeroSet.All };
    public static readonly Loader<HeroLevelConfig> HeroLevelConfig = new("conf/player/hero/cluster_{0}/data_level_hero_{1}") { FallbackId = 0 };
    public static readonly Loader SkillDataLevelConfig = new("conf/player/skill/cluster_{0}/Char_{1}/skill_{2}");
    public static readonly Loader<SkillConfig> SkillConfig = new("conf/player/skill/common/skill_config");
    /// <summary>
    /// The placeholder takes the name of a SkillCostType member, as in
    /// conf/player/skill/common/PassiveSkill.
    /// </summary>
    public static readonly Loader<SkillUpgradeCosts> SkillUpgradeCosts = new("conf/player/skill/common/{0}");
    public static readonly Loader<SkillResetCost> SkillResetCost = new("conf/player/skill/common/ResetSkill");
    /// <summary>
    /// Yields the whole StatUpgradeTable; the record that shares this field's name is one level's
    /// entry in it.
    /// </summary>
    public static readonly Loader<StatUpgradeTable> StatUpgradeData = new("conf/player/statsUpgrade/upgrade_stat_data");
    public static readonly Loader<DailyQuestTable> QuestData = new("conf/quest_achievement/daily_quest_data");
    public static readonly Loader<AchievementTable> AchievementData = new("conf/quest_achievement/achievement_data");
    public static readonly Loader<RewardTrack> DailyRewardData = new("conf/daily_login/daily_reward");
    public static readonly Loader<RewardTrack> WelcomeBackData = new("conf/welcome_back/welcome_back_rewards");
    public static readonly Loader<RatingConditionData> RatingConditionData = new("conf/rating/rating_conditions");
    public static readonly Loader<RatingConditionData> FacebookRatingConditionData = new("conf/rating/fb_rating_conditions");
    public static readonly Loader<VipData> VipData = new("conf/vip/vip_data");
    /// <summary>
    /// Read by the same class as the table above, so both need the columns it expects.
    /// </summary>
    public static readonly Loader<VipData> VipIaaData = new("conf/vip/vip_iaa_data");
    public static readonly Loader<RewardTrack> TrainingStageReward = new("conf/campaign/stage_training_reward/{0}");
}
