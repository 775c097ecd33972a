namespace Eightfold;

/// <summary>Idle training: a hero earns rewards at a stage every few seconds, also offline, until the maximum time is reached.</summary>
public static class Training
{
    /// <summary>Interval in which the hero earns rewards.</summary>
    public const int RewardIntervalSeconds = 5;

    /// <summary>Eight hours. The VIP bonus is added.</summary>
    private const int BaseMaxSeconds = 28_800;

    /// <summary>Maximum training time, including the bonus of both VIP levels.</summary>
    public static int MaxTrainingSeconds(this PlayerBasicInfo player, RuleBook rules) =>
        BaseMaxSeconds + VipBonuses(player, rules).Sum(row => row.BonusTrainingDuration);

    /// <summary>Training time so far, up to the maximum.</summary>
    public static int ElapsedSeconds(PlayerTraining training, PlayerBasicInfo player, RuleBook rules) =>
        training.HeroId < 0 ? 0 : (int)Math.Clamp(rules.Now - training.StartTime, 0, player.MaxTrainingSeconds(rules));

    public static bool IsFull(PlayerTraining training, PlayerBasicInfo player, RuleBook rules) =>
        ElapsedSeconds(training, player, rules) == player.MaxTrainingSeconds(rules);

    /// <summary>Rewards of a stage for a number of reward intervals; none if the stage has no training.</summary>
    public static List<Resource> GetRewards(int stageId, int heroId, long intervalCount, PlayerBasicInfo player, RuleBook rules)
    {
        var bonus = VipBonuses(player, rules).Sum(row => row.BonusTrainingReward);
        return rules.GetOptional(AssetPaths.TrainingStageReward, stageId) is not { } rewards ? [] : [.. rewards.Steps[0].Rewards.Select(reward => new Resource(
            reward.Type, reward.Type == ResourceType.HeroExp ? heroId : reward.Id, (long)((bonus * reward.Value + reward.Value) * intervalCount)))];
    }

    /// <summary>Rewards accumulated since the training began.</summary>
    public static List<Resource> GetEarnedRewards(PlayerTraining training, PlayerBasicInfo player, RuleBook rules) =>
        ElapsedSeconds(training, player, rules) / RewardIntervalSeconds is var intervalCount and > 0
            ? GetRewards(training.StageId, training.HeroId, intervalCount, player, rules) : [];

    public static void Begin(this PlayerTraining training, int heroId, int stageId, RuleBook rules) =>
        (training.HeroId, training.StageId, training.StartTime) = (heroId, stageId, rules.Now);

    private static IEnumerable<VipLevelConfig> VipBonuses(PlayerBasicInfo player, RuleBook rules) =>
        new[] { rules.Get(AssetPaths.VipData).GetLevelConfig(player.VipLevel), rules.Get(AssetPaths.VipIaaData).GetLevelConfig(player.VipIaaLevel) }
            .OfType<VipLevelConfig>();
}
