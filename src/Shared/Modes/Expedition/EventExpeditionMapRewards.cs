namespace Eightfold;

/// <summary>The lands that expeditions lead to, in the order of their rarity.</summary>
public sealed class EventExpeditionMapRewards : SheetAsset<EventExpeditionMapRewards>
{
    public List<EventExpeditionMapReward> Maps { get; } = [];

    /// <summary>By the map that leads there.</summary>
    public EventExpeditionMapReward? this[int id] => Maps.Find(map => map.Id == id);

    protected override void LoadData(List<SheetRow> rows) => Maps.AddRange(Sheet.Group(rows, "id").Select(map => new EventExpeditionMapReward(map)));
}

/// <summary>What a land asks and gives.</summary>
public sealed class EventExpeditionMapReward(List<SheetRow> rows)
{
    public int Id { get; } = rows[0].Int("id");

    public Money Cost { get; } = new(MoneyType.Stamina, rows[0].Int("stamina"));

    /// <summary>How often a new map leads there.</summary>
    public int Retry { get; } = rows[0].Int("retry");

    /// <summary>For each victory.</summary>
    public List<Resource> Rewards { get; } = [.. rows.SelectMany(row => row.Rewards())];

    /// <summary>Perhaps one of these lies there, too.</summary>
    public List<Resource> RewardRandoms { get; } = [.. rows.SelectMany(row => row.Rewards("random_"))];
}
