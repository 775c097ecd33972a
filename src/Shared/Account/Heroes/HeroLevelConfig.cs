namespace Eightfold;

/// <summary>Experience and stats of a hero's levels.</summary>
public sealed class HeroLevelConfig : SheetAsset<HeroLevelConfig>, IStatConfig
{
    public List<HeroLevelStats> Levels { get; } = [];

    private List<int> ExpPerLevel => Levels.ConvertAll(row => row.ExpToNextLevel);

    /// <summary>The row of a level, clamped to the levels of the table.</summary>
    public HeroLevelStats GetLevelStats(int level) => Levels[Math.Clamp(level, 1, Levels.Count) - 1];

    /// <summary>Adds experience, and returns the new level with the experience within it.</summary>
    public (int Level, long Exp) AddExp(int level, long exp, long gained) =>
        LevelProgression.AddExp(Math.Clamp(level, 1, Levels.Count), exp, gained, ExpPerLevel);

    /// <summary>Progress to the next level, 0 to 1. Always 1 at the maximum level.</summary>
    public float GetProgress(int level, long exp) => LevelProgression.GetProgress(Math.Max(1, level), exp, ExpPerLevel);

    public IReadOnlyList<StatValue> GetStats(int level, int phase, float growthFactor) => GetLevelStats(level).Stats;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) Levels.Add(new HeroLevelStats(row.Int("exp"), row.Stats()));
    }
}

/// <param name="ExpToNextLevel">Experience from this level to the next.</param>
public sealed record HeroLevelStats(int ExpToNextLevel, List<StatValue> Stats)
{
    /// <summary>0 for a stat that the table doesn't have.</summary>
    public float GetStat(StatType stat) => Stats.Find(value => value.Stat == stat).Value;

    /// <summary>Combat power from the stats of the level alone.</summary>
    public float GetPower() => GetStat(StatType.Health) + 40 * GetStat(StatType.PhysicalDamage) + 20 * GetStat(StatType.PhysicalDefense);
}
