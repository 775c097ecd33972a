namespace Eightfold;

/// <summary>Number of fragments that are combined into an item, by the item's rarity.</summary>
public sealed class FragmentCosts : SheetAsset<FragmentCosts>
{
    private readonly Dictionary<RarityType, int> _fragmentCounts = [];

    /// <summary>Whether this kind of resource can be combined into items.</summary>
    public static bool IsFragment(ResourceType type) =>
        type is ResourceType.EquipmentFragment or ResourceType.RandomFragment or ResourceType.CostumeFragment;

    /// <summary>Number of fragments needed; 0 if items of that rarity can't be combined.</summary>
    public int GetFragmentCount(RarityType rarity) => _fragmentCounts.GetValueOrDefault(rarity);

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows) _fragmentCounts[(RarityType)row.Int("rarity")] = row.Int("required");
    }
}
