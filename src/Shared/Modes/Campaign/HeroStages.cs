namespace Eightfold;

/// <summary>Campaign stages that unlock heroes.</summary>
public static class HeroStages
{
    private const int LastMapId = 9;

    private static readonly IEnumerable<int> StageIds =
        from map in Enumerable.Range(1, LastMapId)
        from stage in Enumerable.Range(1, UtilityGame.STAGES_PER_MAP)
        select CampaignHelper.GetFullStageId(map, stage, DifficultyLevel.Normal);

    /// <summary>Returns the campaign stage that makes a hero available: for sale if there is a pack for the hero, otherwise as a reward.</summary>
    public static int GetUnlockingStage(int heroId, RuleBook rules) => HeroPacks.Find(heroId, rules)?.Condition.ConditionValue
        ?? StageIds.First(stage => rules.GetOptional(AssetPaths.StageDefinition, stage)
            ?.FirstClearRewards.Exists(reward => reward.Type == ResourceType.Hero && reward.Id == heroId) == true);
}
