namespace Eightfold;

/// <summary>Detects successes, such as a won stage, after which the home screen may ask the player to rate the game.</summary>
public static class RatingTriggers
{
    private static RatingConditionData? StoreConditions => AssetPaths.RatingConditionData.Get();

    private static RatingConditionData? FacebookConditions => AssetPaths.FacebookRatingConditions.Get();

    /// <summary>Reports a success. The tables define which successes are a reason to ask for a rating.</summary>
    /// <param name="value">Depends on the type of success, for example a stage id or a rarity.</param>
    public static void Report(RatingConditionType type, int value)
    {
        var local = PlayerLocalData.Instance;
        if (StoreConditions?.Contains(type, value) == true) local.HasReasonForRating = true;
        if (FacebookConditions?.Contains(type, value) == true) local.HasReasonForFacebookRating = true;
    }

    /// <summary>Adds up the currency spent per day. The first expense of a day only starts the count and never triggers a rating.</summary>
    public static void ReportExpense(Money cost)
    {
        if (FacebookConditions?.GetRequiredSpending(cost.MoneyType) is not { } threshold) return;
        var now = GameManager.GetCurrentTime();
        var local = PlayerLocalData.Instance;
        var expenses = local.MoneySpentToday;
        if (!expenses.TryGetValue(cost.MoneyType, out var expense) || TimeHelper.ToDate(expense.LastTimeUpdate).Date != TimeHelper.ToDate(now).Date)
        {
            expenses[cost.MoneyType] = new RatingMoneySpend(cost.Value, now);
            return;
        }
        expenses[cost.MoneyType] = expense = new RatingMoneySpend(expense.MoneyValue + cost.Value, now);
        if (expense.MoneyValue < threshold) return;
        local.HasReasonForFacebookRating = true;
        expenses.Remove(cost.MoneyType);
    }
}
