/*
 * Turns the sheet of a kind of item into records that can be looked up by id. Of picks the folder
 * and file from a fixed map and has them loaded, LoadData fills the records from the rows, and
 * Find joins both steps for a single item.
 */
namespace Eightfold;

/// <summary>The things of one kind by id. A row without an id adds a reward to the one before.</summary>
public sealed class ItemRecords : SheetAsset<ItemRecords>
{
    /// <summary>
    /// Some kinds share a table: Equipment and EquipmentFragment with the same id find the same
    /// row.
    /// </summary>
    private static readonly Dictionary<TypeResources, (string Folder, string File)> Tables = new()
    {
        [TypeResources.Equipment] = ("conf/item/", "item_collection"),
        [TypeResources.EquipmentFragment] = ("conf/item/", "item_collection"),
        [TypeResources.Rune] = ("conf/item/", "rune"),
        [TypeResources.RuneFragment] = ("conf/item/", "rune"),
        [TypeResources.EnhanceCrystal] = ("conf/item/", "enhance_crystal"),
        [TypeResources.Costume] = ("conf/item/", "costume"),
        [TypeResources.CostumeFragment] = ("conf/item/", "costume"),
        [TypeResources.RandomFragment] = ("conf/item/", "fragment_item"),
        [TypeResources.RandomItem] = ("conf/item/", "random_item"),
        [TypeResources.ItemSelect] = ("conf/item/", "item_select"),
        [TypeResources.ChestItem] = ("conf/item/", "chest_item"),
        [TypeResources.Avatar] = ("conf/item/", "avatar"),
        [TypeResources.Pet] = ("conf/pet/", "pet_collections"),
        [TypeResources.PetEgg] = ("conf/pet/pet_egg/", "pet_egg_collections"),
        [TypeResources.FoodPet] = ("conf/pet/upgrade/", "food_pets"),
        [TypeResources.EventExpeditionMap] = ("conf/event_expedition/", "event_expedition_item_map"),
        [TypeResources.EventExpeditionMapRandom] = ("conf/event_expedition/", "item_map_random"),
    };

    private readonly Dictionary<int, ItemRecord> _records = [];

    public IEnumerable<ItemRecord> All => _records.Values;

    /// <summary>All things of a kind; null for what has no table, as money and heroes.</summary>
    public static ItemRecords? Of(TypeResources type) =>
        Tables.TryGetValue(type, out var table) ? LoadResourcesController.Instance.Load<ItemRecords>(table.Folder, table.File) : null;

    /// <summary>
    /// Null both for a kind without a table and for an id that its table lacks.
    /// </summary>
    public static ItemRecord? Find(TypeResources type, int id) => Of(type)?._records.GetValueOrDefault(id);

    protected override void LoadData(List<SheetRow> rows)
    {
        ItemRecord? last = null;
        foreach (var row in rows)
        {
            // With the ids 7, empty, 8, the second row only adds its rewards to 7. An empty id in
            // the first row has nothing to join and becomes a record.
            if (last is not null && row.Has("id") && row.String("id").Length == 0)
            {
                last.Rewards.AddRange(row.Rewards());
                continue;
            }
            last = new ItemRecord(row);
            // The first record with an id stays. A repeated one is logged and left out, yet it is
            // still last, so reward rows below it don't reach the first.
            if (!_records.TryAdd(last.Id, last)) Log.Error($"{row.Place}: {last.Id} is there twice");
        }
    }
}
