namespace Eightfold;

/// <summary>A talent of the survival mode: a passive skill that every hero has there.</summary>
public sealed class TalentSkillData : SheetAsset<TalentSkillData>
{
    /// <summary>What its levels do, and what is told about them.</summary>
    public SkillData Skill { get; private set; } = null!;

    protected override void LoadData(List<SheetRow> rows) => Skill = SkillData.Of(rows);
}
