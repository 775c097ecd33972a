namespace Eightfold;

/// <summary>What was spent of one currency in one day.</summary>
public sealed record RatingMoneySpend(long MoneyValue, long LastTimeUpdate);
