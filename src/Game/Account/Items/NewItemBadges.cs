namespace Eightfold;

/// <summary>Tracks which items in the bag need a red dot, because the player hasn't looked at them yet. Stored on the device.</summary>
public static class NewItemBadges
{
    /// <summary>Delay that combines several changes into one save.</summary>
    private const float SaveDelaySeconds = 1;

    private static readonly ResourceType[] FragmentTypes = [ResourceType.EquipmentFragment, ResourceType.RandomFragment, ResourceType.CostumeFragment];

    private static IDisposable? _pendingSave;

    private static PlayerLocalData Local => PlayerLocalData.Instance;

    /// <summary>Whether the item needs a red dot. Fragments need one as long as there are enough to combine.</summary>
    public static bool NeedsRedDot(IInventoryEntry entry) => entry switch
    {
        EquipmentPiece piece => Local.NewEquipment.Contains(piece.UId),
        _ => entry.GetResourceType() switch
        {
            ResourceType.Rune => Local.NewRunes.Contains(entry.GetId()),
            ResourceType.Costume => Local.NewCostumes.Contains(entry.GetId()),
            ResourceType.ItemSelect or ResourceType.ChestItem =>
                Local.NewItems.TryGetValue((int)entry.GetResourceType(), out var ids) && ids.Contains(entry.GetId()),
            var type => FragmentCosts.IsFragment(type) && HasEnoughFragments(type, entry.GetId(), entry.GetAmount()),
        },
    };

    /// <summary>Whether any item in the tab needs a red dot.</summary>
    public static bool HasRedDots(InventoryTab tab) => tab switch
    {
        InventoryTab.Equipment => Local.NewEquipment.Count > 0 && DataAccountPlayer.PlayerInventory?.Equipments.Exists(NeedsRedDot) == true,
        InventoryTab.Rune => Local.NewRunes.Any(rune => IsInBag(ResourceType.Rune, rune)),
        InventoryTab.Costume => Local.NewCostumes.Any(costume => IsInBag(ResourceType.Costume, costume)),
        _ => Local.NewItems.Any(kind => kind.Value.Exists(id => IsInBag((ResourceType)kind.Key, id))) || CanCombineAny(),
    };

    /// <summary>Whether there is a new costume that one of the player's heroes can wear.</summary>
    public static bool HasNewCostumeForOwnHero() => Local.NewCostumes.Count > 0
        && DataAccountPlayer.PlayerHeroes?.Heroes.Exists(static hero => GetNewCostumes(hero.HeroId).Count > 0) == true;

    /// <summary>New costumes for a hero.</summary>
    public static List<Resource> GetNewCostumes(int heroId) => [.. Local.NewCostumes.Distinct()
        .Where(costume => ItemRecords.Find(ResourceType.Costume, costume)?.RequiredHeroId == heroId && IsInBag(ResourceType.Costume, costume))
        .Select(costume => new Resource(ResourceType.Costume, costume, 1))];

    /// <summary>Marks an item as new.</summary>
    public static void Add(IInventoryEntry entry)
    {
        if (NeedsRedDot(entry)) return;
        var (type, id) = (entry.GetResourceType(), entry.GetId());
        if (entry is EquipmentPiece piece) Local.NewEquipment.Add(piece.UId);
        else if (type == ResourceType.Rune) Local.NewRunes.Add(id);
        else if (type == ResourceType.Costume) Local.NewCostumes.Add(id);
        else if (type is ResourceType.ItemSelect or ResourceType.ChestItem) Local.MarkItemNew((int)type, id);
        else return;
        ScheduleSave();
    }

    /// <summary>Removes the red dot after the player has looked at the item.</summary>
    public static void Clear(IInventoryEntry entry)
    {
        var (type, id) = (entry.GetResourceType(), entry.GetId());
        if (!NeedsRedDot(entry) || FragmentCosts.IsFragment(type)) return;
        if (entry is EquipmentPiece piece) Local.NewEquipment.Remove(piece.UId);
        else if (type == ResourceType.Rune) Local.NewRunes.Remove(id);
        else if (type == ResourceType.Costume) Local.NewCostumes.Remove(id);
        else Local.UnmarkItemNew((int)type, id);
        ScheduleSave();
    }

    /// <summary>Removes all red dots of a tab when the player leaves it.</summary>
    public static void Clear(InventoryTab tab)
    {
        switch (tab)
        {
            case InventoryTab.Equipment: Local.NewEquipment.Clear(); break;
            case InventoryTab.Rune: Local.NewRunes.Clear(); break;
            case InventoryTab.Costume: Local.NewCostumes.Clear(); break;
            default: Local.NewItems.Clear(); break;
        }
        ScheduleSave();
    }

    /// <summary>Whether the item is still in the bag. It may have been sold or used since it was marked as new.</summary>
    private static bool IsInBag(ResourceType type, int id) => DataAccountPlayer.PlayerInventory?.Has(new Resource(type, id, 1)) == true;

    private static bool CanCombineAny()
    {
        if (DataAccountPlayer.PlayerInventory is not { } bag) return false;
        foreach (var type in FragmentTypes)
            foreach (var (id, count) in bag.GetCounts(type)!)
                if (HasEnoughFragments(type, id, count))
                    return true;
        return false;
    }

    private static bool HasEnoughFragments(ResourceType type, int id, long count) =>
        FragmentCosts.GetRequiredCount(ItemHelper.GetRarity(type, id)) is > 0 and var required && count >= required
        // Each costume can be made only once.
        && (type != ResourceType.CostumeFragment || !IsInBag(ResourceType.Costume, id));

    private static void ScheduleSave()
    {
        _pendingSave?.Dispose();
        _pendingSave = R3.ObservableSubscribeExtensions.Subscribe(
            World.Streams.Timer(SaveDelaySeconds, isRealTime: true), _ => Local.Save());
    }
}
