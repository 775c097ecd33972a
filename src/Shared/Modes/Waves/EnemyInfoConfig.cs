namespace Eightfold;

/// <summary>What enemies are called, and on which map they live.</summary>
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

/// <param name="NameKey">With "_does" and "_helps" it says what it does, and what helps against that.</param>
/// <param name="Map">0 for one that lives on none.</param>
/// <param name="Rig">Its figure.</param>
public sealed record EnemyInfo(string NameKey, int Map, string Rig, bool Flies, bool IsBoss);
