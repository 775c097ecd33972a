namespace Eightfold;

public static class SurvivalSignals
{
    /// <summary>Raised when talents were learned or reset.</summary>
    public static readonly Signal TalentsChanged = new();
}
