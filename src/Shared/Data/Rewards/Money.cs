namespace Eightfold;

/// <summary>A price or cost in one currency.</summary>
public readonly record struct Money(MoneyType MoneyType, long Value)
{
    public static readonly Money FREE = new(MoneyType.Gold, 0);

    /// <summary>Whether the price is to watch an ad.</summary>
    public bool IsPaidByAd => MoneyType == MoneyType.None;

    /// <summary>Whether this is <see cref="FREE"/>, which is 0 gold. A price of 0 in another currency doesn't count.</summary>
    public bool IsFree => this == FREE;

    /// <summary>Sums up costs by currency.</summary>
    public static IReadOnlyList<Money> Sum(IEnumerable<Money> costs) =>
        [.. costs.GroupBy(cost => cost.MoneyType).Select(group => new Money(group.Key, group.Sum(cost => cost.Value)))];
}
