namespace Eightfold;

/// <summary>Health. The value is the current health; the maximum is the base value with all modifiers.</summary>
public sealed class HealthStat() : BaseStat(StatType.Health)
{
    private float _max;

    /// <summary>Health before the last change.</summary>
    private float _previousValue;

    /// <summary>Raised whenever health is changed or set, with the new and the previous fraction of the maximum.</summary>
    public event Action<float, float>? OnChange;

    public override float Max => _max;

    /// <summary>Fraction of the maximum that is left. 1 if the maximum is 0.</summary>
    public float Percent => _max == 0 ? 1 : Value / _max;

    public float PercentBefore => _max == 0 ? 0 : _previousValue / _max;

    public bool IsFull => Percent == 1;

    /// <summary>Whether less than one health point is left.</summary>
    public bool IsDead => Value < 1 && Value <= _max;

    /// <summary>Whether losing this amount kills the unit.</summary>
    public bool IsDeadly(float loss) => Value - loss < 1;

    public float GetValueOnPercent(float percent) => _max * percent;

    public void Minus(float amount)
    {
        if (Value > 0)
        {
            _previousValue = Value;
            Value = Math.Max(0, Value - amount);
        }
        OnChange?.Invoke(Percent, PercentBefore);
    }

    public void MinusPercent(float percent) => Minus(_max * percent);

    /// <summary>Adds health. Has no effect on a dead unit.</summary>
    public void Heal(float amount)
    {
        var percentBefore = Percent;
        if (Value > 0)
        {
            _previousValue = Value;
            Value = Math.Min(_max, Value + amount);
        }
        OnChange?.Invoke(Percent, percentBefore);
    }

    public void SetPercent(float percent)
    {
        Value = Math.Min(_max, _max * percent);
        OnChange?.Invoke(Percent, Percent);
    }

    public void FullRegen() => SetPercent(1);

    /// <summary>Replaces the maximum and fills up the health. The next modifier restores the calculated maximum.</summary>
    public void ChangeHealthTotal(float total)
    {
        _max = total;
        SetPercent(1);
    }

    public override void CopyFrom(BaseStat other)
    {
        base.CopyFrom(other);
        (_max, _previousValue) = (other.Max, 0);
    }

    /// <summary>A new maximum keeps the current fraction.</summary>
    protected override void Calculate()
    {
        var percent = Percent;
        _max = CalculateTotal();
        Value = percent * _max;
    }
}
