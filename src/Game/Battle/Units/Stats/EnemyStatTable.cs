namespace Eightfold;

/// <summary>Table of the stats of an enemy type and its elites.</summary>
public sealed class EnemyStatTable : SheetAsset<EnemyStatTable>
{
    private EnemyStatConfig? _normal;
    private EnemyStatConfig? _elite;

    /// <summary>Returns the stats of normal enemies or of elites. Elites without stats of their own use those of normal enemies.</summary>
    public EnemyStatConfig GetConfig(bool isElite) => isElite && _elite is { HasStats: true } elite ? elite : _normal!;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "special"))
            if (group[0].Bool("special")) _elite = new EnemyStatConfig(group);
            else _normal = new EnemyStatConfig(group);
    }
}
