namespace Eightfold;

/// <summary>What the hits of one part of a skill do at each level, where that isn't what the rest of the skill does.</summary>
public sealed class SkillChildData : SheetAsset<SkillChildData>
{
    private SkillLevels _levels = null!;

    /// <summary>The first one for a level that it doesn't have.</summary>
    public DataSkillLevel GetDataLevel(int level) => _levels.Get(level);

    protected override void LoadData(List<SheetRow> rows) => _levels = new SkillLevels(rows);
}
