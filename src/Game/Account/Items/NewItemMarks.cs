namespace Eightfold;

/// <summary>Tracks which items in the bag need a red dot, because the player hasn't looked at them yet. Stored on the device.</summary>
public static class NewItemMarks
{
    /// <summary>Delay that combines several changes into one save.</summary>
    private const float SecondsBeforeSaving = 1;

    private static readonly TypeResources[] Fragments = [TypeResources.EquipmentFragment, TypeResources.RandomFragment, TypeResources.CostumeFragment];

    private static IDisposable? _saving;

    private static PlayerLocalData Local => PlayerLocalData.Instance;

    /// <summary>Whether the item needs a red dot. Fragments need one as long as there are enough to combine.</summary>
    public static bool Has(ICellViewInventoryData entry) => entry switch
    {
        PlayerEquipment piece => Local.ListEquipmentNew.Contains(piece.UId),
        _ => entry.GetTypeResource() switch
        {
            TypeResources.Rune => Local.ListRuneNew.Contains(entry.GetId()),
            TypeResources.Costume => Local.ListCostumeNew.Contains(entry.GetId()),
            TypeResources.ItemSelect or TypeResources.ChestItem =>
                Local.DictConsumableNew.TryGetValue((int)entry.GetTypeResource(), out var ids) && ids.Contains(entry.GetId()),
            var type => FragmentCosts.IsFragment(type) && IsWhole(type, entry.GetId(), entry.GetValue()),
        },
    };

    /// <summary>Whether any item in the tab needs a red dot.</summary>
    public static bool IsAnyIn(InventoryTab tab) => tab switch
    {
        InventoryTab.Equipment => Local.ListEquipmentNew.Count > 0 && DataAccountPlayer.PlayerInventory?.Equipments.Exists(Has) == true,
        InventoryTab.Rune => Local.ListRuneNew.Any(rune => IsHeld(TypeResources.Rune, rune)),
        InventoryTab.Costume => Local.ListCostumeNew.Any(costume => IsHeld(TypeResources.Costume, costume)),
        _ => Local.DictConsumableNew.Any(kind => kind.Value.Exists(id => IsHeld((TypeResources)kind.Key, id))) || CanCombine(),
    };

    /// <summary>New costumes for a hero.</summary>
    public static List<Resource> CostumesOf(int heroId) => [.. Local.ListCostumeNew.Distinct()
        .Where(costume => ItemRecords.Find(TypeResources.Costume, costume)?.RequiredHeroId == heroId && IsHeld(TypeResources.Costume, costume))
        .Select(costume => new Resource(TypeResources.Costume, costume, 1))];

    /// <summary>Marks an item as new.</summary>
    public static void Add(ICellViewInventoryData entry)
    {
        if (Has(entry)) return;
        var (type, id) = (entry.GetTypeResource(), entry.GetId());
        if (entry is PlayerEquipment piece) Local.ListEquipmentNew.Add(piece.UId);
        else if (type == TypeResources.Rune) Local.ListRuneNew.Add(id);
        else if (type == TypeResources.Costume) Local.ListCostumeNew.Add(id);
        else if (type is TypeResources.ItemSelect or TypeResources.ChestItem) Local.AddNewConsumableNoti((int)type, id);
        else return;
        SaveSoon();
    }

    /// <summary>Removes the red dot after the player has looked at the item.</summary>
    public static void Clear(ICellViewInventoryData entry)
    {
        var (type, id) = (entry.GetTypeResource(), entry.GetId());
        if (!Has(entry) || FragmentCosts.IsFragment(type)) return;
        if (entry is PlayerEquipment piece) Local.ListEquipmentNew.Remove(piece.UId);
        else if (type == TypeResources.Rune) Local.ListRuneNew.Remove(id);
        else if (type == TypeResources.Costume) Local.ListCostumeNew.Remove(id);
        else Local.RemoveNewConsumableNoti((int)type, id);
        SaveSoon();
    }

    /// <summary>Removes all red dots of a tab when the player leaves it.</summary>
    public static void Clear(InventoryTab tab)
    {
        switch (tab)
        {
            case InventoryTab.Equipment: Local.ListEquipmentNew.Clear(); break;
            case InventoryTab.Rune: Local.ListRuneNew.Clear(); break;
            case InventoryTab.Costume: Local.ListCostumeNew.Clear(); break;
            default: Local.DictConsumableNew.Clear(); break;
        }
        SaveSoon();
    }

    /// <summary>Items may have been sold or used since they were marked as new.</summary>
    private static bool IsHeld(TypeResources type, int id) => DataAccountPlayer.PlayerInventory?.Has(new Resource(type, id, 1)) == true;

    private static bool CanCombine()
    {
        if (DataAccountPlayer.PlayerInventory is not { } bag) return false;
        foreach (var type in Fragments)
            foreach (var (id, count) in bag.GetCounts(type)!)
                if (IsWhole(type, id, count))
                    return true;
        return false;
    }

    private static bool IsWhole(TypeResources type, int id, long count) =>
        FragmentCosts.Required(ItemHelper.GetRarityByResource(type, id)) is > 0 and var required && count >= required;

    private static void SaveSoon()
    {
        _saving?.Dispose();
        _saving = R3.ObservableSubscribeExtensions.Subscribe(
            World.Streams.Timer(SecondsBeforeSaving, real: true), _ => Local.Save());
    }
}
