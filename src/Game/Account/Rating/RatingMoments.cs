namespace Eightfold;

/// <summary>Notices the good moments after which the hub may ask the player for an opinion.</summary>
public static class RatingMoments
{
    private static RatingConditionData? Store => Loaders.RatingConditionData.Get();

    private static RatingConditionData? Friends => Loaders.FBRatingConditionData.Get();

    public static void Note(RatingConditionType type, int value)
    {
        var local = PlayerLocalData.Instance;
        if (Store?.Has(type, value) == true) local.CanShowRatingDaily = true;
        if (Friends?.Has(type, value) == true) local.CanShowFacebookRatingDaily = true;
    }

    /// <summary>Adds up what is spent in a day. The first expense only begins the day.</summary>
    public static void NoteSpent(Money cost)
    {
        if (Friends?.GetSpecificMoneyConditionValue(cost.MoneyType) is not { } enough) return;
        var now = GameManager.GetCurrentTime();
        var local = PlayerLocalData.Instance;
        var spends = local.FbRatingSpendMoney;
        if (!spends.TryGetValue(cost.MoneyType, out var spent) || TimeHelper.ToDate(spent.LastTimeUpdate).Date != TimeHelper.ToDate(now).Date)
        {
            spends[cost.MoneyType] = new RatingMoneySpend(cost.Value, now);
            return;
        }
        spends[cost.MoneyType] = spent = new RatingMoneySpend(spent.MoneyValue + cost.Value, now);
        if (spent.MoneyValue < enough) return;
        local.CanShowFacebookRatingDaily = true;
        spends.Remove(cost.MoneyType);
    }
}
