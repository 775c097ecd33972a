namespace Eightfold;

/// <summary>What gear is worth as food for other gear, by rarity.</summary>
public sealed class ItemEnhanceData : SheetAsset<ItemEnhanceData>
{
    private readonly Dictionary<RarityType, int> _gains = [];

    public int GetItemExpGain(RarityType rarity) => _gains.GetValueOrDefault(rarity);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _gains[(RarityType)row.Int("rarity")] = row.Int("exp");
    }
}
