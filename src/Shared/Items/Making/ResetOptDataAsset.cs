namespace Eightfold;

/// <summary>What one new draw of a piece's bonuses costs, by its rarity.</summary>
public sealed class ResetOptDataAsset : SheetAsset<ResetOptDataAsset>
{
    private readonly Dictionary<RarityType, List<Money>> _costs = [];

    /// <summary>Nothing for gear that has no such bonuses.</summary>
    public IReadOnlyList<Money> GetCosts(RarityType rarity) => _costs.GetValueOrDefault(rarity, []);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var group in Sheet.Group(rows, "rarity")) _costs[(RarityType)group[0].Int("rarity")] = [.. group.SelectMany(row => row.Costs())];
    }
}
