namespace Eightfold;

/// <summary>Experience that equipment gives as material and needs for enhancement, and the cost, by rarity.</summary>
public sealed class ItemEnhanceData : SheetAsset<ItemEnhanceData>
{
    private readonly Dictionary<RarityType, (int Gain, int Need, Money Cost)> _rulesByRarity = [];

    /// <summary>Experience that a piece gives when fed to another one.</summary>
    public int GetExpAsMaterial(RarityType rarity) => _rulesByRarity.GetValueOrDefault(rarity).Gain;

    /// <summary>Experience that a piece needs for each level.</summary>
    public int GetExpPerLevel(RarityType rarity) => _rulesByRarity.GetValueOrDefault(rarity).Need;

    /// <summary>Cost for each material fed to a piece.</summary>
    public Money GetCost(RarityType rarity) => _rulesByRarity.GetValueOrDefault(rarity).Cost;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _rulesByRarity[(RarityType)row.Int("rarity")] = (row.Int("exp"), row.Int("exp_need"), row.Cost());
    }
}
