namespace Eightfold;

/// <summary>Source of a unit's base stats.</summary>
public interface IStatConfig
{
    /// <param name="state">Phase or form of the unit; 0 is the default.</param>
    /// <param name="rate">Factor for the growth per level; 1 is the full growth.</param>
    IReadOnlyList<StatValue> GetStats(int level, int state, float rate);
}
