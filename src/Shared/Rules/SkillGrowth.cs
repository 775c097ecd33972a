/*
 * Upgrade and Reset check the request first and return either an error code or an AccountChange
 * holding the price and a deferred action, so hero levels stay untouched until that action runs.
 * Upgrade prices and Refund both go through Costs, so a refund is based on the same step costs as
 * the upgrades. Refund reads the hero's current levels, so it has to be evaluated before the
 * action of Reset is applied.
 */
namespace Eightfold;

/// <summary>Levels up hero skills for gold, and resets them.</summary>
public static class SkillGrowth
{
    private const int UltimateSkillId = 10;

    /// <param name="levelsToAdd">Number of levels to add, by skill.</param>
    public static AccountChange Upgrade(IAccount account, int heroId, IReadOnlyDictionary<int, int> levelsToAdd, RuleBook rules)
    {
        if (account.Heroes.GetPlayerHero(heroId) is not { } hero) return LogicCode.HERO_NOT_FOUND;
        // Every skill is checked before any change is built, so one invalid entry rejects the
        // whole request.
        foreach (var (skillId, levels) in levelsToAdd)
            if (CheckUpgrade(hero, skillId, levels, levelsToAdd, rules.Skills) is var result and not LogicCode.SUCCESS) return result;
        return new AccountChange(Money.Sum(levelsToAdd.SelectMany(skill => Costs(skill.Key, hero.GetSkillLevel(skill.Key), skill.Value, rules))), () =>
        {
            foreach (var (skillId, levels) in levelsToAdd) hero.LevelsBySkill[skillId] = hero.GetSkillLevel(skillId) + levels;
        });
    }

    /// <summary>Resets the hero's active skills to level 1, and removes the passive ones. See <see cref="Refund"/>.</summary>
    public static AccountChange Reset(IAccount account, int heroId, RuleBook rules) =>
        account.Heroes.GetPlayerHero(heroId) is not { } hero ? LogicCode.HERO_NOT_FOUND
        : !HasUpgrades(hero, rules.Skills) ? LogicCode.INVALID_INPUT_DATA
        : new AccountChange([rules.Get(AssetPaths.SkillResetCost).Cost], () => hero.ResetSkills(rules.Skills));

    /// <summary>Resources that the player gets back for a reset.</summary>
    public static List<Resource> Refund(PlayerHero hero, RuleBook rules) => rules.Get(AssetPaths.SkillResetCost).GetRefund(
        hero.LevelsBySkill.SelectMany(skill =>
            Costs(skill.Key, InitialLevel(skill.Key, rules.Skills), skill.Value - InitialLevel(skill.Key, rules.Skills), rules)));

    public static bool HasUpgrades(PlayerHero hero, SkillConfig skills) => hero.LevelsBySkill.Any(skill => skill.Value > InitialLevel(skill.Key, skills));

    /// <summary>
    /// Returns the first rule that the upgrade breaks, or SUCCESS.
    /// </summary>
    private static LogicCode CheckUpgrade(PlayerHero hero, int skillId, int levels, IReadOnlyDictionary<int, int> levelsToAdd, SkillConfig skills)
    {
        if (levels < 1) return LogicCode.INVALID_INPUT_DATA;
        // A negative unlock level marks a skill that the hero can't learn.
        if (skills.GetUnlockLevel(skillId) is var unlockLevel && unlockLevel < 0) return LogicCode.HERO_SKILL_NOT_FOUND;
        if (hero.Level < unlockLevel) return LogicCode.HERO_SKILL_NOT_UNLOCK;
        var alternativeId = skills.GetAlternativePassive(skillId);
        // Alternative passives exclude each other, whether the other one is already learned or
        // part of the same request.
        if (alternativeId >= 0 && (hero.HasLearnedSkill(alternativeId) || levelsToAdd.ContainsKey(alternativeId))) return LogicCode.HERO_SKILL_NOT_UNLOCK;
        // A skill can't exceed the hero's level: at hero level 10, a skill at 8 can gain 2 levels,
        // but not 3.
        return hero.GetSkillLevel(skillId) + levels > hero.Level ? LogicCode.HERO_LEVEL_NOT_ENOUGH : LogicCode.SUCCESS;
    }

    /// <summary>Active skills start at level 1, passive ones at 0.</summary>
    private static int InitialLevel(int skillId, SkillConfig skills) => skills.FindByActiveSkill(skillId) is null ? 0 : 1;

    private static IEnumerable<Money> Costs(int skillId, int currentLevel, int levels, RuleBook rules)
    {
        var table = rules.Skills.FindByActiveSkill(skillId) is null ? SkillCostType.PassiveSkill
            : skillId == UltimateSkillId ? SkillCostType.UltimateSkill : SkillCostType.NormalSkill;
        var costs = rules.Get<SkillUpgradeCosts>(AssetPaths.SkillUpgradeCosts.PathOf(name: table.ToString()));
        // Each step is priced by the level it starts from: adding 2 levels at level 3 sums steps 3
        // and 4. Range throws on a negative count, which Refund would pass for a skill stored
        // below its initial level.
        return Enumerable.Range(currentLevel, Math.Max(0, levels)).Select(costs.GetStepCost);
    }
}
