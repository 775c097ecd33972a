namespace Eightfold;

/// <summary>Table of the hazards on the floors of the tower.</summary>
public sealed class EffectEnvironmentData : SheetAsset<EffectEnvironmentData>
{
    private readonly List<EffectEnvironmentElementData> _hazards = [];

    /// <param name="mapId">Id that combines floor, difficulty and season variant, see <see cref="TowerHelper.CalculateCollapseFloorId"/>.</param>
    public IEnumerable<EffectEnvironmentElementData> CalculateEffectEnvironmentElementData(int mapId) => _hazards.Where(hazard => hazard.HaveMapId(mapId));

    protected override void LoadData(List<SheetRow> rows) =>
        _hazards.AddRange(Sheet.Group(rows, "id").Select(hazard => new EffectEnvironmentElementData(hazard)));
}

/// <summary>Type of hazard with its damage and its positions.</summary>
public sealed class EffectEnvironmentElementData
{
    private readonly List<SpawnFollowDifficultId> _positions = [];

    public EffectEnvironmentElementData(List<SheetRow> rows)
    {
        (Id, EffectType, Opt) = (rows[0].Int("id"), rows[0].Int("effect_type"), new StaticOpt(rows));
        for (var i = 1; rows[0].Has($"map_{i}"); i++) _positions.Add(new(rows[0].Int($"map_{i}"), rows[0].Int($"spawn_id_{i}")));
    }

    public int Id { get; }

    /// <summary>Number of the hazard's template.</summary>
    public int EffectType { get; }

    public StaticOpt Opt { get; }

    public bool HaveMapId(int mapId) => _positions.Exists(position => position.MapId == mapId);

    public IEnumerable<SpawnFollowDifficultId> CalculateSpawnFollowDifficultIds(int mapId) => _positions.Where(position => position.MapId == mapId);
}

/// <param name="SpawnId">Index of one of the map's hazard positions.</param>
public readonly record struct SpawnFollowDifficultId(int MapId, int SpawnId);
