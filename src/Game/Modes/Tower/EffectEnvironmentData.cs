namespace Eightfold;

/// <summary>What hurts on the floors of the tower beside those who live there.</summary>
public sealed class EffectEnvironmentData : SheetAsset<EffectEnvironmentData>
{
    private readonly List<EffectEnvironmentElementData> _hazards = [];

    /// <param name="mapId">The floor, see <see cref="TowerHelper.CalculateCollapseFloorId"/>.</param>
    public IEnumerable<EffectEnvironmentElementData> CalculateEffectEnvironmentElementData(int mapId) => _hazards.Where(hazard => hazard.HaveMapId(mapId));

    protected override void LoadData(List<SheetRow> rows) =>
        _hazards.AddRange(Sheet.Group(rows, "id").Select(hazard => new EffectEnvironmentElementData(hazard)));
}

/// <summary>A kind of hazard, what it does, and where it is.</summary>
public sealed class EffectEnvironmentElementData
{
    private readonly List<SpawnFollowDifficultId> _places = [];

    public EffectEnvironmentElementData(List<SheetRow> rows)
    {
        (Id, EffectType, Opt) = (rows[0].Int("id"), rows[0].Int("effect_type"), new StaticOpt(rows));
        for (var i = 1; rows[0].Has($"map_{i}"); i++) _places.Add(new(rows[0].Int($"map_{i}"), rows[0].Int($"spawn_id_{i}")));
    }

    public int Id { get; }

    /// <summary>Which template shows it.</summary>
    public int EffectType { get; }

    public StaticOpt Opt { get; }

    public bool HaveMapId(int mapId) => _places.Exists(place => place.MapId == mapId);

    public IEnumerable<SpawnFollowDifficultId> CalculateSpawnFollowDifficultIds(int mapId) => _places.Where(place => place.MapId == mapId);
}

/// <param name="SpawnId">Which of the places of the ground where something may hurt.</param>
public readonly record struct SpawnFollowDifficultId(int MapId, int SpawnId);
