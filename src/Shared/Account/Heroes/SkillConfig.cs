namespace Eightfold;

/// <summary>The hero levels that unlock skills. Each active skill has two passive ones, of which a hero can learn one.</summary>
public sealed class SkillConfig : SheetAsset<SkillConfig>
{
    public List<SkillLevelConfig> Rows { get; } = [];

    /// <summary>Hero level that unlocks a skill; −1 for a skill that can't be learned.</summary>
    public int GetLevelUnlock(int skillId) => Rows.Find(row => row.GetLevelUnlock(skillId) >= 0)?.GetLevelUnlock(skillId) ?? -1;

    public SkillLevelConfig? FindByActiveSkill(int activeId) => Rows.Find(row => row.Active == activeId);

    /// <summary>Id of the passive skill that excludes this one: a hero can learn only one of the two. −1 for none.</summary>
    public int GetAlternativePassive(int passiveId) => Rows.Find(row => row.Passive1 == passiveId || row.Passive2 == passiveId) switch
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

/// <param name="Required">Id of the previous skill in the tree; −1 for none.</param>
public sealed record SkillLevelConfig(
    int Required, int Active, int LevelUnlockActive, int Passive1, int LevelUnlockPassive1, int Passive2, int LevelUnlockPassive2)
{
    public int GetLevelUnlock(int id) =>
        id == Active ? LevelUnlockActive : id == Passive1 ? LevelUnlockPassive1 : id == Passive2 ? LevelUnlockPassive2 : -1;
}
