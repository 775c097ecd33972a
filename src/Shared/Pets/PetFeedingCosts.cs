namespace Eightfold;

/// <summary>Cost of feeding a pet, and the experience that it gives as food itself, by rarity.</summary>
public sealed class PetFeedingCosts : SheetAsset<PetFeedingCosts>
{
    private readonly Dictionary<RarityType, PetFeedingCost> _rows = [];

    public PetFeedingCost? GetCost(RarityType rarity) => _rows.GetValueOrDefault(rarity);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _rows[(RarityType)row.Int("rarity")] = new PetFeedingCost(row.Cost(), row.Int("exp"));
    }
}

/// <param name="Cost">Cost for each item or pet that is fed to a pet of this rarity.</param>
/// <param name="ExpAsFood">Experience that a pet of this rarity gives when fed to another one.</param>
public sealed record PetFeedingCost(Money Cost, int ExpAsFood);
