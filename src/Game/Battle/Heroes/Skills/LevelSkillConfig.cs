namespace Eightfold;

/// <summary>Levels of a skill, balanced for one cluster of game servers.</summary>
public sealed class LevelSkillConfig : SheetAsset<LevelSkillConfig>
{
    public SkillLevels DataLevel { get; private set; } = null!;

    /// <summary>Returns the levels of a skill for a cluster. Clusters without levels of their own use those of the first cluster.</summary>
    public static LevelSkillConfig Of(int cluster, int heroId, int skillId) =>
        Of(Loaders.SkillDataLevelConfig.PathOf(cluster, heroId, skillId)) is { DataLevel.Count: > 0 } clusterLevels
            ? clusterLevels
            : Of(Loaders.SkillDataLevelConfig.PathOf(0, heroId, skillId))!;

    private static LevelSkillConfig? Of(string path) => World.Assets.GetOptional<LevelSkillConfig>(path);

    protected override void LoadData(List<SheetRow> rows) => DataLevel = new SkillLevels(rows);
}
