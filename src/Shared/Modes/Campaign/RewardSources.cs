namespace Eightfold;

/// <summary>Finds repeatable sources of a resource.</summary>
public static class RewardSources
{
    /// <summary>
    /// Returns the completed stage whose repeatable rewards include most of the resource, the latest one if several do.
    /// Null if there is none.
    /// </summary>
    public static int? BestStageFor(IAccount account, Resource resource, RuleBook rules)
    {
        var (best, bestAmount) = ((int?)null, 0L);
        foreach (var stage in account.Get<PlayerCampaign>().QuestMasks.Keys.OrderDescending())
        {
            var rewards = rules.GetOptional(AssetPaths.StageDefinition, stage)?.RepeatRewards;
            if (rewards?.Find(reward => reward.Type == resource.Type && reward.Id == resource.Id)?.Value is { } amount && amount > bestAmount)
                (best, bestAmount) = (stage, amount);
        }
        return best;
    }

    /// <summary>Returns the chest items that can contain the resource.</summary>
    public static List<ItemRecord> ChestsWith(Resource resource, RuleBook rules) =>
        [.. rules.Get(AssetPaths.ChestItems).All.Where(chest => rules.Get(AssetPaths.LootTables)[chest.LootTableId]?.Contains(resource) == true)];
}
