namespace Eightfold;

/// <summary>Health: its value is what is left, its maximum what the modifiers make of the base.</summary>
public sealed class HealthStat() : BaseStat(StatType.Health)
{
    private float _max;

    /// <summary>What was left before the last loss or gain.</summary>
    private float _before;

    /// <summary>Told after every loss, gain or setting: the share left, and the share before.</summary>
    public event Action<float, float>? OnChange;

    public override float Max => _max;

    /// <summary>A unit that never had any counts as full.</summary>
    public float Percent => _max == 0 ? 1 : Value / _max;

    public float PercentBefore => _max == 0 ? 0 : _before / _max;

    public bool IsFull => Percent == 1;

    /// <summary>Less than one is nothing.</summary>
    public bool IsDead => Value < 1 && Value <= _max;

    /// <summary>To lose so much leaves less than one.</summary>
    public bool IsDeadly(float loss) => Value - loss < 1;

    public float GetValueOnPercent(float percent) => _max * percent;

    public void Minus(float amount)
    {
        if (Value > 0)
        {
            _before = Value;
            Value = Math.Max(0, Value - amount);
        }
        OnChange?.Invoke(Percent, PercentBefore);
    }

    public void MinusPercent(float percent) => Minus(_max * percent);

    /// <summary>Never brings back the dead.</summary>
    public void Heal(float amount)
    {
        var percentBefore = Percent;
        if (Value > 0)
        {
            _before = Value;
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

    /// <summary>Another pool, and full. The next modifier brings the computed maximum back.</summary>
    public void ChangeHealthTotal(float total)
    {
        _max = total;
        SetPercent(1);
    }

    public override void CopyFrom(BaseStat other)
    {
        base.CopyFrom(other);
        (_max, _before) = (other.Max, 0);
    }

    /// <summary>Another maximum leaves the same share of it.</summary>
    protected override void Calculate()
    {
        var percent = Percent;
        _max = Total();
        Value = percent * _max;
    }
}
