namespace Eightfold;

/// <summary>Stage rewards in a variant of an A/B test. Stages that aren't listed have their regular rewards.</summary>
public sealed class StageRewardVariants : SheetAsset<StageRewardVariants>
{
    private readonly Dictionary<int, StageRewards> _stages = [];

    /// <param name="variant">The player's variant; 0 for none.</param>
    public static StageRewards Find(int fullStageId, int variant, RuleBook rules) =>
        rules.GetOptional(AssetPaths.StageRewardVariants, variant)?._stages.GetValueOrDefault(fullStageId)
            ?? rules.Get(AssetPaths.StageDefinition, fullStageId).Rewards;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var stage in Sheet.Group(rows, "stage_id"))
            _stages[stage[0].Int("stage_id")] = new StageRewards([.. stage.SelectMany(row => row.Rewards())],
                [.. stage.SelectMany(row => row.Rewards("fc_"))]);
    }
}

/// <param name="RepeatRewards">Rewards for every victory.</param>
/// <param name="FirstClearRewards">Additional rewards for the first victory.</param>
public sealed record StageRewards(List<Resource> RepeatRewards, List<Resource> FirstClearRewards)
{
    private const int GemsForOwnedHero = 500;

    /// <summary>Returns the rewards of the next victory. A hero that the player already owns is replaced by gems.</summary>
    public List<Resource> GetRewards(bool isFirst, PlayerHeroes heroes) => !isFirst ? RepeatRewards :
    [
        .. RepeatRewards,
        .. FirstClearRewards.Select(reward => reward.Type == ResourceType.Hero && heroes.IsUnlocked(reward.Id)
            ? new Resource(ResourceType.Money, (int)MoneyType.Gem, GemsForOwnedHero) : reward),
    ];
}
