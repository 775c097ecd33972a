namespace Eightfold;

/// <summary>Table of the hazards on the floors of the tower.</summary>
public sealed class TowerHazardTable : SheetAsset<TowerHazardTable>
{
    private readonly List<TowerHazard> _hazards = [];

    /// <param name="mapId">Id that combines floor, difficulty and season variant, see <see cref="TowerHelper.GetTableId"/>.</param>
    public IEnumerable<TowerHazard> GetHazards(int mapId) => _hazards.Where(hazard => hazard.IsOnMap(mapId));

    protected override void LoadData(List<SheetRow> rows) =>
        _hazards.AddRange(Sheet.Group(rows, "id").Select(hazard => new TowerHazard(hazard)));
}

/// <summary>Type of hazard with its damage and its positions.</summary>
public sealed class TowerHazard
{
    private readonly List<TowerHazardPosition> _positions = [];

    public TowerHazard(List<SheetRow> rows)
    {
        (Id, EffectType, DamageDefinition) = (rows[0].Int("id"), rows[0].Int("effect_type"), new ModifierDefinition(rows));
        for (var i = 1; rows[0].HasColumn($"map_{i}"); i++) _positions.Add(new(rows[0].Int($"map_{i}"), rows[0].Int($"spawn_id_{i}")));
    }

    public int Id { get; }

    /// <summary>Number of the hazard's template.</summary>
    public int EffectType { get; }

    public ModifierDefinition DamageDefinition { get; }

    public bool IsOnMap(int mapId) => _positions.Exists(position => position.MapId == mapId);

    public IEnumerable<TowerHazardPosition> GetPositions(int mapId) => _positions.Where(position => position.MapId == mapId);
}

/// <param name="PositionIndex">Index of one of the map's hazard positions.</param>
public readonly record struct TowerHazardPosition(int MapId, int PositionIndex);
