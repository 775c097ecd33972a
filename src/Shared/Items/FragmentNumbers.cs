namespace Eightfold;

/// <summary>How many fragments make a whole, by the rarity of what comes of them.</summary>
public sealed class FragmentNumbers : SheetAsset<FragmentNumbers>
{
    private readonly Dictionary<RarityType, int> _required = [];

    /// <summary>Whether things of this kind can be put together.</summary>
    public static bool IsFragment(TypeResources type) =>
        type is TypeResources.EquipmentFragment or TypeResources.RandomFragment or TypeResources.CostumeFragment;

    /// <summary>0 for a rarity that isn't made of fragments.</summary>
    public int Of(RarityType rarity) => _required.GetValueOrDefault(rarity);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _required[(RarityType)row.Int("rarity")] = row.Int("required");
    }
}
