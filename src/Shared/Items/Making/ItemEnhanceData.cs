namespace Eightfold;

/// <summary>What gear is worth as food for other gear, and what it takes to enhance it, by rarity.</summary>
public sealed class ItemEnhanceData : SheetAsset<ItemEnhanceData>
{
    private readonly Dictionary<RarityType, (int Gain, int Need, Money Cost)> _grades = [];

    /// <summary>What a piece adds to one that it is fed to.</summary>
    public int GetItemExpGain(RarityType rarity) => _grades.GetValueOrDefault(rarity).Gain;

    /// <summary>What a piece needs for each level.</summary>
    public int GetItemExpNeed(RarityType rarity) => _grades.GetValueOrDefault(rarity).Need;

    /// <summary>For each thing that is fed to a piece.</summary>
    public Money GetCost(RarityType rarity) => _grades.GetValueOrDefault(rarity).Cost;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _grades[(RarityType)row.Int("rarity")] = (row.Int("exp"), row.Int("exp_need"), row.Cost());
    }
}
