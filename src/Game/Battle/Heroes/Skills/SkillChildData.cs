namespace Eightfold;

/// <summary>Damage and effects of one part of a skill, where they differ from those of the skill.</summary>
public sealed class SkillChildData : SheetAsset<SkillChildData>
{
    private SkillLevels _levels = null!;

    /// <summary>Returns the first level if the requested one doesn't exist.</summary>
    public DataSkillLevel GetDataLevel(int level) => _levels.Get(level);

    protected override void LoadData(List<SheetRow> rows) => _levels = new SkillLevels(rows);
}
