namespace Eightfold;

/// <summary>Where something is to be had again and again.</summary>
public static class StageYield
{
    /// <summary>The last stage that was won and pays it with every victory: there is most of it. Null for what no stage pays.</summary>
    public static int? BestOf(IAccount account, Resource thing, RuleBook rules)
    {
        foreach (var stage in account.Get<PlayerCampaign>().CampaignProcess.Keys.OrderDescending())
            if (rules.Try(Loaders.StageReward, stage)?.RepeatReward.Exists(reward => reward.Type == thing.Type && reward.Id == thing.Id) == true)
                return stage;
        return null;
    }

    /// <summary>Chests of the bag that can hold it.</summary>
    public static List<ItemRecord> ChestsWith(Resource thing, RuleBook rules) =>
        [.. rules.Get(Loaders.ChestItems).All.Where(chest => rules.Get(Loaders.ItemRatePacks)[chest.Pack]?.Holds(thing) == true)];
}
