namespace Eightfold;

/// <summary>An item with a weight for random selection.</summary>
public interface IGetRate
{
    float GetRate();
}

/// <summary>Weighted random selection.</summary>
public static class RateHelper
{
    /// <param name="isBucket">Whether the rates are cumulative thresholds that rise to 1. Otherwise they are weights.</param>
    public static T GetItem<T>(IReadOnlyList<T> listRate, bool isBucket) where T : IGetRate =>
        isBucket ? GetBucketItem(listRate) : GetTotalRateItem(listRate);

    public static T GetBucketItem<T>(IReadOnlyList<T> listRate) where T : IGetRate
    {
        var roll = RandNumber.Random01();
        foreach (var item in listRate)
            if (item.GetRate() > roll)
                return item;
        return listRate[0];
    }

    public static T GetTotalRateItem<T>(IReadOnlyList<T> listRate) where T : IGetRate =>
        listRate[Math.Max(0, GetIndex(listRate, item => item.GetRate(), RandNumber.Random01()))];

    /// <summary>Returns the index of the selected entry, or −1 if no entry has a positive rate.</summary>
    /// <param name="roll">Random number of at least 0 and below 1.</param>
    public static int GetIndex<T>(IReadOnlyList<T> entries, Func<T, float> rate, float roll)
    {
        var (remaining, found) = (roll * entries.Sum(rate), -1);
        for (var i = 0; i < entries.Count && remaining >= 0; i++)
        {
            if (rate(entries[i]) <= 0) continue;
            (remaining, found) = (remaining - rate(entries[i]), i);
        }
        return found;
    }
}
