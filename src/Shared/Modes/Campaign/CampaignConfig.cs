namespace Eightfold;

/// <summary>
/// The shape of a campaign: which stages it has, and in which order they are played. That order is the order of their
/// numbers, see <see cref="CampaignHelper"/>; a map belongs to one world.
/// </summary>
public sealed class CampaignConfig : IAsset<CampaignConfig>
{
    public const int FirstStage = 110101;

    private readonly List<int> _stages = [];

    /// <summary>What lies above is yet to come.</summary>
    public long StageOpenMax { get; private init; }

    public ReviveConfig ReviveConfig { get; private init; } = null!;

    public static CampaignConfig? Load(AssetStore assets, string name)
    {
        if (Sheet.Read(assets, name) is not { } rows || Sheet.Read(assets, name.Replace("campaign_config", "campaign_revive")) is not [var revive]) return null;
        var config = new CampaignConfig { StageOpenMax = rows[0].Long("stage_max"), ReviveConfig = new ReviveConfig(revive) };
        foreach (var world in Sheet.Group(rows, "world_id"))
            foreach (var row in world)
                for (var stage = 1; stage <= row.Int("number_stage"); stage++)
                    config._stages.Add(CampaignHelper.CollapseStageId(row.Int("map_id"), stage,
                        row.Enum<DifficultLevel>("difficulty"), world[0].Int("world_id")));
        config._stages.Sort();
        return config;
    }

    /// <summary>The one that is played after this; the last one again.</summary>
    public int GetNextStage(int fullStageId) => _stages.Find(stage => stage > fullStageId) is > 0 and var next ? next : fullStageId;

    public bool Has(int fullStageId) => _stages.Contains(fullStageId);

    /// <summary>0 for a map that isn't there.</summary>
    public int GetWorldOfMap(int mapId) =>
        CampaignHelper.ExpandFullStageId(_stages.Find(stage => CampaignHelper.ExpandFullStageId(stage).MapId == mapId)).World;

    /// <summary>The numbers of a map's stages; none for a map that is yet to come.</summary>
    public List<int> GetStages(int mapId, DifficultLevel difficulty) =>
        _stages.FindAll(stage => CampaignHelper.ExpandFullStageId(stage) is var place && place.MapId == mapId && place.Difficulty == difficulty);

    /// <summary>Ascending.</summary>
    public List<int> GetMaps(int worldId, DifficultLevel difficulty) =>
        [.. _stages.Select(CampaignHelper.ExpandFullStageId)
            .Where(place => place.World == worldId && place.Difficulty == difficulty)
            .Select(place => place.MapId).Distinct()];

    /// <summary>Its last stage in the hardest form.</summary>
    public int GetStageEnd(int worldId) => _stages.FindLast(stage => CampaignHelper.ExpandFullStageId(stage).World == worldId);

    /// <summary>Who has passed this one may enter the world: the end of the world before.</summary>
    public int GetStagePassToUnlock(int worldId) =>
        _stages.FindLast(stage => CampaignHelper.ExpandFullStageId(stage).World < worldId) is > 0 and var end ? end : FirstStage;
}

/// <summary>What it takes to stand up again in a battle.</summary>
public sealed class ReviveConfig(SheetRow row)
{
    /// <summary>Seconds to decide.</summary>
    public int TimeChoiceRevive { get; } = row.Int("time", 8);

    public Money CostRevive { get; } = row.Cost();

    /// <summary>How often in one battle.</summary>
    public int ReviveLimit { get; } = row.Int("revive_limit");

    /// <summary>The share of health to stand up with.</summary>
    public float HpPercent { get; } = row.Float("hp_percent", 1);
}
