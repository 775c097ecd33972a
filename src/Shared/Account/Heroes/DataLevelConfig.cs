namespace Eightfold;

/// <summary>The levels of a hero: what each asks for, and what it gives.</summary>
public sealed class DataLevelConfig : SheetAsset<DataLevelConfig>, IStatConfig
{
    public List<DataPlayerLevel> DataLevel { get; } = [];

    private List<int> Needed => DataLevel.ConvertAll(row => row.NextExp);

    /// <summary>The nearest row for a level that the table doesn't have.</summary>
    public DataPlayerLevel GetDataLevel(int level) => DataLevel[Math.Clamp(level, 1, DataLevel.Count) - 1];

    /// <summary>Where experience leads: the level, and what is held within it.</summary>
    public (int Level, long Exp) Gain(int level, long exp, long gained) =>
        LevelSteps.Gain(Math.Clamp(level, 1, DataLevel.Count), exp, gained, Needed);

    /// <inheritdoc cref="LevelSteps.Share"/>
    public float Share(int level, long exp) => LevelSteps.Share(Math.Max(1, level), exp, Needed);

    public IReadOnlyList<StatValue> GetListStat(int level, int state, float rate) => GetDataLevel(level).ListStat;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) DataLevel.Add(new DataPlayerLevel(row.Int("exp"), row.Stats()));
    }
}

/// <param name="NextExp">What leaves the level.</param>
public sealed record DataPlayerLevel(int NextExp, List<StatValue> ListStat)
{
    /// <summary>0 for a stat that the table doesn't have.</summary>
    public float GetStat(StatType stat) => ListStat.Find(value => value.Stat == stat).Value;

    /// <summary>How strong the level alone makes a hero, in one number.</summary>
    public float GetPower() => GetStat(StatType.Health) + 40 * GetStat(StatType.PhysicalDamage) + 20 * GetStat(StatType.PhysicalDefense);
}
