namespace Eightfold;

/// <summary>One number of a unit, and what changes it for a while.</summary>
public class BaseStat(int statId)
{
    private readonly List<ModifierStat> _modifiers = [];

    public BaseStat(StatType stat) : this((int)stat) { }

    public int StatId => statId;

    /// <summary>Before anything changes it.</summary>
    public float BaseValue { get; private set; }

    /// <summary>What counts now.</summary>
    public float Value { get; protected set; }

    public virtual float Max => Value;

    /// <summary>It never becomes more, whatever changes it. A copy knows none.</summary>
    public float Limit { get; set; } = float.PositiveInfinity;

    public void Init(float baseValue)
    {
        BaseValue = baseValue;
        Calculate();
    }

    /// <summary>The same object counts once.</summary>
    public void AddModifier(ModifierStat modifier)
    {
        if (!_modifiers.Contains(modifier)) _modifiers.Add(modifier);
        Calculate();
    }

    public void RemoveModifier(ModifierStat modifier)
    {
        _modifiers.Remove(modifier);
        Calculate();
    }

    /// <summary>Becomes what another stat of the same id is now.</summary>
    public virtual void CopyFrom(BaseStat other)
    {
        (BaseValue, Value) = (other.BaseValue, other.Value);
        _modifiers.Clear();
        _modifiers.AddRange(other._modifiers);
    }

    /// <summary>Works out <see cref="Value"/> anew.</summary>
    protected virtual void Calculate() => Value = Math.Min(Limit, Total());

    /// <summary>Raw amounts come on top; shares of the base add up, multipliers compound.</summary>
    protected float Total()
    {
        var (raw, share, product) = (0f, 1f, 1f);
        foreach (var modifier in _modifiers)
            switch (modifier.CalculationType)
            {
                case CalculationType.Raw: raw += modifier.Value; break;
                case CalculationType.PercentAdd: share += modifier.Value; break;
                case CalculationType.PercentMultiplier: product *= 1 + modifier.Value; break;
            }
        return raw + product * (share * BaseValue);
    }
}
