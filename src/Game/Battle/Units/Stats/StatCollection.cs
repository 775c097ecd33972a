namespace Eightfold;

/// <summary>Stats of one unit.</summary>
public sealed class StatCollection : BaseStatCollection
{
    /// <summary>Cached, because each hit reads stats that a unit doesn't define.</summary>
    private DefaultStats? _defaults;

    /// <summary>Returns the current value, or the default value for a stat that the unit doesn't define.</summary>
    public override float GetValue(int statId) => TryGet(statId, out var stat) ? stat.Value : (_defaults ??= DefaultStats.Instance).GetStat(statId);

    public float GetValue(StatType stat) => GetValue((int)stat);

    public float GetMax(StatType stat) => GetMax((int)stat);

    public void InitStat(StatType stat, float baseValue) => InitStat((int)stat, baseValue);
}
