namespace Eightfold;

/// <summary>
/// Stages of a campaign. They are played in the order of their ids, see <see cref="CampaignHelper"/>. Each map belongs
/// to one world.
/// </summary>
public sealed class CampaignConfig : IAsset<CampaignConfig>
{
    /// <summary>Full id of the first stage.</summary>
    public const int FirstStageId = 110101;

    private readonly List<int> _stageIds = [];

    /// <summary>Full id of the last stage that is released.</summary>
    public long LastReleasedStageId { get; private init; }

    public ReviveConfig ReviveConfig { get; private init; } = null!;

    public static CampaignConfig? Load(AssetStore assets, string name)
    {
        if (Sheet.Read(assets, name) is not { } rows || Sheet.Read(assets, name.Replace("campaign_config", "campaign_revive")) is not [var revive]) return null;
        var config = new CampaignConfig { LastReleasedStageId = rows[0].Long("stage_max"), ReviveConfig = new ReviveConfig(revive) };
        foreach (var world in Sheet.Group(rows, "world_id"))
            foreach (var row in world)
                for (var stage = 1; stage <= row.Int("number_stage"); stage++)
                    config._stageIds.Add(CampaignHelper.GetFullStageId(row.Int("map_id"), stage,
                        row.Enum<DifficultyLevel>("difficulty"), world[0].Int("world_id")));
        config._stageIds.Sort();
        return config;
    }

    /// <summary>Returns the stage after this one. For the last stage, returns the same one.</summary>
    public int GetNextStageId(int fullStageId) => _stageIds.Find(stage => stage > fullStageId) is > 0 and var next ? next : fullStageId;

    public bool HasStage(int fullStageId) => _stageIds.Contains(fullStageId);

    /// <summary>Returns the world of a map, or 0 for an unknown map.</summary>
    public int GetWorldOfMap(int mapId) =>
        CampaignHelper.ExpandFullStageId(_stageIds.Find(stage => CampaignHelper.ExpandFullStageId(stage).MapId == mapId)).World;

    /// <summary>Returns the ids of a map's stages; empty for a map that isn't released.</summary>
    public List<int> GetStages(int mapId, DifficultyLevel difficulty) =>
        _stageIds.FindAll(stage => CampaignHelper.ExpandFullStageId(stage) is var parts && parts.MapId == mapId && parts.Difficulty == difficulty);

    /// <summary>Returns the maps of a world in ascending order.</summary>
    public List<int> GetMaps(int worldId, DifficultyLevel difficulty) =>
        [.. _stageIds.Select(CampaignHelper.ExpandFullStageId)
            .Where(parts => parts.World == worldId && parts.Difficulty == difficulty)
            .Select(parts => parts.MapId).Distinct()];

    /// <summary>Returns the world's last stage in the highest difficulty.</summary>
    public int GetLastStageOfWorld(int worldId) => _stageIds.FindLast(stage => CampaignHelper.ExpandFullStageId(stage).World == worldId);

    /// <summary>Returns the stage that unlocks a world: the last one of the previous world.</summary>
    public int GetStageUnlockingWorld(int worldId) =>
        _stageIds.FindLast(stage => CampaignHelper.ExpandFullStageId(stage).World < worldId) is > 0 and var lastStage ? lastStage : FirstStageId;
}

/// <summary>Conditions for reviving a hero during a battle.</summary>
public sealed class ReviveConfig(SheetRow row)
{
    /// <summary>Time to decide, in seconds.</summary>
    public int DecisionSeconds { get; } = row.Int("time", 8);

    public Money Cost { get; } = row.Cost();

    /// <summary>Maximum number of revivals in a battle.</summary>
    public int MaxRevivals { get; } = row.Int("revive_limit");

    /// <summary>Fraction of the maximum health after a revival.</summary>
    public float HealthFraction { get; } = row.Float("hp_percent", 1);
}
