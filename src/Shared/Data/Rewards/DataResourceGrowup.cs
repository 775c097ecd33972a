namespace Eightfold;

/// <summary>A reward that grows with a level.</summary>
public sealed class DataResourceGrowup : ResourceBase
{
    public ValueDuo ValueGrowup { get; set; }

    public int BaseValue => ValueGrowup.FirstValue;

    /// <summary>Returns the base amount plus the growth of a number of steps.</summary>
    public int GetValueGrowUp(int steps) => ValueGrowup.GetValue(steps);
}
