namespace Eightfold;

/// <summary>Experience and stats of a hero's levels.</summary>
public sealed class DataLevelConfig : SheetAsset<DataLevelConfig>, IStatConfig
{
    public List<HeroLevelStats> DataLevel { get; } = [];

    private List<int> ExpPerLevel => DataLevel.ConvertAll(row => row.NextExp);

    /// <summary>The row of a level, clamped to the levels of the table.</summary>
    public HeroLevelStats GetDataLevel(int level) => DataLevel[Math.Clamp(level, 1, DataLevel.Count) - 1];

    /// <summary>Adds experience, and returns the new level with the experience within it.</summary>
    public (int Level, long Exp) AddExp(int level, long exp, long gained) =>
        LevelProgression.AddExp(Math.Clamp(level, 1, DataLevel.Count), exp, gained, ExpPerLevel);

    /// <inheritdoc cref="LevelProgression.GetProgress"/>
    public float GetProgress(int level, long exp) => LevelProgression.GetProgress(Math.Max(1, level), exp, ExpPerLevel);

    public IReadOnlyList<StatValue> GetListStat(int level, int state, float rate) => GetDataLevel(level).ListStat;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) DataLevel.Add(new HeroLevelStats(row.Int("exp"), row.Stats()));
    }
}

/// <param name="NextExp">Experience from this level to the next.</param>
public sealed record HeroLevelStats(int NextExp, List<StatValue> ListStat)
{
    /// <summary>0 for a stat that the table doesn't have.</summary>
    public float GetStat(StatType stat) => ListStat.Find(value => value.Stat == stat).Value;

    /// <summary>Combat power from the stats of the level alone.</summary>
    public float GetPower() => GetStat(StatType.Health) + 40 * GetStat(StatType.PhysicalDamage) + 20 * GetStat(StatType.PhysicalDefense);
}
