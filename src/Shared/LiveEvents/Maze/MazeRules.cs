namespace Eightfold;

/// <summary>What a key of the maze costs, and how many cards make a round.</summary>
public sealed class MazeRules : SheetAsset<MazeRules>
{
    /// <summary>For one key.</summary>
    public Money Price { get; private set; }

    /// <summary>So many can be bought in one run.</summary>
    public int LimitBuy { get; private set; }

    public int NumberCard { get; private set; }

    protected override void LoadData(List<SheetRow> rows) =>
        (Price, LimitBuy, NumberCard) = (new Money(MoneyType.Gem, rows[0].Int("gem_value")), rows[0].Int("limit_buy"), rows[0].Int("number_card"));
}
