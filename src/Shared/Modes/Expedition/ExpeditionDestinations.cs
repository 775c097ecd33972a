namespace Eightfold;

/// <summary>Destinations of expeditions, in the order of their rarity.</summary>
public sealed class ExpeditionDestinations : SheetAsset<ExpeditionDestinations>
{
    public List<ExpeditionDestination> Destinations { get; } = [];

    /// <summary>Returns a destination by its id, which is the rarity of its maps.</summary>
    public ExpeditionDestination? this[int id] => Destinations.Find(map => map.Id == id);

    protected override void LoadData(List<SheetRow> rows) => Destinations.AddRange(Sheet.Group(rows, "id").Select(map => new ExpeditionDestination(map)));
}

/// <summary>Price and rewards of a destination.</summary>
public sealed class ExpeditionDestination(List<SheetRow> rows)
{
    public int Id { get; } = rows[0].Int("id");

    public Money Cost { get; } = new(MoneyType.Stamina, rows[0].Int("stamina"));

    /// <summary>Number of expeditions that a new map allows.</summary>
    public int TryCount { get; } = rows[0].Int("retry");

    /// <summary>Rewards for every victory.</summary>
    public List<Resource> Rewards { get; } = [.. rows.SelectMany(row => row.Rewards())];

    /// <summary>Possible additional rewards; at most one of them is drawn.</summary>
    public List<Resource> RandomRewards { get; } = [.. rows.SelectMany(row => row.Rewards("random_"))];
}
