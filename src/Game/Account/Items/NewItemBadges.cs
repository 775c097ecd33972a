namespace Eightfold;

/// <summary>Tracks which items in the bag need a red dot, because the player hasn't looked at them yet. Stored on the device.</summary>
public static class NewItemBadges
{
    /// <summary>Delay that combines several changes into one save.</summary>
    private const float SaveDelaySeconds = 1;

    private static readonly TypeResources[] FragmentTypes = [TypeResources.EquipmentFragment, TypeResources.RandomFragment, TypeResources.CostumeFragment];

    private static IDisposable? _pendingSave;

    private static PlayerLocalData Local => PlayerLocalData.Instance;

    /// <summary>Whether the item needs a red dot. Fragments need one as long as there are enough to combine.</summary>
    public static bool IsNew(ICellViewInventoryData entry) => entry switch
    {
        PlayerEquipment piece => Local.ListEquipmentNew.Contains(piece.UId),
        _ => entry.GetTypeResource() switch
        {
            TypeResources.Rune => Local.ListRuneNew.Contains(entry.GetId()),
            TypeResources.Costume => Local.ListCostumeNew.Contains(entry.GetId()),
            TypeResources.ItemSelect or TypeResources.ChestItem =>
                Local.DictConsumableNew.TryGetValue((int)entry.GetTypeResource(), out var ids) && ids.Contains(entry.GetId()),
            var type => FragmentCosts.IsFragment(type) && HasEnoughFragments(type, entry.GetId(), entry.GetValue()),
        },
    };

    /// <summary>Whether any item in the tab needs a red dot.</summary>
    public static bool HasNewItems(InventoryTab tab) => tab switch
    {
        InventoryTab.Equipment => Local.ListEquipmentNew.Count > 0 && DataAccountPlayer.PlayerInventory?.Equipments.Exists(IsNew) == true,
        InventoryTab.Rune => Local.ListRuneNew.Any(rune => IsInBag(TypeResources.Rune, rune)),
        InventoryTab.Costume => Local.ListCostumeNew.Any(costume => IsInBag(TypeResources.Costume, costume)),
        _ => Local.DictConsumableNew.Any(kind => kind.Value.Exists(id => IsInBag((TypeResources)kind.Key, id))) || CanCombineAny(),
    };

    /// <summary>New costumes for a hero.</summary>
    public static List<Resource> GetNewCostumes(int heroId) => [.. Local.ListCostumeNew.Distinct()
        .Where(costume => ItemRecords.Find(TypeResources.Costume, costume)?.RequiredHeroId == heroId && IsInBag(TypeResources.Costume, costume))
        .Select(costume => new Resource(TypeResources.Costume, costume, 1))];

    /// <summary>Marks an item as new.</summary>
    public static void Add(ICellViewInventoryData entry)
    {
        if (IsNew(entry)) return;
        var (type, id) = (entry.GetTypeResource(), entry.GetId());
        if (entry is PlayerEquipment piece) Local.ListEquipmentNew.Add(piece.UId);
        else if (type == TypeResources.Rune) Local.ListRuneNew.Add(id);
        else if (type == TypeResources.Costume) Local.ListCostumeNew.Add(id);
        else if (type is TypeResources.ItemSelect or TypeResources.ChestItem) Local.AddNewConsumableNoti((int)type, id);
        else return;
        ScheduleSave();
    }

    /// <summary>Removes the red dot after the player has looked at the item.</summary>
    public static void Clear(ICellViewInventoryData entry)
    {
        var (type, id) = (entry.GetTypeResource(), entry.GetId());
        if (!IsNew(entry) || FragmentCosts.IsFragment(type)) return;
        if (entry is PlayerEquipment piece) Local.ListEquipmentNew.Remove(piece.UId);
        else if (type == TypeResources.Rune) Local.ListRuneNew.Remove(id);
        else if (type == TypeResources.Costume) Local.ListCostumeNew.Remove(id);
        else Local.RemoveNewConsumableNoti((int)type, id);
        ScheduleSave();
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
        ScheduleSave();
    }

    /// <summary>Items may have been sold or used since they were marked as new.</summary>
    private static bool IsInBag(TypeResources type, int id) => DataAccountPlayer.PlayerInventory?.Has(new Resource(type, id, 1)) == true;

    private static bool CanCombineAny()
    {
        if (DataAccountPlayer.PlayerInventory is not { } bag) return false;
        foreach (var type in FragmentTypes)
            foreach (var (id, count) in bag.GetCounts(type)!)
                if (HasEnoughFragments(type, id, count))
                    return true;
        return false;
    }

    private static bool HasEnoughFragments(TypeResources type, int id, long count) =>
        FragmentCosts.GetRequiredCount(ItemHelper.GetRarity(type, id)) is > 0 and var required && count >= required;

    private static void ScheduleSave()
    {
        _pendingSave?.Dispose();
        _pendingSave = R3.ObservableSubscribeExtensions.Subscribe(
            World.Streams.Timer(SaveDelaySeconds, real: true), _ => Local.Save());
    }
}
