namespace Eightfold;

/// <summary>Table of the stats of an enemy type and its elites.</summary>
public sealed class StatEnemyData : SheetAsset<StatEnemyData>
{
    private StatEnemyConfig? _normal;
    private StatEnemyConfig? _special;

    /// <summary>Elites without stats of their own use those of normal enemies.</summary>
    public StatEnemyConfig GetStatEnemyConfig(bool isSpecial) => isSpecial && _special is { IsHaveData: true } special ? special : _normal!;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "special"))
            if (group[0].Bool("special")) _special = new StatEnemyConfig(group);
            else _normal = new StatEnemyConfig(group);
    }
}
