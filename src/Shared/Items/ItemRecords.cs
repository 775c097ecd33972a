namespace Eightfold;

/// <summary>Items of one kind by id. A row without an id adds a reward to the item before it.</summary>
public sealed class ItemRecords : SheetAsset<ItemRecords>
{
    private static readonly Dictionary<TypeResources, Loader<ItemRecords>> Tables = new()
    {
        [TypeResources.Equipment] = Loaders.ItemCollection,
        [TypeResources.EquipmentFragment] = Loaders.ItemCollection,
        [TypeResources.Rune] = Loaders.Runes,
        [TypeResources.RuneFragment] = Loaders.Runes,
        [TypeResources.EnhanceCrystal] = Loaders.EnhanceCrystals,
        [TypeResources.Costume] = Loaders.Costumes,
        [TypeResources.CostumeFragment] = Loaders.Costumes,
        [TypeResources.RandomFragment] = Loaders.FragmentItemDataAsset,
        [TypeResources.RandomItem] = Loaders.RandomItemDataAsset,
        [TypeResources.ItemSelect] = Loaders.ItemSelects,
        [TypeResources.ChestItem] = Loaders.ChestItems,
        [TypeResources.Avatar] = Loaders.AvatarData,
        [TypeResources.Pet] = Loaders.PetCollectionDataAsset,
        [TypeResources.PetEgg] = Loaders.PetEggCollectionDataAsset,
        [TypeResources.FoodPet] = Loaders.FoodPetDataAsset,
        [TypeResources.EventExpeditionMap] = Loaders.EventExpeditionItemMapData,
        [TypeResources.EventExpeditionMapRandom] = Loaders.EventExpeditionItemMapRandomData,
    };

    private readonly Dictionary<int, ItemRecord> _records = [];

    public IEnumerable<ItemRecord> All => _records.Values;

    public ItemRecord? this[int id] => _records.GetValueOrDefault(id);

    /// <summary>The table for a kind of item; null for resources without one, such as currencies and heroes.</summary>
    public static Loader<ItemRecords>? GetTable(TypeResources type) => Tables.GetValueOrDefault(type);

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
