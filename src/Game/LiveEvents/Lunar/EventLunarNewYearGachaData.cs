namespace Eightfold;

/// <summary>The new year's fair: what it gives for the things that its chest holds.</summary>
public sealed class EventLunarNewYearGachaData : SheetAsset<EventLunarNewYearGachaData>
{
    public List<EventLunarNewYearGachaExchange> Exchanges { get; private set; } = [];

    protected override void LoadData(List<SheetRow> rows) => Exchanges = Sheet.Group(rows, "id").ConvertAll(exchange => new EventLunarNewYearGachaExchange(exchange));
}

/// <summary>Can be made once in a run of the fair.</summary>
/// <param name="rows">The first one tells the price; each can hold one more thing to choose from.</param>
public sealed class EventLunarNewYearGachaExchange(List<SheetRow> rows)
{
    public int Id { get; } = rows[0].Int("id");

    public List<Money> Costs { get; } = rows[0].Costs();

    /// <summary>Null where the player chooses.</summary>
    public Resource? Reward { get; } = rows[0].Reward();

    /// <summary>Out of these he takes one. They are numbered from 1 on.</summary>
    public List<Resource> RewardSelects { get; } = [.. rows.SelectMany(row => row.Rewards("selection_"))];
}
