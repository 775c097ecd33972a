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

    public static T GetTotalRateItem<T>(IReadOnlyList<T> listRate) where T : IGetRate
    {
        var total = 0f;
        foreach (var item in listRate) total += item.GetRate();
        var draw = RandNumber.Random(0f, total);
        foreach (var item in listRate)
        {
            if (draw < item.GetRate()) return item;
            draw -= item.GetRate();
        }
        return listRate[0];
    }
}
