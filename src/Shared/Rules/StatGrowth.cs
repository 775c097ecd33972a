namespace Eightfold;

/// <summary>Upgrades hero stats for souls and gold, and resets them.</summary>
public static class StatGrowth
{
    /// <summary>A reset is only possible if a stat has at least this upgrade level.</summary>
    private const int MinLevelToReset = 2;

    /// <param name="levelsToAdd">Number of levels to add, by stat.</param>
    public static AccountChange Upgrade(IAccount account, int heroId, IReadOnlyDictionary<int, int> levelsToAdd, RuleBook rules)
    {
        if (account.Heroes.GetPlayerHero(heroId) is not { } hero) return LogicCode.HERO_NOT_FOUND;
        var costs = new List<Money>();
        foreach (var (id, levels) in levelsToAdd)
        {
            var (stat, level) = ((StatType)id, hero.GetStatUpgradeLevel((StatType)id));
            if (levels < 1) return LogicCode.INVALID_INPUT_DATA;
            if (!PlayerHero.UpgradableStats.Contains(stat)) return LogicCode.HERO_STAT_NOT_FOUND;
            foreach (var next in Enumerable.Range(level + 1, levels))
            {
                if (rules.Get(AssetPaths.StatUpgradeData).GetStatUpgradeData(stat, next) is not { } row) return LogicCode.HERO_STAT_MAX_LEVEL;
                costs.AddRange([row.GoldCost, row.SoulCost]);
            }
            if (level + levels > hero.Level) return LogicCode.HERO_LEVEL_NOT_ENOUGH;
        }
        return new AccountChange(Money.Sum(costs), () =>
        {
            foreach (var (stat, levels) in levelsToAdd) hero.StatUpgradeLevels[(StatType)stat] = hero.GetStatUpgradeLevel((StatType)stat) + levels;
        });
    }

    /// <summary>Resets all stats. See <see cref="Refund"/>.</summary>
    public static AccountChange Reset(IAccount account, int heroId, RuleBook rules) =>
        account.Heroes.GetPlayerHero(heroId) is not { } hero ? LogicCode.HERO_NOT_FOUND
        : !HasUpgrades(hero) ? LogicCode.INVALID_INPUT_DATA
        : new AccountChange([rules.Get(AssetPaths.SkillResetCost).Cost], hero.ResetStatUpgrades);

    /// <summary>Resources that the player gets back for a reset: souls, but no gold.</summary>
    public static List<Resource> Refund(PlayerHero hero, RuleBook rules) => rules.Get(AssetPaths.SkillResetCost).GetRefund(
        from stat in hero.StatUpgradeLevels
        from level in Enumerable.Range(1, stat.Value)
        select rules.Get(AssetPaths.StatUpgradeData).GetStatUpgradeData(stat.Key, level)!.SoulCost);

    public static bool HasUpgrades(PlayerHero hero) => hero.StatUpgradeLevels.Values.Any(level => level >= MinLevelToReset);
}
