namespace Eightfold;

/// <summary>The stats of one unit.</summary>
public sealed class StatCollection : BaseStatCollection
{
    /// <summary>Kept at hand: every blow asks for stats that a unit lacks.</summary>
    private DefaultStat? _usual;

    /// <summary>Of a stat that the unit lacks: what units without it have.</summary>
    public override float GetValue(int statId) => TryGet(statId, out var stat) ? stat.Value : (_usual ??= DefaultStat.Instance).GetStat(statId);

    public float GetValue(StatType stat) => GetValue((int)stat);

    public float GetMax(StatType stat) => GetMax((int)stat);

    public void InitStat(StatType stat, float baseValue) => InitStat((int)stat, baseValue);
}
