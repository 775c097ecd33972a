namespace Eightfold;

/// <summary>Stage rewards in a variant of an A/B test. Stages that aren't listed have their regular rewards.</summary>
public sealed class StageCampaignRewardData : SheetAsset<StageCampaignRewardData>
{
    private readonly Dictionary<int, StageCampaignReward> _stages = [];

    /// <param name="variant">The player's variant; 0 for none.</param>
    public static StageCampaignReward Find(int fullStageId, int variant, RuleBook rules) =>
        rules.GetOptional(Loaders.ConfigStageCampaignRewardData, variant)?._stages.GetValueOrDefault(fullStageId)
            ?? rules.Get(Loaders.StageDefinition, fullStageId).Reward;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var stage in Sheet.Group(rows, "stage_id"))
            _stages[stage[0].Int("stage_id")] = new StageCampaignReward([.. stage.SelectMany(row => row.Rewards())],
                [.. stage.SelectMany(row => row.Rewards("fc_"))]);
    }
}

/// <param name="StageReward">Rewards for every victory.</param>
/// <param name="FirstClearReward">Additional rewards for the first victory.</param>
public sealed record StageCampaignReward(List<Resource> StageReward, List<Resource> FirstClearReward)
{
    private const int GemsForOwnedHero = 500;

    /// <summary>Returns the rewards of the next victory. A hero that the player already owns is replaced by gems.</summary>
    public List<Resource> GetRewards(bool isFirst, PlayerHeroes heroes) => !isFirst ? StageReward :
    [
        .. StageReward,
        .. FirstClearReward.Select(reward => reward.Type == TypeResources.Hero && heroes.IsUnlock(reward.Id)
            ? new Resource(TypeResources.Money, (int)MoneyType.Gem, GemsForOwnedHero) : reward),
    ];
}
