namespace Eightfold;

/// <summary>Names and properties of enemies.</summary>
public sealed class EnemyInfoConfig : SheetAsset<EnemyInfoConfig>
{
    private readonly Dictionary<int, EnemyInfo> _enemies = [];

    public string GetEnemyName(int enemyId) => (GetEnemyInfo(enemyId)?.NameKey ?? "unknown").Localize();

    public EnemyInfo? GetEnemyInfo(int enemyId) => _enemies.GetValueOrDefault(enemyId);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
            _enemies.Add(row.Int("id"), new EnemyInfo(row.String("name"), row.Int("map"), row.String("rig"), row.Bool("flies"), row.Bool("boss")));
    }
}

/// <param name="NameKey">Text key of the name. With the suffix "_does" it describes the enemy's behaviour, with "_helps" how to counter it.</param>
/// <param name="MapId">Map that the enemy belongs to; 0 for none.</param>
/// <param name="RigName">Name of the skeletal rig.</param>
public sealed record EnemyInfo(string NameKey, int MapId, string RigName, bool CanFly, bool IsBoss);
