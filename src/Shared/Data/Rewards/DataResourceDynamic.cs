namespace Eightfold;

/// <summary>A reward whose amount lies in a range, or grows from its first number by its second.</summary>
public sealed class DataResourceDynamic : ResourceBase
{
    public ValueDuo ValueRange { get; set; }

    public Resource GetValueGrowUp(int steps) => new(Type, Id, ValueRange.At(steps));

    /// <summary>Draws an amount, both ends included.</summary>
    public Resource GetValueRange() => new(Type, Id, RandNumber.Random(ValueRange.FirstValue, ValueRange.SecondValue + 1));
}

/// <summary>Two numbers that belong together: lowest and highest, or base and growth.</summary>
public readonly record struct ValueDuo(int FirstValue, int SecondValue)
{
    /// <summary>The first number, grown so many times by the second.</summary>
    public int At(int steps) => FirstValue + steps * SecondValue;
}
