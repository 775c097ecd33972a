namespace Eightfold;

/// <summary>What a victory pays.</summary>
public static class Spoils
{
    /// <summary>Copies, with what the player's levels on both VIP ladders add to gold and to the experience of heroes.</summary>
    public static List<Resource> Raise(IEnumerable<Resource> rewards, PlayerBasicInfo player, RuleBook rules)
    {
        var (vip, byAdverts) = (rules.Get(Loaders.VipData).GetVipConfigData(player.VipLevel),
            rules.Get(Loaders.VipIaaData).GetVipConfigData(player.VipIaaLevel));
        var (gold, experience) = (vip?.BonusGold + byAdverts?.BonusGold ?? 0, vip?.BonusExp + byAdverts?.BonusExp ?? 0);
        return [.. rewards.Select(reward => new Resource(reward.Type, reward.Id, reward.Value + (long)MathF.Round(BonusOf(reward) * reward.Value)))];

        float BonusOf(Resource reward) => (reward.Type, reward.Id) switch
        {
            (TypeResources.Money, (int)MoneyType.Gold) => gold,
            (TypeResources.HeroExp, _) => experience,
            _ => 0,
        };
    }

    /// <summary>Experience for each of these heroes in place of experience for nobody in particular.</summary>
    public static List<Resource> CombineExpHero(List<Resource> resources, List<int> listHero) =>
        [.. resources.SelectMany(resource => resource.Type == TypeResources.HeroExp
            ? listHero.Select(hero => new Resource(TypeResources.HeroExp, hero, resource.Value))
            : [resource.Clone()])];
}
