using System.Numerics;

namespace Eightfold;

/// <summary>Who comes in a stage: for each of its zones the turns, one after the other.</summary>
public sealed class StageSpawn : SheetAsset<StageSpawn>
{
    /// <summary>By the index of the zone.</summary>
    public List<SpawnPointEnemy> SpawnPoints { get; } = [];

    /// <summary>Every kind that comes, once.</summary>
    public IEnumerable<int> EnemyIds => SpawnPoints.SelectMany(point => point.TurnEnemy).SelectMany(turn => turn).Select(enemy => enemy.Id).Distinct();

    /// <summary>What makes the hero stronger who waits there himself.</summary>
    public StaticOpt Buff { get; private set; } = new();

    public int Level => SpawnPoints.SelectMany(point => point.TurnEnemy).SelectMany(turn => turn).Select(enemy => enemy.Level).DefaultIfEmpty(1).Max();

    protected override void LoadData(List<SheetRow> rows)
    {
        Buff = new StaticOpt(rows);
        foreach (var location in Sheet.Group(rows, "LocationId")) SpawnPoints.Add(new SpawnPointEnemy(location));
    }
}

/// <summary>The enemies of one zone.</summary>
public sealed class SpawnPointEnemy(List<SheetRow> rows)
{
    /// <summary>Each turn in the order in which its enemies come; one without any is a breather.</summary>
    public List<List<DataEnemyInfo>> TurnEnemy { get; } = ReadTurns(rows);

    public int CountEnemy() => TurnEnemy.Sum(turn => turn.Count);

    private static List<List<DataEnemyInfo>> ReadTurns(List<SheetRow> rows) =>
        [.. Enumerable.Range(0, rows.DistinctBy(row => row.Int("TurnId")).Count()).Select(turn => rows
            .Where(row => row.Int("TurnId") == turn)
            .SelectMany(row => Enumerable.Range(0, row.Int("Amount")).Select(_ => new DataEnemyInfo(row))).ToList())];
}

/// <summary>One enemy that is to come.</summary>
public sealed class DataEnemyInfo(SheetRow row)
{
    public int Id { get; } = row.Int("EnemyId");

    public int Level { get; private set; } = row.Int("Level");

    /// <summary>How much of what levels add to its stats it gets.</summary>
    public float Rate { get; } = row.Float("rate", missing: 1);

    /// <summary>An elite.</summary>
    public bool IsSpec { get; } = row.Bool("IsSpecial");

    /// <summary>Which of the zone's places it comes out of.</summary>
    public int IdHellGate { get; } = row.Int("HellGateId");

    public SpawnType SpawnType { get; } = row.Enum("SpawnType", SpawnType.Fire);

    /// <summary>Seconds after the one before it.</summary>
    public float DelayStartTime { get; } = row.Float("DelaySpawnTime");

    /// <summary>On the first of a turn: the zone has to be cleared before.</summary>
    public bool WaitClear { get; } = row.Bool("WaitClear");

    public bool IsMoveLeftFirst { get; } = row.Bool("IsMoveLeft");

    /// <summary>It is posted there, and goes no farther from it; 0 for who is free to go.</summary>
    public int StationaryRange { get; } = row.Int("Stationary");

    /// <summary>Of the fire or the cocoon that it comes out of.</summary>
    public Vector2 SpawnEffectScale { get; } = row.Vector2("SpawnEffectSize", '~') is { X: > 0 } size ? size : Vector2.One;

    /// <summary>What its kind wears here; empty for nothing.</summary>
    public string SkinName { get; } = row.String("SkinName");

    /// <summary>Another one like it, so many levels higher.</summary>
    public DataEnemyInfo Raised(int levels)
    {
        var raised = (DataEnemyInfo)MemberwiseClone();
        raised.Level += levels;
        return raised;
    }
}
