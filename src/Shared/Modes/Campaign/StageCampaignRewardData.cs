namespace Eightfold;

/// <summary>What stages pay in one of the variants that are being tried out. Those that it doesn't name pay as ever.</summary>
public sealed class StageCampaignRewardData : SheetAsset<StageCampaignRewardData>
{
    private readonly Dictionary<int, StageCampaignReward> _stages = [];

    /// <param name="variant">The one that the player is in; 0 for none.</param>
    public static StageCampaignReward Find(int fullStageId, int variant, RuleBook rules) =>
        rules.Try(Loaders.ConfigStageCampaignRewardData, variant)?._stages.GetValueOrDefault(fullStageId) ?? rules.Get(Loaders.StageReward, fullStageId).Pay;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var stage in Sheet.Group(rows, "stage_id"))
            _stages[stage[0].Int("stage_id")] = new StageCampaignReward([.. stage.SelectMany(row => row.Rewards())],
                [.. stage.SelectMany(row => row.Rewards("fc_"))]);
    }
}

/// <param name="StageReward">For every victory.</param>
/// <param name="FirstClearReward">For the first one, besides.</param>
public sealed record StageCampaignReward(List<Resource> StageReward, List<Resource> FirstClearReward)
{
    private const int GemsForHero = 500;

    /// <summary>What the next victory pays. Who has a hero already gets gems in his place.</summary>
    public List<Resource> Spoils(bool isFirst, PlayerHeroes heroes) => !isFirst ? StageReward :
    [
        .. StageReward,
        .. FirstClearReward.Select(reward => reward.Type == TypeResources.Hero && heroes.IsUnlock(reward.Id)
            ? new Resource(TypeResources.Money, (int)MoneyType.Gem, GemsForHero) : reward),
    ];
}
