namespace Eightfold;

/// <summary>
/// All loot tables by id. In the sheet, rows of the same rarity have to be adjacent, as do those of the same group. The
/// chests of the shop have a separate sheet.
/// </summary>
public sealed class ItemRatePacks : SheetAsset<ItemRatePacks>, IAsset<ItemRatePacks>
{
    private readonly Dictionary<int, ItemRatePack> _packs = [];

    public ItemRatePack? this[int id] => _packs.GetValueOrDefault(id);

    static ItemRatePacks? IAsset<ItemRatePacks>.Load(AssetStore assets, string name) =>
        Sheet.Read(assets, name) is { } rows ? Of([.. rows, .. Sheet.Read(assets, name + "_gacha") ?? []]) : null;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
        {
            if (row.Reward() is not { } item) continue;
            if (!_packs.TryGetValue(row.Int("id"), out var pack)) _packs[row.Int("id")] = pack = new ItemRatePack();
            var rarity = (RarityType)row.Int("rarity");
            if (pack.ItemRarities.Count == 0 || pack.ItemRarities[^1].Rarity != rarity)
                pack.ItemRarities.Add(new ItemRarityRate(rarity, row.Float("rate_rarity")));
            var groups = pack.ItemRarities[^1].Groups;
            var group = row.Int("group");
            if (groups.Count == 0 || groups[^1].Group != group) groups.Add(new ItemGroupRate(group, row.Float("rate_group")));
            groups[^1].Items.Add(new DataResourceWithRate(item, row.Float("rate_item")));
        }
    }
}
