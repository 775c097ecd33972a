namespace Eightfold;

/// <summary>Required experience and stats by level, for one kind of pet.</summary>
public sealed class PetLevelTable : SheetAsset<PetLevelTable>
{
    private readonly List<PetLevelStats> _levels = [];

    public int MaxLevel => _levels.Max(row => row.Level);

    /// <summary>Returns the row of a level, or the first row if there is no such level.</summary>
    public PetLevelStats GetLevelStats(int level) => _levels.Find(row => row.Level == level) ?? _levels[0];

    /// <summary>Returns the level for a total experience.</summary>
    public int GetLevel(long exp) => _levels.FindLast(row => row.RequiredExp <= exp)?.Level ?? _levels[0].Level;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _levels.Add(new PetLevelStats(row.Int("level"), row.Long("exp"), row.Stats()));
    }
}

/// <param name="RequiredExp">Total experience needed to reach the level.</param>
/// <param name="Stats">Stats at this level. Damage is a fraction of the hero's damage.</param>
public sealed record PetLevelStats(int Level, long RequiredExp, List<StatValue> Stats)
{
    /// <summary>Returns the value of a stat; 0 if it isn't listed.</summary>
    public float GetStat(StatType stat) => Stats.Find(value => value.Stat == stat).Value;
}
