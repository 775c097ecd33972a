namespace Eightfold;

/// <summary>A reward that grows with a level.</summary>
public sealed class GrowingReward : ResourceBase
{
    public ValueDuo BaseAndGrowth { get; set; }

    public int BaseValue => BaseAndGrowth.FirstValue;

    /// <summary>Returns the base amount plus the growth of a number of steps.</summary>
    public int GetGrownAmount(int steps) => BaseAndGrowth.GetValue(steps);
}
