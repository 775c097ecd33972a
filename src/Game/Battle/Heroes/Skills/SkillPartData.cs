namespace Eightfold;

/// <summary>Damage and effects of one part of a skill that differs from the rest, by level.</summary>
public sealed class SkillPartData : SheetAsset<SkillPartData>
{
    private SkillLevels _levels = null!;

    /// <summary>Returns the data of a level, or of the first level if this one doesn't exist.</summary>
    public SkillLevelData GetLevelData(int level) => _levels.Get(level);

    protected override void LoadData(List<SheetRow> rows) => _levels = new SkillLevels(rows);
}
