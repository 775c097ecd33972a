namespace Eightfold;

/// <summary>Cost of combining three runes into a better one, and of removing a rune from its socket, by rarity.</summary>
public sealed class RuneCosts : SheetAsset<RuneCosts>
{
    private readonly Dictionary<RarityType, (Money Combine, Money Remove)> _prices = [];

    public Money GetCombineCost(RarityType rarity) => _prices.GetValueOrDefault(rarity).Combine;

    public Money GetRemoveCost(RarityType rarity) => _prices.GetValueOrDefault(rarity).Remove;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _prices[(RarityType)row.Int("rarity")] = (row.Cost("combine_"), row.Cost("remove_"));
    }
}
