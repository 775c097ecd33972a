namespace Eightfold;

/// <summary>Where a unit's stats come from.</summary>
public interface IStatConfig
{
    /// <param name="state">The phase or form of the unit; 0 is the usual one.</param>
    /// <param name="rate">How much of what higher levels give counts.</param>
    IReadOnlyList<StatValue> GetListStat(int level, int state, float rate);
}
