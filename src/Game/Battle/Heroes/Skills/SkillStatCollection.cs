namespace Eightfold;

/// <summary>Stats of one skill, including their modifiers.</summary>
public sealed class SkillStatCollection : BaseStatCollection
{
    public override float GetValue(int statId) => TryGet(statId, out var stat) ? stat.Value : 0;

    public float GetValue(SkillStatType stat) => GetValue((int)stat);

    /// <summary>Initializes the stats for a skill level. Includes bonuses from the hero's equipment and passives.</summary>
    public void InitStat(PlayerHero hero, SkillLevelData level, int skillId)
    {
        foreach (var stat in Enum.GetValues<SkillStatType>())
            InitStat((int)stat, HeroStatCalculator.GetSkillValue(hero, stat, level.GetStatValue(stat), skillId));
    }
}
