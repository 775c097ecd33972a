namespace Eightfold;

/// <summary>The hero levels that unlock skills. Each active skill has two passive ones, of which a hero can learn one.</summary>
public sealed class SkillConfig : SheetAsset<SkillConfig>
{
    public List<SkillUnlockRow> Rows { get; } = [];

    /// <summary>Hero level that unlocks a skill; −1 for a skill that can't be learned.</summary>
    public int GetUnlockLevel(int skillId) => Rows.Find(row => row.GetUnlockLevel(skillId) >= 0)?.GetUnlockLevel(skillId) ?? -1;

    public SkillUnlockRow? FindByActiveSkill(int activeSkillId) => Rows.Find(row => row.ActiveSkillId == activeSkillId);

    /// <summary>Id of the passive skill that excludes this one: a hero can learn only one of the two. −1 for none.</summary>
    public int GetAlternativePassive(int passiveId) => Rows.Find(row => row.FirstPassiveId == passiveId || row.SecondPassiveId == passiveId) switch
    {
        null => -1,
        var row => row.FirstPassiveId == passiveId ? row.SecondPassiveId : row.FirstPassiveId,
    };

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
        {
            var level = row.Int("level_unlock");
            Rows.Add(new SkillUnlockRow(
                row.Int("required", -1), row.Int("active"), level, row.Int("passive_1"), row.Int("level_passive_1", level), row.Int("passive_2"),
                row.Int("level_passive_2", level)));
        }
    }
}

/// <summary>An active skill with its two passive ones, and the hero levels that unlock them.</summary>
/// <param name="RequiredSkillId">Id of the previous skill in the tree; −1 for none.</param>
public sealed record SkillUnlockRow(
    int RequiredSkillId, int ActiveSkillId, int ActiveUnlockLevel, int FirstPassiveId, int FirstPassiveUnlockLevel, int SecondPassiveId,
        int SecondPassiveUnlockLevel)
{
    public int GetUnlockLevel(int id) =>
        id == ActiveSkillId ? ActiveUnlockLevel : id == FirstPassiveId ? FirstPassiveUnlockLevel : id == SecondPassiveId ? SecondPassiveUnlockLevel : -1;
}
