namespace Eightfold;

/// <summary>Where in the campaign heroes join, or may be won over.</summary>
public static class HeroStages
{
    private const int LastMap = 9;

    private static readonly IEnumerable<int> Stages =
        from map in Enumerable.Range(1, LastMap)
        from stage in Enumerable.Range(1, UtilityGame.MAX_STAGE_IN_MAP)
        select CampaignHelper.CollapseStageId(map, stage, DifficultLevel.Normal);

    /// <summary>The stage that a hero, or the offer for him, waits for.</summary>
    public static int Of(int heroId, RuleBook rules) => HeroPacks.Of(heroId, rules)?.Condition.ConditionValue
        ?? Stages.First(stage =>
            rules.Try(Loaders.StageReward, stage)?.FirstClearReward.Exists(reward => reward.Type == TypeResources.Hero && reward.Id == heroId) == true);
}
