namespace Eightfold;

/// <summary>Prices of hero upgrades, and whether upgrades are available, for screens and red dots.</summary>
public static class HeroHelper
{
    private const int UltimateSkillId = 10;
    private const int BulkLevelCount = 10;

    /// <summary>Returns the price of the next level of a skill, or of the next ten levels; null if the skill can't be upgraded.</summary>
    public static Money? GetSkillUpgradePrice(PlayerHero hero, int skillId, bool isBulk, int maxLevel)
    {
        SkillCostType? costType = CharacterSkills.Of(hero.HeroId)?.GetSkillType(skillId) switch
        {
            SkillKind.SkillActive => skillId == UltimateSkillId ? SkillCostType.UltimateSkill : SkillCostType.NormalSkill,
            SkillKind.SkillPassive => SkillCostType.PassiveSkill,
            _ => null,
        };
        if (costType is not { } type || AssetPaths.SkillUpgradeCosts.Get<SkillUpgradeCosts>(type.ToString()) is not { } costs) return null;
        var level = hero.GetSkillLevel(skillId);
        return isBulk ? costs.GetTotalCost(level, BulkLevelCount, maxLevel) : costs.GetStepCost(level);
    }

    /// <summary>
    /// Whether a skill has just been unlocked, can be learned, or (active skills) can be upgraded. A skill's level
    /// can't exceed the hero's.
    /// </summary>
    public static bool NeedsSkillBadge(PlayerHero hero, int skillId) =>
        hero.NewSkillIds.Contains(skillId)
            || (SkillConfig.Instance.FindByActiveSkill(skillId) is null ? CanLearn(hero, skillId) : CanUpgrade(hero, skillId));

    /// <summary>Whether any active skill can be upgraded now.</summary>
    public static bool CanUpgradeAnySkill(PlayerHero hero) => SkillConfig.Instance.Rows.Exists(row => CanUpgrade(hero, row.ActiveSkillId));

    /// <summary>Whether any passive skill can be learned now.</summary>
    public static bool CanLearnAnyPassive(PlayerHero hero) => SkillConfig.Instance.Rows.Exists(row => CanLearn(hero, row.FirstPassiveId));

    /// <summary>Whether the stat can be upgraded now.</summary>
    public static bool CanUpgradeStat(PlayerHero hero, StatType stat) => hero.CanUpgradeStat(stat)
        && AssetPaths.StatUpgradeData.Get()!.GetStatUpgradeData(stat, hero.GetStatUpgradeLevel(stat) + 1) is { } next
        && ResourcesUtil.Instance.CanAfford([next.SoulCost, next.GoldCost]);

    /// <summary>Whether any of the hero's skills has just been unlocked, can be learned or can be upgraded.</summary>
    public static bool NeedsAnySkillBadge(PlayerHero hero) => hero.NewSkillIds.Count > 0 || CanUpgradeAnySkill(hero) || CanLearnAnyPassive(hero);

    /// <summary>Whether any stat can be upgraded now.</summary>
    public static bool CanUpgradeAnyStat(PlayerHero hero) => PlayerHero.UpgradableStats.Any(stat => CanUpgradeStat(hero, stat));

    private static bool CanUpgrade(PlayerHero hero, int activeSkillId) =>
        hero.GetSkillLevel(activeSkillId) is > 0 and var level && level < hero.Level
        && level < CharacterSkills.Of(hero.HeroId)?.GetSkill(activeSkillId)?.MaxLevel && CanPay(hero, activeSkillId);

    private static bool CanLearn(PlayerHero hero, int passiveSkillId) =>
        SkillConfig.Instance.GetUnlockLevel(passiveSkillId) is >= 0 and var unlockLevel && hero.Level >= unlockLevel
        && hero.GetSkillLevel(passiveSkillId) == 0
        && SkillConfig.Instance.GetAlternativePassive(passiveSkillId) is >= 0 and var alternative
        && hero.GetSkillLevel(alternative) == 0
        && CanPay(hero, passiveSkillId);

    private static bool CanPay(PlayerHero hero, int skillId) =>
        GetSkillUpgradePrice(hero, skillId, isBulk: false, hero.Level) is { } cost && ResourcesUtil.Instance.CanAfford(cost);
}
