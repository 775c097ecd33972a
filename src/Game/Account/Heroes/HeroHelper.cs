namespace Eightfold;

/// <summary>What screens and marks ask about growing heroes.</summary>
public static class HeroHelper
{
    private const int UltimateSkill = 10;
    private const int ManySteps = 10;

    private static Dictionary<int, int> SkillsSeen => DataAccountPlayer.PlayerLocalData.SkillsSeen;

    /// <summary>What the next level of a skill costs, or the next ten; null for what can't be raised.</summary>
    public static Money? CalculateCostUpgrade(PlayerHero hero, int skillId, bool isUpdate10, int levelMax)
    {
        TypeSkillCost? table = CharacterSkills.Of(hero.HeroId)?.GetSkillType(skillId) switch
        {
            TypeSkillMastery.SkillActive => skillId == UltimateSkill ? TypeSkillCost.UltimateSkill : TypeSkillCost.NormalSkill,
            TypeSkillMastery.SkillPassive => TypeSkillCost.PassiveSkill,
            _ => null,
        };
        if (table is not { } type || Loaders.SkillCostUpgrade.Get<SkillCostUpgrade>(type.ToString()) is not { } costs) return null;
        var level = hero.GetSkillLevel(skillId);
        return isUpdate10 ? costs.GetCost(level, ManySteps, levelMax) : costs.GetCostUpgradeBySkillLevel(level);
    }

    /// <summary>Whether a learned skill can be raised now: none can be above the hero's own level.</summary>
    public static bool IsNotifySkillActive(PlayerHero hero) => SkillConfig.Instance.Rows.Exists(row =>
        hero.GetSkillLevel(row.Active) is > 0 and var level && level < hero.Level
        && CalculateCostUpgrade(hero, row.Active, isUpdate10: false, hero.Level) is { } cost && ResourcesUtil.Instance.IsEnough(cost));

    /// <summary>Whether one of two passives can be learned now, and the player hasn't seen it yet. Who doesn't fight can wait.</summary>
    public static bool IsNotifyPassive(PlayerHero hero) => IsFighting(hero) && SkillConfig.Instance.Rows.Exists(row =>
        row is { Passive1: >= 0, Passive2: >= 0 } && hero.Level >= row.LevelUnlockPassive1
        && row.LevelUnlockPassive1 > SkillsSeen.GetValueOrDefault(hero.HeroId, -1)
        && hero.GetSkillLevel(row.Passive1) == 0 && hero.GetSkillLevel(row.Passive2) == 0
        && CalculateCostUpgrade(hero, row.Passive1, isUpdate10: false, hero.Level) is { } cost && ResourcesUtil.Instance.IsEnough(cost));

    /// <summary>The player looks at them: until his next levels open more, no mark has to ask him to.</summary>
    public static void NoteSkillsSeen(PlayerHero hero)
    {
        if (SkillsSeen.GetValueOrDefault(hero.HeroId) == hero.Level) return;
        SkillsSeen[hero.HeroId] = hero.Level;
        DataAccountPlayer.SaveDataLocal();
    }

    /// <summary>Whether a stat can be raised now.</summary>
    public static bool IsNotifySoulStat(PlayerHero hero, StatType stat) => hero.CheckEnoughLevelUpgradeStat(stat)
        && Loaders.StatUpgradeData.Get()!.GetStatUpgradeData(stat, hero.GetStatsUpgradeLevel(stat) + 1) is { } next
        && ResourcesUtil.Instance.IsEnough([next.SoulUpgrade, next.CoinUpgrade]);

    /// <summary>Whether there is a skill that the player hasn't looked at, or a choice that he hasn't made.</summary>
    public static bool IsNotifyNews(PlayerHero hero) => hero.SkillUnlockNew.Count > 0 || IsNotifyPassive(hero);

    public static bool IsNotifySoul(PlayerHero hero) => PlayerHero.Upgradable.Any(stat => IsNotifySoulStat(hero, stat));

    private static bool IsFighting(PlayerHero hero) =>
        DataAccountPlayer.PlayerHeroes?.GetFormation(TypeMode.PVEMode).Exists(fighter => fighter.HeroId == hero.HeroId) == true;
}
