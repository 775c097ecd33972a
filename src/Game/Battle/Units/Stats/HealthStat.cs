namespace Eightfold;

/// <summary>Health. The value is the current health; the maximum is the base value with all modifiers.</summary>
public sealed class HealthStat() : BaseStat(StatType.Health)
{
    private float _max;

    /// <summary>Health before the last change.</summary>
    private float _previousValue;

    /// <summary>
    /// Raised with the new and the previous fraction of the maximum when health is lost or healed. When it is set, both
    /// are the new fraction. Not raised when modifiers change the maximum.
    /// </summary>
    public event Action<float, float>? Changed;

    public override float Max => _max;

    /// <summary>Fraction of the maximum that is left. 1 if the maximum is 0.</summary>
    public float Fraction => _max == 0 ? 1 : Value / _max;

    public float PreviousFraction => _max == 0 ? 0 : _previousValue / _max;

    public bool IsFull => Fraction == 1;

    /// <summary>Whether less than one health point is left.</summary>
    public bool IsDead => Value < 1 && Value <= _max;

    /// <summary>Whether losing this amount kills the unit.</summary>
    public bool IsDeadly(float loss) => Value - loss < 1;

    public float GetAmount(float fraction) => _max * fraction;

    public void Reduce(float amount)
    {
        if (Value > 0)
        {
            _previousValue = Value;
            Value = Math.Max(0, Value - amount);
        }
        Changed?.Invoke(Fraction, PreviousFraction);
    }

    public void ReduceByFraction(float fraction) => Reduce(_max * fraction);

    /// <summary>Adds health. Has no effect if none is left.</summary>
    public void Heal(float amount)
    {
        var previousFraction = Fraction;
        if (Value > 0)
        {
            _previousValue = Value;
            Value = Math.Min(_max, Value + amount);
        }
        Changed?.Invoke(Fraction, previousFraction);
    }

    public void SetFraction(float fraction)
    {
        Value = Math.Min(_max, _max * fraction);
        Changed?.Invoke(Fraction, Fraction);
    }

    public void Refill() => SetFraction(1);

    /// <summary>Replaces the maximum and fills up the health. The next modifier restores the calculated maximum.</summary>
    public void ReplaceMax(float max)
    {
        _max = max;
        SetFraction(1);
    }

    public override void CopyFrom(BaseStat other)
    {
        base.CopyFrom(other);
        (_max, _previousValue) = (other.Max, 0);
    }

    /// <summary>A new maximum keeps the current fraction.</summary>
    protected override void Calculate()
    {
        var fraction = Fraction;
        _max = CalculateTotal();
        Value = fraction * _max;
    }
}
