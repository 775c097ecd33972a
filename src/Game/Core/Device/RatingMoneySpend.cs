namespace Eightfold;

/// <summary>Amount of one currency that was spent on one day.</summary>
/// <param name="LastTimeUpdate">Time of the last purchase, in Unix seconds.</param>
public sealed record RatingMoneySpend(long MoneyValue, long LastTimeUpdate);
