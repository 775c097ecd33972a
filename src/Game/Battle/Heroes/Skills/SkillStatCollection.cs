namespace Eightfold;

/// <summary>The numbers of one skill, with what changes them.</summary>
public sealed class SkillStatCollection : BaseStatCollection
{
    public override float GetValue(int statId) => TryGet(statId, out var stat) ? stat.Value : 0;

    public float GetValue(SkillStatType stat) => GetValue((int)stat);

    /// <summary>As the hero has them at this level of the skill.</summary>
    public void InitStat(PlayerHero hero, DataSkillLevel level, int skillId)
    {
        foreach (var stat in Enum.GetValues<SkillStatType>())
            InitStat((int)stat, UnitStatsDisplay.GetValueStatSkill(hero, stat, level.GetStatValue(stat), skillId));
    }
}
