namespace Eightfold;

/// <summary>Something that is drawn more often the higher its rate.</summary>
public interface IGetRate
{
    float GetRate();
}

/// <summary>Draws by rate.</summary>
public static class RateHelper
{
    /// <param name="isBucket">The rates are thresholds that rise to 1, not shares of their sum.</param>
    public static T GetItem<T>(IReadOnlyList<T> listRate, bool isBucket) where T : IGetRate =>
        isBucket ? GetBucketItem(listRate) : GetTotalRateItem(listRate);

    public static T GetBucketItem<T>(IReadOnlyList<T> listRate) where T : IGetRate
    {
        var draw = RandNumber.Random01();
        foreach (var item in listRate)
            if (item.GetRate() > draw)
                return item;
        return listRate[0];
    }

    public static T GetTotalRateItem<T>(IReadOnlyList<T> listRate) where T : IGetRate =>
        listRate[Math.Max(0, GetIndex(listRate, item => item.GetRate(), RandNumber.Random01()))];

    /// <summary>−1 when none can come.</summary>
    /// <param name="draw">At least 0, always below 1.</param>
    public static int GetIndex<T>(IReadOnlyList<T> entries, Func<T, float> rate, float draw)
    {
        var (left, found) = (draw * entries.Sum(rate), -1);
        for (var i = 0; i < entries.Count && left >= 0; i++)
        {
            if (rate(entries[i]) <= 0) continue;
            (left, found) = (left - rate(entries[i]), i);
        }
        return found;
    }
}
