namespace Eightfold;

/// <summary>When a pet uses a skill, and what the skill does to enemies or for its hero.</summary>
public sealed class PetActiveSkillData : SheetAsset<PetActiveSkillData>
{
    public InfoSkill Skill { get; private set; } = null!;

    protected override void LoadData(List<SheetRow> rows) => Skill = new InfoSkill(rows);
}
