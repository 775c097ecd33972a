namespace Eightfold;

/// <summary>A reward with either a random amount within a range, or a base amount that grows with each step.</summary>
public sealed class VariableReward : ResourceBase
{
    /// <summary>Minimum and maximum amount, or base amount and growth per step.</summary>
    public ValueDuo AmountPair { get; set; }

    /// <summary>Returns the base amount plus the growth of a number of steps.</summary>
    public Resource GetGrownAmount(int steps) => new(Type, Id, AmountPair.GetValue(steps));

    /// <summary>Draws a random amount, both ends included.</summary>
    public Resource DrawAmount() => new(Type, Id, RandNumber.Random(AmountPair.FirstValue, AmountPair.SecondValue + 1));
}

/// <summary>A pair of numbers: minimum and maximum, or base value and growth.</summary>
public readonly record struct ValueDuo(int FirstValue, int SecondValue)
{
    /// <summary>Base value plus growth after a number of steps.</summary>
    public int GetValue(int steps) => FirstValue + steps * SecondValue;
}
