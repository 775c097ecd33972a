namespace Eightfold;

/// <summary>Detects successes, such as a won stage, after which the home screen may ask the player to rate the game.</summary>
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

    /// <summary>Adds up the currency spent per day. The first expense of a day only starts the count and never triggers a rating.</summary>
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
