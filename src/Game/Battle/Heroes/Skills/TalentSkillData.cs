namespace Eightfold;

/// <summary>Talent in survival mode: a passive skill that applies to every hero there.</summary>
public sealed class TalentSkillData : SheetAsset<TalentSkillData>
{
    /// <summary>Effects and descriptions of the talent's levels.</summary>
    public SkillData Skill { get; private set; } = null!;

    protected override void LoadData(List<SheetRow> rows) => Skill = SkillData.Of(rows);
}
