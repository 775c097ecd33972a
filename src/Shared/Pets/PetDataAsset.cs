namespace Eightfold;

/// <summary>Experience and stats of the levels of a kind of pet.</summary>
public sealed class PetDataAsset : SheetAsset<PetDataAsset>
{
    private readonly List<PetDataLevel> _levels = [];

    public int MaxLevel => _levels.Max(row => row.Level);

    /// <summary>The row of a level; the first one if the table doesn't have it.</summary>
    public PetDataLevel GetPetDataLevel(int level) => _levels.Find(row => row.Level == level) ?? _levels[0];

    /// <summary>Level of a pet with this total experience.</summary>
    public int GetLevel(long exp) => _levels.FindLast(row => row.Exp <= exp)?.Level ?? _levels[0].Level;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _levels.Add(new PetDataLevel(row.Int("level"), row.Long("exp"), row.Stats()));
    }
}

/// <param name="Exp">Total experience needed to reach the level.</param>
/// <param name="ListStat">Damage is a fraction of the hero's.</param>
public sealed record PetDataLevel(int Level, long Exp, List<StatValue> ListStat)
{
    /// <summary>0 for a stat that the table doesn't have.</summary>
    public float GetStat(StatType stat) => ListStat.Find(value => value.Stat == stat).Value;
}
