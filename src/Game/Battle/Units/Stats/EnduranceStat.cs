namespace Eightfold;

/// <summary>Endurance: protects a unit against stun and knockback until it is depleted.</summary>
public sealed class EnduranceStat() : BaseStat(StatType.Endurance)
{
    private float _max;

    public override float Max => _max;

    public float Fraction => _max == 0 ? 0 : Value / _max;

    /// <summary>Whether at least 99 % is left.</summary>
    public bool IsFull => _max != 0 && 1 - Value / _max <= 0.01f;

    /// <summary>Whether the unit has endurance at all, even if it is depleted at the moment.</summary>
    public bool HasEndurance => _max != 0;

    /// <summary>Whether the endurance is depleted.</summary>
    public bool IsDepleted => Value <= 0 && Value <= _max;

    public void Reduce(float amount)
    {
        if (Value > 0) Value = Math.Max(0, Value - amount);
    }

    public void Add(float amount) => Value += amount;

    public override void CopyFrom(BaseStat other)
    {
        base.CopyFrom(other);
        _max = other.Max;
    }

    protected override void Calculate() => Value = _max = CalculateTotal();
}
