namespace Eightfold;

/// <summary>Source of a unit's base stats.</summary>
public interface IStatConfig
{
    /// <param name="phase">Phase or form of the unit; 0 is the default.</param>
    /// <param name="growthFactor">Factor for the growth per level; 1 is the full growth.</param>
    IReadOnlyList<StatValue> GetStats(int level, int phase, float growthFactor);
}
