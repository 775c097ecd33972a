namespace Eightfold;

/// <summary>Levels of a skill, balanced for one cluster of game servers.</summary>
public sealed class ClusterSkillLevels : SheetAsset<ClusterSkillLevels>
{
    public SkillLevels Levels { get; private set; } = null!;

    /// <summary>Returns the levels of a skill for a cluster. Clusters without levels of their own use those of the first cluster.</summary>
    public static ClusterSkillLevels Of(int cluster, int heroId, int skillId) =>
        Of(AssetPaths.SkillDataLevelConfig.PathOf(cluster, heroId, skillId)) is { Levels.Count: > 0 } clusterLevels
            ? clusterLevels
            : Of(AssetPaths.SkillDataLevelConfig.PathOf(0, heroId, skillId))!;

    private static ClusterSkillLevels? Of(string path) => World.Assets.GetOptional<ClusterSkillLevels>(path);

    protected override void LoadData(List<SheetRow> rows) => Levels = new SkillLevels(rows);
}
