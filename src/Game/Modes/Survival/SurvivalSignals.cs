namespace Eightfold;

public static class SurvivalSignals
{
    /// <summary>Some were learned or given back.</summary>
    public static readonly Signal TalentsChanged = new();
}
