using System.Diagnostics.CodeAnalysis;

namespace Eightfold;

public abstract class BaseStatCollection
{
    private readonly Dictionary<int, BaseStat> _stats = [];

    public IReadOnlyCollection<BaseStat> Stats => _stats.Values;

    /// <summary>Returns the current value of a stat, or its default if the stat is missing.</summary>
    public abstract float GetValue(int statId);

    /// <summary>Sets the base value of a stat. Its modifiers are kept.</summary>
    public void InitStat(int statId, float baseValue) => GetOrAdd(statId).SetBaseValue(baseValue);

    public bool TryGet(int statId, [NotNullWhen(true)] out BaseStat? stat) => _stats.TryGetValue(statId, out stat);

    /// <summary>Returns 0 for a missing stat.</summary>
    public float GetMax(int statId) => TryGet(statId, out var stat) ? stat.Max : 0;

    /// <summary>Adds a modifier. A missing stat is first created with its default value.</summary>
    public void AddModifier(ModifierStat modifier)
    {
        if (!TryGet(modifier.StatId, out var stat))
        {
            var defaultValue = GetValue(modifier.StatId);
            stat = GetOrAdd(modifier.StatId);
            stat.SetBaseValue(defaultValue);
        }
        stat.AddModifier(modifier);
    }

    public void RemoveModifier(ModifierStat modifier)
    {
        if (TryGet(modifier.StatId, out var stat)) stat.RemoveModifier(modifier);
    }

    public void Remove(int statId) => _stats.Remove(statId);

    /// <summary>Copies another collection without allocating memory when called repeatedly.</summary>
    public void CopyFrom(BaseStatCollection other)
    {
        if (other == this) return;
        _stats.EnsureCapacity(other._stats.Count);
        foreach (var statId in _stats.Keys)
            if (!other._stats.ContainsKey(statId))
                _stats.Remove(statId);
        foreach (var (statId, stat) in other._stats) GetOrAdd(statId).CopyFrom(stat);
    }

    private BaseStat GetOrAdd(int statId)
    {
        if (!_stats.TryGetValue(statId, out var stat)) _stats[statId] = stat = StatFactory.CreateStat(statId);
        return stat;
    }
}
