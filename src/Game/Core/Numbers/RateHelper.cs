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

    /// <summary>Draws another option for a piece of gear; −1 when it can't get any.</summary>
    public static int RandomOpt(IReadOnlyList<SubOptRate> origin, IReadOnlyList<PlayerItemOpt> currentOpt, int rarity)
    {
        var total = 0f;
        foreach (var option in origin) total += Rate(option);
        var draw = RandNumber.Random(0f, total);
        foreach (var option in origin)
        {
            if (draw < Rate(option)) return option.OptId;
            draw -= Rate(option);
        }
        return -1;

        float Rate(SubOptRate option) => option.MinRarity <= rarity ? option.GetRate(GetRateIndex(currentOpt, option.OptId)) : 0;
    }

    /// <summary>How many of the options are this one.</summary>
    public static int GetRateIndex(IReadOnlyList<PlayerItemOpt> currentOpt, int idOpt) => currentOpt.Count(option => option.Id == idOpt);
}
