namespace Eightfold;

/// <summary>Adjusts the rewards for a victory.</summary>
public static class VictoryRewards
{
    /// <summary>Copies the rewards, and adds the bonus of both VIP levels to gold and hero experience.</summary>
    public static List<Resource> AddVipBonus(IEnumerable<Resource> rewards, PlayerBasicInfo player, RuleBook rules)
    {
        var vip = rules.Get(AssetPaths.VipData).GetLevelConfig(player.VipLevel);
        var adVip = rules.Get(AssetPaths.VipIaaData).GetLevelConfig(player.VipIaaLevel);
        var (gold, experience) = (vip?.BonusGold + adVip?.BonusGold ?? 0, vip?.BonusExp + adVip?.BonusExp ?? 0);
        return [.. rewards.Select(reward => new Resource(reward.Type, reward.Id, reward.Value + (long)MathF.Round(BonusOf(reward) * reward.Value)))];

        float BonusOf(Resource reward) => (reward.Type, reward.Id) switch
        {
            (ResourceType.Money, (int)MoneyType.Gold) => gold,
            (ResourceType.HeroExp, _) => experience,
            _ => 0,
        };
    }

    /// <summary>Assigns hero experience to the given heroes: each of them gets the full amount.</summary>
    public static List<Resource> AssignHeroExp(List<Resource> resources, List<int> heroIds) =>
        [.. resources.SelectMany(resource => resource.Type == ResourceType.HeroExp
            ? heroIds.Select(hero => new Resource(ResourceType.HeroExp, hero, resource.Value))
            : [resource.Clone()])];
}
