namespace Eightfold;

/// <summary>Price and limit of the keys for the maze of love, and the number of cards to open in each round.</summary>
public sealed class MazeRules : SheetAsset<MazeRules>
{
    /// <summary>Price of one key.</summary>
    public Money KeyPrice { get; private set; }

    /// <summary>Maximum number of keys that can be bought in one run of the event.</summary>
    public int MaxBoughtKeys { get; private set; }

    public int CardsPerRound { get; private set; }

    protected override void LoadData(List<SheetRow> rows) =>
        (KeyPrice, MaxBoughtKeys, CardsPerRound) = (new Money(MoneyType.Gem, rows[0].Int("gem_value")), rows[0].Int("limit_buy"), rows[0].Int("number_card"));
}
