namespace Eightfold;

/// <summary>Table of default values for stats that a unit doesn't define.</summary>
public sealed class DefaultStats : SheetAsset<DefaultStats>
{
    private readonly Dictionary<int, float> _values = [];

    public static DefaultStats Instance => GameAssetPaths.DefaultStat.Get()!;

    public float GetStat(int statId) => _values.GetValueOrDefault(statId);

    public float GetStat(StatType stat) => GetStat((int)stat);

    /// <summary>Adds the default values of stats that aren't in the dictionary yet.</summary>
    public void AddMissing(Dictionary<StatType, float> stats)
    {
        foreach (var (statId, value) in _values) stats.TryAdd((StatType)statId, value);
    }

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _values.TryAdd((int)row.Enum<StatType>("stat"), row.Float("value"));
    }
}
