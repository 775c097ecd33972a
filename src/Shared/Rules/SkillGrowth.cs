namespace Eightfold;

/// <summary>Levels up hero skills for gold, and resets them.</summary>
public static class SkillGrowth
{
    private const int UltimateSkill = 10;

    /// <param name="raised">Number of levels to add, by skill.</param>
    public static AccountChange Raise(IAccount account, int heroId, IReadOnlyDictionary<int, int> raised, RuleBook rules)
    {
        if (account.Heroes.GetPlayerHero(heroId) is not { } hero) return LogicCode.HERO_NOT_FOUND;
        foreach (var (skill, levels) in raised)
            if (Check(hero, skill, levels, raised, rules.Skills) is var refusal and not LogicCode.SUCCESS) return refusal;
        return new AccountChange(Money.Sum(raised.SelectMany(skill => Costs(skill.Key, hero.GetSkillLevel(skill.Key), skill.Value, rules))), () =>
        {
            foreach (var (skill, levels) in raised) hero.Skills[skill] = hero.GetSkillLevel(skill) + levels;
        });
    }

    /// <summary>Resets the hero's active skills to level 1, and removes the passive ones. See <see cref="Refund"/>.</summary>
    public static AccountChange Reset(IAccount account, int heroId, RuleBook rules) =>
        account.Heroes.GetPlayerHero(heroId) is not { } hero ? LogicCode.HERO_NOT_FOUND
        : !IsRaised(hero, rules.Skills) ? LogicCode.INVALID_INPUT_DATA
        : new AccountChange([rules.Get(Loaders.SkillCostReset).Cost], () => hero.ResetSkill(rules.Skills));

    /// <summary>Resources that the player gets back for a reset.</summary>
    public static List<Resource> Refund(PlayerHero hero, RuleBook rules) => rules.Get(Loaders.SkillCostReset).Refund(
        hero.Skills.SelectMany(skill => Costs(skill.Key, FirstLevel(skill.Key, rules.Skills), skill.Value - FirstLevel(skill.Key, rules.Skills), rules)));

    public static bool IsRaised(PlayerHero hero, SkillConfig skills) => hero.Skills.Any(skill => skill.Value > FirstLevel(skill.Key, skills));

    private static LogicCode Check(PlayerHero hero, int skill, int levels, IReadOnlyDictionary<int, int> raised, SkillConfig skills)
    {
        if (levels < 1) return LogicCode.INVALID_INPUT_DATA;
        if (skills.GetLevelUnlock(skill) is var opens && opens < 0) return LogicCode.HERO_SKILL_NOT_FOUND;
        if (hero.Level < opens) return LogicCode.HERO_SKILL_NOT_UNLOCK;
        var other = skills.GetSkillIdIgnore(skill);
        if (other >= 0 && (hero.CheckUnlockSkill(other) || raised.ContainsKey(other))) return LogicCode.HERO_SKILL_NOT_UNLOCK;
        return hero.GetSkillLevel(skill) + levels > hero.Level ? LogicCode.HERO_LEVEL_NOT_ENOUGH : LogicCode.SUCCESS;
    }

    /// <summary>Active skills start at level 1, passive ones at 0.</summary>
    private static int FirstLevel(int skill, SkillConfig skills) => skills.CalculateSkillLevelConfig(skill) is null ? 0 : 1;

    private static IEnumerable<Money> Costs(int skill, int from, int levels, RuleBook rules)
    {
        var table = rules.Skills.CalculateSkillLevelConfig(skill) is null ? TypeSkillCost.PassiveSkill
            : skill == UltimateSkill ? TypeSkillCost.UltimateSkill : TypeSkillCost.NormalSkill;
        var costs = rules.Get<SkillCostUpgrade>(Loaders.SkillCostUpgrade.PathOf(name: table.ToString()));
        return Enumerable.Range(from, Math.Max(0, levels)).Select(costs.GetCostUpgradeBySkillLevel);
    }
}
