using System.Numerics;

namespace Eightfold;

/// <summary>Enemies of a stage: a sequence of waves for each of its zones.</summary>
public sealed class StageSpawn : SheetAsset<StageSpawn>
{
    /// <summary>Zones of the stage, in the order in which the player passes them.</summary>
    public List<ZoneSpawn> Zones { get; } = [];

    /// <summary>Distinct ids of all enemies in the stage.</summary>
    public IEnumerable<int> EnemyIds => Enemies.Select(enemy => enemy.Id).Distinct();

    /// <summary>Modifiers of the rival hero in this stage.</summary>
    public ModifierDefinition RivalBuff { get; private set; } = new();

    public int MaxEnemyLevel => Enemies.Select(enemy => enemy.Level).DefaultIfEmpty(1).Max();

    private IEnumerable<EnemySpawn> Enemies => Zones.SelectMany(zone => zone.Waves).SelectMany(wave => wave);

    /// <summary>Returns the number of enemies by enemy id.</summary>
    public Dictionary<int, int> CountByEnemy() => Enemies.CountBy(enemy => enemy.Id).ToDictionary();

    protected override void LoadData(List<SheetRow> rows)
    {
        RivalBuff = new ModifierDefinition(rows);
        foreach (var zoneRows in Sheet.Group(rows, "LocationId")) Zones.Add(new ZoneSpawn(zoneRows));
    }
}

/// <summary>The enemies of one zone.</summary>
public sealed class ZoneSpawn(List<SheetRow> rows)
{
    /// <summary>Waves of the zone, with enemies in the order in which they spawn. An empty wave is a pause.</summary>
    public List<List<EnemySpawn>> Waves { get; } = ReadWaves(rows);

    public int CountEnemies() => Waves.Sum(wave => wave.Count);

    private static List<List<EnemySpawn>> ReadWaves(List<SheetRow> rows) =>
        [.. Enumerable.Range(0, rows.DistinctBy(row => row.Int("TurnId")).Count()).Select(wave => rows
            .Where(row => row.Int("TurnId") == wave)
            .SelectMany(row => Enumerable.Range(0, row.Int("Amount")).Select(_ => new EnemySpawn(row))).ToList())];
}

/// <summary>An enemy to be spawned.</summary>
public sealed class EnemySpawn(SheetRow row)
{
    public int Id { get; } = row.Int("EnemyId");

    public int Level { get; private set; } = row.Int("Level");

    /// <summary>Factor for the stats that the enemy gains with each level.</summary>
    public float StatGrowthFactor { get; } = row.Float("rate", fallback: 1);

    public bool IsElite { get; } = row.Bool("IsSpecial");

    /// <summary>Index of the spawn point within the zone.</summary>
    public int SpawnPointIndex { get; } = row.Int("HellGateId");

    public SpawnType SpawnType { get; } = row.Enum("SpawnType", SpawnType.Fire);

    /// <summary>Delay after the previous enemy, in seconds.</summary>
    public float DelaySeconds { get; } = row.Float("DelaySpawnTime");

    /// <summary>Whether all enemies in the zone must be killed before this one spawns. Only used for the first enemy of a wave.</summary>
    public bool WaitsForClearedZone { get; } = row.Bool("WaitClear");

    public bool MovesLeftFirst { get; } = row.Bool("IsMoveLeft");

    /// <summary>Maximum distance from the spawn point; 0 for no limit.</summary>
    public int StationaryRange { get; } = row.Int("Stationary");

    /// <summary>Scale of the fire or cocoon from which the enemy appears.</summary>
    public Vector2 SpawnEffectScale { get; } = row.Vector2("SpawnEffectSize", '~') is { X: > 0 } size ? size : Vector2.One;

    /// <summary>Name of the enemy's skin; empty for the default.</summary>
    public string SkinName { get; } = row.String("SkinName");

    /// <summary>Returns a copy with a higher level.</summary>
    public EnemySpawn WithAddedLevels(int levels)
    {
        var copy = (EnemySpawn)MemberwiseClone();
        copy.Level += levels;
        return copy;
    }
}
