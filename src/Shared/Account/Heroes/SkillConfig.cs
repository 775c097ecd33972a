namespace Eightfold;

/// <summary>When skills can be learned. Each active one has two passives, and a hero learns one of the two.</summary>
public sealed class SkillConfig : SheetAsset<SkillConfig>
{
    public List<SkillLevelConfig> Rows { get; } = [];

    /// <summary>The level of the hero; −1 for a skill that nobody learns.</summary>
    public int GetLevelUnlock(int skillId) => Rows.Find(row => row.GetLevelUnlock(skillId) >= 0)?.GetLevelUnlock(skillId) ?? -1;

    public SkillLevelConfig? CalculateSkillLevelConfig(int activeId) => Rows.Find(row => row.Active == activeId);

    /// <summary>The passive that can't be learned beside this one; −1 for none.</summary>
    public int GetSkillIdIgnore(int passiveId) => Rows.Find(row => row.Passive1 == passiveId || row.Passive2 == passiveId) switch
    {
        null => -1,
        var row => row.Passive1 == passiveId ? row.Passive2 : row.Passive1,
    };

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
        {
            var level = row.Int("level_unlock");
            Rows.Add(new SkillLevelConfig(
                row.Int("required", -1), row.Int("active"), level, row.Int("passive_1"), row.Int("level_passive_1", level), row.Int("passive_2"),
                row.Int("level_passive_2", level)));
        }
    }
}

/// <param name="Required">The skill that comes before it in the tree; −1 for none.</param>
public sealed record SkillLevelConfig(
    int Required, int Active, int LevelUnlockActive, int Passive1, int LevelUnlockPassive1, int Passive2, int LevelUnlockPassive2)
{
    public int GetLevelUnlock(int id) =>
        id == Active ? LevelUnlockActive : id == Passive1 ? LevelUnlockPassive1 : id == Passive2 ? LevelUnlockPassive2 : -1;
}
