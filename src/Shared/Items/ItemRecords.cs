namespace Eightfold;

/// <summary>Items of one kind by id. A row without an id adds a reward to the item before it.</summary>
public sealed class ItemRecords : SheetAsset<ItemRecords>
{
    private static readonly Dictionary<ResourceType, Loader<ItemRecords>> Tables = new()
    {
        [ResourceType.Equipment] = Loaders.Equipment,
        [ResourceType.EquipmentFragment] = Loaders.Equipment,
        [ResourceType.Rune] = Loaders.Runes,
        [ResourceType.RuneFragment] = Loaders.Runes,
        [ResourceType.EnhanceCrystal] = Loaders.EnhanceCrystals,
        [ResourceType.Costume] = Loaders.Costumes,
        [ResourceType.CostumeFragment] = Loaders.Costumes,
        [ResourceType.RandomFragment] = Loaders.RandomFragments,
        [ResourceType.RandomItem] = Loaders.RandomItems,
        [ResourceType.ItemSelect] = Loaders.ItemSelects,
        [ResourceType.ChestItem] = Loaders.ChestItems,
        [ResourceType.Avatar] = Loaders.Avatars,
        [ResourceType.Pet] = Loaders.PetRecords,
        [ResourceType.PetEgg] = Loaders.PetEggs,
        [ResourceType.FoodPet] = Loaders.PetFood,
        [ResourceType.EventExpeditionMap] = Loaders.ExpeditionMaps,
        [ResourceType.EventExpeditionMapRandom] = Loaders.RandomExpeditionMaps,
    };

    private readonly Dictionary<int, ItemRecord> _records = [];

    public IEnumerable<ItemRecord> All => _records.Values;

    public ItemRecord? this[int id] => _records.GetValueOrDefault(id);

    /// <summary>The table for a kind of item; null for resources without one, such as currencies and heroes.</summary>
    public static Loader<ItemRecords>? GetTable(ResourceType type) => Tables.GetValueOrDefault(type);

    protected override void LoadData(List<SheetRow> rows)
    {
        ItemRecord? previous = null;
        foreach (var row in rows)
        {
            if (previous is not null && row.Has("id") && row.String("id").Length == 0)
            {
                previous.Rewards.AddRange(row.Rewards());
                continue;
            }
            previous = new ItemRecord(row);
            if (!_records.TryAdd(previous.Id, previous)) Log.Error($"{row.Position}: duplicate id {previous.Id}");
        }
    }
}
