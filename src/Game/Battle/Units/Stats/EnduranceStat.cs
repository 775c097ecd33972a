namespace Eightfold;

/// <summary>What holds a unit upright: while some is left, it can't be stunned or thrown.</summary>
public sealed class EnduranceStat() : BaseStat(StatType.Endurance)
{
    private float _max;

    public override float Max => _max;

    public float Percent => _max == 0 ? 0 : Value / _max;

    /// <summary>99 of 100 will do.</summary>
    public bool IsFull => _max != 0 && 1 - Value / _max <= 0.01f;

    /// <summary>The unit has endurance at all.</summary>
    public bool HasEnduranceDefault => _max != 0;

    /// <summary>It is used up.</summary>
    public bool IsRemoveEndurance => Value <= 0 && Value <= _max;

    public void Minus(float amount)
    {
        if (Value > 0) Value = Math.Max(0, Value - amount);
    }

    public void Add(float amount) => Value += amount;

    public override void CopyFrom(BaseStat other)
    {
        base.CopyFrom(other);
        _max = other.Max;
    }

    protected override void Calculate() => Value = _max = Total();
}
