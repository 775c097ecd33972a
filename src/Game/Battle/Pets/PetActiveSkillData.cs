namespace Eightfold;

/// <summary>Data of a pet's skill: cooldown, range, damage and effects.</summary>
public sealed class PetActiveSkillData : SheetAsset<PetActiveSkillData>
{
    public NonHeroSkillData Skill { get; private set; } = null!;

    protected override void LoadData(List<SheetRow> rows) => Skill = new NonHeroSkillData(rows);
}
