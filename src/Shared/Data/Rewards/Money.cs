namespace Eightfold;

/// <summary>A price or cost in one currency.</summary>
public readonly record struct Money(MoneyType MoneyType, long Value)
{
    public static readonly Money FREE = new(MoneyType.Gold, 0);

    /// <summary>Paid by watching an advert.</summary>
    public bool IsMoneyWatchAd => MoneyType == MoneyType.None;

    public bool IsFreeMoney => this == FREE;

    /// <summary>One sum for each currency.</summary>
    public static IReadOnlyList<Money> Sum(IEnumerable<Money> costs) =>
        [.. costs.GroupBy(cost => cost.MoneyType).Select(same => new Money(same.Key, same.Sum(cost => cost.Value)))];
}
