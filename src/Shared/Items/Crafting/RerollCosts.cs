namespace Eightfold;

/// <summary>Cost of rerolling the random bonuses of a piece of equipment once, by rarity.</summary>
public sealed class RerollCosts : SheetAsset<RerollCosts>
{
    private readonly Dictionary<RarityType, List<Money>> _costs = [];

    /// <summary>Empty if equipment of that rarity has no bonuses that can be rerolled.</summary>
    public IReadOnlyList<Money> GetCosts(RarityType rarity) => _costs.GetValueOrDefault(rarity, []);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "rarity")) _costs[(RarityType)group[0].Int("rarity")] = [.. group.SelectMany(row => row.Costs())];
    }
}
