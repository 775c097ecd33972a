namespace Eightfold;

/// <summary>Stat of a unit, with its active modifiers.</summary>
public class BaseStat(int statId)
{
    private readonly List<ModifierStat> _modifiers = [];

    public BaseStat(StatType stat) : this((int)stat) { }

    public int StatId => statId;

    /// <summary>Value without modifiers.</summary>
    public float BaseValue { get; private set; }

    /// <summary>Current value, with all modifiers.</summary>
    public float Value { get; protected set; }

    /// <summary>Maximum of a stat that can be used up, such as health. For all other stats, the current value.</summary>
    public virtual float Max => Value;

    /// <summary>Maximum value, regardless of modifiers. Health and endurance ignore it. Not copied by <see cref="CopyFrom"/>.</summary>
    public float Limit { get; set; } = float.PositiveInfinity;

    public void SetBaseValue(float baseValue)
    {
        BaseValue = baseValue;
        Calculate();
    }

    /// <summary>Adding the same modifier twice has no effect.</summary>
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

    /// <summary>Copies the value and modifiers of another stat.</summary>
    public virtual void CopyFrom(BaseStat other)
    {
        (BaseValue, Value) = (other.BaseValue, other.Value);
        _modifiers.Clear();
        _modifiers.AddRange(other._modifiers);
    }

    /// <summary>Recalculates <see cref="Value"/>.</summary>
    protected virtual void Calculate() => Value = Math.Min(Limit, CalculateTotal());

    /// <summary>
    /// Returns the value with all modifiers. Additive percentages are summed, multipliers are multiplied, and raw
    /// amounts are added last.
    /// </summary>
    protected float CalculateTotal()
    {
        var (raw, additive, product) = (0f, 1f, 1f);
        foreach (var modifier in _modifiers)
            switch (modifier.CalculationType)
            {
                case CalculationType.Raw: raw += modifier.Value; break;
                case CalculationType.PercentAdd: additive += modifier.Value; break;
                case CalculationType.PercentMultiplier: product *= 1 + modifier.Value; break;
            }
        return raw + product * (additive * BaseValue);
    }
}
