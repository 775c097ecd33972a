namespace Eightfold;

/// <summary>Cost of feeding a pet, and the experience that it gives as food itself, by rarity.</summary>
public sealed class PetCostUpgradeDataAsset : SheetAsset<PetCostUpgradeDataAsset>
{
    private readonly Dictionary<RarityType, PetCostUpgrade> _rows = [];

    public PetCostUpgrade? GetPetCostUpgrade(RarityType rarity) => _rows.GetValueOrDefault(rarity);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _rows[(RarityType)row.Int("rarity")] = new PetCostUpgrade(row.Cost(), row.Int("exp"));
    }
}

/// <param name="Cost">Cost for each item or pet that is fed to a pet of this rarity.</param>
/// <param name="ExpAsFood">Experience that a pet of this rarity gives when fed to another one.</param>
public sealed record PetCostUpgrade(Money Cost, int ExpAsFood);
