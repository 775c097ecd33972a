namespace Eightfold;

/// <summary>Amount of one currency that was spent on one day.</summary>
public sealed record RatingMoneySpend(long MoneyValue, long LastTimeUpdate);
