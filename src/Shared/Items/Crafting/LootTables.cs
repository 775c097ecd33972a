namespace Eightfold;

/// <summary>
/// All loot tables by id. In the sheet, rows of the same rarity have to be adjacent, as do those of the same group. The
/// chests of the shop have a separate sheet.
/// </summary>
public sealed class LootTables : SheetAsset<LootTables>, IAsset<LootTables>
{
    private readonly Dictionary<int, LootTable> _tables = [];

    public LootTable? this[int id] => _tables.GetValueOrDefault(id);

    static LootTables? IAsset<LootTables>.Load(AssetStore assets, string name) =>
        Sheet.Read(assets, name) is { } rows ? Of([.. rows, .. Sheet.Read(assets, name + "_gacha") ?? []]) : null;

    protected override void LoadData(List<SheetRow> rows)
    {
        foreach (var row in rows)
        {
            if (row.Reward() is not { } item) continue;
            if (!_tables.TryGetValue(row.Int("id"), out var table)) _tables[row.Int("id")] = table = new LootTable();
            var rarity = (RarityType)row.Int("rarity");
            if (table.Rarities.Count == 0 || table.Rarities[^1].Rarity != rarity)
                table.Rarities.Add(new LootRarity(rarity, row.Float("rate_rarity")));
            var groups = table.Rarities[^1].Groups;
            var group = row.Int("group");
            if (groups.Count == 0 || groups[^1].Id != group) groups.Add(new LootGroup(group, row.Float("rate_group")));
            groups[^1].Items.Add(new WeightedResource(item, row.Float("rate_item")));
        }
    }
}
