namespace Eightfold;

/// <summary>What it costs to feed a pet, and what it is worth as food itself, by rarity.</summary>
public sealed class PetCostUpgradeDataAsset : SheetAsset<PetCostUpgradeDataAsset>
{
    private readonly Dictionary<RarityType, PetCostUpgrade> _rows = [];

    public PetCostUpgrade? GetPetCostUpgrade(RarityType rarity) => _rows.GetValueOrDefault(rarity);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _rows[(RarityType)row.Int("rarity")] = new PetCostUpgrade(row.Cost(), row.Int("exp"));
    }
}

/// <param name="Cost">For each thing or pet that a pet of this rarity is fed with.</param>
/// <param name="ExpProvide">What another pet gains by one of this rarity.</param>
public sealed record PetCostUpgrade(Money Cost, int ExpProvide);
