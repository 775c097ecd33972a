namespace Eightfold;

/// <summary>Finds repeatable sources of a resource.</summary>
public static class RewardSources
{
    /// <summary>
    /// Returns the last completed stage whose repeatable rewards include the resource: later stages pay more. Null if
    /// there is none.
    /// </summary>
    public static int? BestStageFor(IAccount account, Resource resource, RuleBook rules)
    {
        foreach (var stage in account.Get<PlayerCampaign>().QuestMasks.Keys.OrderDescending())
            if (rules.GetOptional(AssetPaths.StageDefinition,
                stage)?.RepeatRewards.Exists(reward => reward.Type == resource.Type && reward.Id == resource.Id) == true)
                return stage;
        return null;
    }

    /// <summary>Returns the chest items that can contain the resource.</summary>
    public static List<ItemRecord> ChestsWith(Resource resource, RuleBook rules) =>
        [.. rules.Get(AssetPaths.ChestItems).All.Where(chest => rules.Get(AssetPaths.LootTables)[chest.LootTableId]?.Contains(resource) == true)];
}
