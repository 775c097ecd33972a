namespace Eightfold;

/// <summary>The stats of a kind of enemy and of its elites.</summary>
public sealed class StatEnemyData : SheetAsset<StatEnemyData>
{
    private StatEnemyConfig? _normal;
    private StatEnemyConfig? _special;

    /// <summary>Elites of a kind that has no numbers for them are like the others.</summary>
    public StatEnemyConfig GetStatEnemyConfig(bool isSpecial) => isSpecial && _special is { IsHaveData: true } special ? special : _normal!;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "special"))
            if (group[0].Bool("special")) _special = new StatEnemyConfig(group);
            else _normal = new StatEnemyConfig(group);
    }
}
