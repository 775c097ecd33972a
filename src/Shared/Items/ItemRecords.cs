/*
 * Parses the sheet of one kind of item into records by id, and maps resource types to the sheets
 * that describe them. A caller picks a sheet with GetTable, then looks up a record with the
 * indexer, which gives null for an unknown id. LoadData depends on row order, because it remembers
 * the latest item while it reads.
 */
namespace Eightfold;

/// <summary>Items of one kind by id. A row without an id adds a reward to the item before it.</summary>
public sealed class ItemRecords : SheetAsset<ItemRecords>
{
    /// <summary>
    /// Fragments of equipment, runes and costumes share the table of the whole item, so their ids
    /// are looked up there.
    /// </summary>
    private static readonly Dictionary<ResourceType, AssetPath<ItemRecords>> Tables = new()
    {
        [ResourceType.Equipment] = AssetPaths.Equipment,
        [ResourceType.EquipmentFragment] = AssetPaths.Equipment,
        [ResourceType.Rune] = AssetPaths.Runes,
        [ResourceType.RuneFragment] = AssetPaths.Runes,
        [ResourceType.EnhanceCrystal] = AssetPaths.EnhanceCrystals,
        [ResourceType.Costume] = AssetPaths.Costumes,
        [ResourceType.CostumeFragment] = AssetPaths.Costumes,
        [ResourceType.RandomFragment] = AssetPaths.RandomFragments,
        [ResourceType.RandomItem] = AssetPaths.RandomItems,
        [ResourceType.ItemSelect] = AssetPaths.ItemChoiceBoxes,
        [ResourceType.ChestItem] = AssetPaths.ChestItems,
        [ResourceType.Avatar] = AssetPaths.Avatars,
        [ResourceType.Pet] = AssetPaths.PetRecords,
        [ResourceType.PetEgg] = AssetPaths.PetEggs,
        [ResourceType.FoodPet] = AssetPaths.PetFood,
        [ResourceType.EventExpeditionMap] = AssetPaths.ExpeditionMaps,
        [ResourceType.EventExpeditionMapRandom] = AssetPaths.RandomExpeditionMaps,
    };

    private readonly Dictionary<int, ItemRecord> _records = [];

    public IEnumerable<ItemRecord> All => _records.Values;

    public ItemRecord? this[int id] => _records.GetValueOrDefault(id);

    /// <summary>The table for a kind of item; null for resources without one, such as currencies and heroes.</summary>
    public static AssetPath<ItemRecords>? GetTable(ResourceType type) => Tables.GetValueOrDefault(type);

    protected override void LoadData(List<SheetRow> rows)
    {
        ItemRecord? previous = null;
        foreach (var row in rows)
        {
            // A sheet with res_id instead of id never gets in here, so each of its rows is an
            // item.
            if (previous is not null && row.HasColumn("id") && row.String("id").Length == 0)
            {
                previous.Rewards.AddRange(row.Rewards());
                continue;
            }
            previous = new ItemRecord(row);
            // The first record with an id wins, but reward rows below a duplicate go to the
            // rejected record, which previous now holds.
            if (!_records.TryAdd(previous.Id, previous)) Log.Error($"{row.Position}: duplicate id {previous.Id}");
        }
    }
}
