namespace Eightfold;

/// <summary>Heroes raise their stats for souls and gold, and can give that up again.</summary>
public static class StatGrowth
{
    /// <summary>With one level there is nothing to reset yet.</summary>
    private const int LeastToReset = 2;

    /// <param name="raised">So many levels for each stat.</param>
    public static Deal Raise(IAccount account, int heroId, IReadOnlyDictionary<int, int> raised, RuleBook rules)
    {
        if (account.Heroes.GetPlayerHero(heroId) is not { } hero) return LogicCode.HERO_NOT_FOUND;
        var costs = new List<Money>();
        foreach (var (id, levels) in raised)
        {
            var (stat, level) = ((StatType)id, hero.GetStatsUpgradeLevel((StatType)id));
            if (levels < 1) return LogicCode.INVALID_INPUT_DATA;
            if (!PlayerHero.Upgradable.Contains(stat)) return LogicCode.HERO_STAT_NOT_FOUND;
            foreach (var next in Enumerable.Range(level + 1, levels))
            {
                if (rules.Get(Loaders.StatUpgradeData).GetStatUpgradeData(stat, next) is not { } row) return LogicCode.HERO_STAT_MAX_LEVEL;
                costs.AddRange([row.CoinUpgrade, row.SoulUpgrade]);
            }
            if (level + levels > hero.Level) return LogicCode.HERO_LEVEL_NOT_ENOUGH;
        }
        return new Deal(Money.Sum(costs), () =>
        {
            foreach (var (stat, levels) in raised) hero.StatsUpgrade[(StatType)stat] = hero.GetStatsUpgradeLevel((StatType)stat) + levels;
        });
    }

    /// <summary>All stats begin anew. See <see cref="Refund"/>.</summary>
    public static Deal Reset(IAccount account, int heroId, RuleBook rules) =>
        account.Heroes.GetPlayerHero(heroId) is not { } hero ? LogicCode.HERO_NOT_FOUND
        : !IsRaised(hero) ? LogicCode.INVALID_INPUT_DATA
        : new Deal([rules.Get(Loaders.SkillCostReset).Cost], hero.ResetSoul);

    /// <summary>What a reset gives back: souls, but no gold.</summary>
    public static List<Resource> Refund(PlayerHero hero, RuleBook rules) => rules.Get(Loaders.SkillCostReset).Refund(
        from stat in hero.StatsUpgrade
        from level in Enumerable.Range(1, stat.Value)
        select rules.Get(Loaders.StatUpgradeData).GetStatUpgradeData(stat.Key, level)!.SoulUpgrade);

    public static bool IsRaised(PlayerHero hero) => hero.StatsUpgrade.Values.Any(level => level >= LeastToReset);
}
