namespace Eightfold;

/// <summary>A price or cost in one currency.</summary>
public readonly record struct Money(MoneyType MoneyType, long Value)
{
    public static readonly Money FREE = new(MoneyType.Gold, 0);

    /// <summary>Paid by watching an advert.</summary>
    public bool IsMoneyWatchAd => MoneyType == MoneyType.None;

    public bool IsFreeMoney => this == FREE;
}
