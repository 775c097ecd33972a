namespace Eightfold;

/// <summary>An item with a weight for random selection.</summary>
public interface IWeighted
{
    float GetWeight();
}

/// <summary>Weighted random selection.</summary>
public static class WeightedRandom
{
    /// <param name="hasThresholds">
    /// Whether the weights are cumulative thresholds that rise to 1. Otherwise each weight is relative to their sum.
    /// </param>
    public static T Draw<T>(IReadOnlyList<T> entries, bool hasThresholds) where T : IWeighted =>
        hasThresholds ? DrawByThreshold(entries) : DrawByWeight(entries);

    public static T DrawByThreshold<T>(IReadOnlyList<T> entries) where T : IWeighted
    {
        var roll = RandNumber.Random01();
        foreach (var item in entries)
            if (item.GetWeight() > roll)
                return item;
        return entries[0];
    }

    public static T DrawByWeight<T>(IReadOnlyList<T> entries) where T : IWeighted =>
        entries[Math.Max(0, DrawIndex(entries, item => item.GetWeight(), RandNumber.Random01()))];

    /// <summary>Returns the index of the selected entry, or −1 if no entry has a positive weight.</summary>
    /// <param name="roll">Random number of at least 0 and below 1.</param>
    public static int DrawIndex<T>(IReadOnlyList<T> entries, Func<T, float> getWeight, float roll)
    {
        var (remaining, found) = (roll * entries.Sum(getWeight), -1);
        for (var i = 0; i < entries.Count && remaining >= 0; i++)
        {
            if (getWeight(entries[i]) <= 0) continue;
            (remaining, found) = (remaining - getWeight(entries[i]), i);
        }
        return found;
    }
}
