namespace Eightfold;

/// <summary>A hero who trains at a stage earns something every few seconds, also while nobody plays, until he has trained long enough.</summary>
public static class Training
{
    public const int StepSeconds = 5;

    /// <summary>Eight hours.</summary>
    private const int Longest = 28_800;

    /// <summary>Levels on both VIP ladders make it longer.</summary>
    public static int LongestTraining(this PlayerBasicInfo player, RuleBook rules) =>
        Longest + Ladders(player, rules).Sum(row => row.BonusTrainingDuration);

    /// <summary>How long he has trained so far, as far as it counts.</summary>
    public static int Seconds(PlayerTraining training, PlayerBasicInfo player, RuleBook rules) =>
        training.HeroId < 0 ? 0 : (int)Math.Clamp(rules.Now - training.StartTime, 0, player.LongestTraining(rules));

    public static bool IsFull(PlayerTraining training, PlayerBasicInfo player, RuleBook rules) =>
        Seconds(training, player, rules) == player.LongestTraining(rules);

    /// <summary>What a stage gives for so many steps; nothing where nobody can train.</summary>
    public static List<Resource> Reward(int stage, int hero, long steps, PlayerBasicInfo player, RuleBook rules)
    {
        var bonus = Ladders(player, rules).Sum(row => row.BonusTrainingReward);
        return rules.Try(Loaders.TrainingStageReward, stage) is not { } rewards ? [] : [.. rewards.Steps[0].Rewards.Select(reward => new Resource(
            reward.Type, reward.Type == TypeResources.HeroExp ? hero : reward.Id, (long)((bonus * reward.Value + reward.Value) * steps)))];
    }

    /// <summary>What has come together since he began.</summary>
    public static List<Resource> Earned(PlayerTraining training, PlayerBasicInfo player, RuleBook rules) =>
        Seconds(training, player, rules) / StepSeconds is var steps and > 0 ? Reward(training.StageId, training.HeroId, steps, player, rules) : [];

    public static void Begin(this PlayerTraining training, int hero, int stage, RuleBook rules) =>
        (training.HeroId, training.StageId, training.StartTime) = (hero, stage, rules.Now);

    private static IEnumerable<VipConfigData> Ladders(PlayerBasicInfo player, RuleBook rules) =>
        new[] { rules.Get(Loaders.VipData).GetVipConfigData(player.VipLevel), rules.Get(Loaders.VipIaaData).GetVipConfigData(player.VipIaaLevel) }
            .OfType<VipConfigData>();
}
