namespace Eightfold;

/// <summary>The levels of a skill as one group of servers has them.</summary>
public sealed class LevelSkillConfig : SheetAsset<LevelSkillConfig>
{
    public SkillLevels DataLevel { get; private set; } = null!;

    /// <summary>Groups without rows of their own share those of the first.</summary>
    public static LevelSkillConfig Of(int cluster, int heroId, int skillId) =>
        Of(Loaders.SkillDataLevelConfig.PathOf(cluster, heroId, skillId)) is { DataLevel.Count: > 0 } own
            ? own
            : Of(Loaders.SkillDataLevelConfig.PathOf(0, heroId, skillId))!;

    private static LevelSkillConfig? Of(string path) => World.Assets.GetOptional<LevelSkillConfig>(path);

    protected override void LoadData(List<SheetRow> rows) => DataLevel = new SkillLevels(rows);
}
