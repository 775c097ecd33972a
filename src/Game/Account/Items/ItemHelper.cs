namespace Eightfold;

/// <summary>Rarity of items, with its colours, frames and names.</summary>
public static class ItemHelper
{
    private static readonly string[] RarityColors = ["D2D2D2", "D2D2D2", "C0FF45", "89EDFF", "FF4BF9", "FF8C0D", "FF6215"];

    private static readonly string[] RarityBackgrounds = ["373737", "373737", "2F4A1E", "1F4254", "4C2257", "5A3310", "5E2414"];

    /// <summary>Rarity of an item; <see cref="RarityType.None"/> for resources without a rarity, such as currencies.</summary>
    public static RarityType GetRarity(ResourceType type, int id) =>
        type == ResourceType.EnhanceCrystal ? (RarityType)id : ItemRecords.Find(type, id)?.Rarity ?? RarityType.None;

    /// <summary>
    /// Whether both entries are the same item. Items without a unique id are compared by type and id: stackable ones,
    /// and previews of pets, which are created again for each view.
    /// </summary>
    public static bool IsSame(IInventoryEntry a, IInventoryEntry b)
    {
        return a.Equals(b) || HasNoUniqueId(a) && HasNoUniqueId(b) && (a.GetResourceType(), a.GetId()) == (b.GetResourceType(), b.GetId());

        static bool HasNoUniqueId(IInventoryEntry item) => item is Resource or Pet { UId: 0 };
    }

    /// <summary>Whether selling or consuming the item needs a confirmation: its rarity is unique or higher, or the player has upgraded it.</summary>
    public static bool IsValuable(IInventoryEntry item) =>
        GetRarity(item.GetResourceType(), item.GetId()) >= RarityType.Unique || IsUpgraded(item);

    /// <summary>Whether the gear is awakened, or the gear or pet has reached the level that unlocks its first bonus.</summary>
    public static bool IsUpgraded(IInventoryEntry item) =>
        item is EquipmentPiece { IsAwakened: true } || GetLevel(item) >= StatFormatter.GetRequiredLevel(0);

    /// <summary>Returns the item with a count of 1 if it is stackable.</summary>
    public static IInventoryEntry WithSingleCount(IInventoryEntry item) =>
        item is IHasUId ? item : new Resource(item.GetResourceType(), item.GetId(), 1);

    /// <summary>Level of gear or a pet; 0 for items without levels.</summary>
    public static int GetLevel(IInventoryEntry item) => (item as EquipmentPiece)?.Level ?? (item as Pet)?.Level ?? 0;

    /// <summary>Name in the colour of the rarity, as rich text, with the level.</summary>
    public static string GetTitle(IInventoryEntry item)
    {
        var (type, id, level) = (item.GetResourceType(), item.GetId(), GetLevel(item));
        return $"<color=#{GetRarityColorHex(GetRarity(type, id))}>{ItemTexts.GetName(type, id)}</color>{(level > 0 ? $" +{level}" : "")}";
    }

    /// <summary>Localized name of a rarity; empty for <see cref="RarityType.None"/>.</summary>
    public static string GetRarityName(RarityType rarity) => rarity == RarityType.None ? "" : rarity.ToString().ToLowerInvariant().Localize();

    public static Color GetRarityColor(RarityType rarity) => Color.Hex("#" + GetRarityColorHex(rarity));

    /// <summary>Background colour for item names of this rarity.</summary>
    public static Color GetRarityBackgroundColor(RarityType rarity) =>
        Color.Hex("#" + RarityBackgrounds[(uint)rarity < RarityBackgrounds.Length ? (int)rarity : 0]);

    /// <summary>Whether the bag contains gear, or a costume, that the hero can wear in this slot.</summary>
    public static bool HasEquipableItem(int heroId, EquipmentType slot) => DataAccountPlayer.PlayerInventory is { } bag && (slot == EquipmentType.Skin
        ? bag.Costumes.Exists(costumeId => ItemRecords.Find(ResourceType.Costume, costumeId)?.CanBeWornBy(heroId, slot) == true)
        : bag.Equipments.Exists(piece => piece.ItemInfo?.CanBeWornBy(heroId, slot) == true));

    /// <summary>Pets that can hatch from the egg, most likely first.</summary>
    public static IReadOnlyList<Resource> GetHatchablePets(ItemRecord egg) =>
        AssetPaths.PetLootTables.Get()![egg.LootTableId]?.GetAllItems() ?? egg.Rewards;

    /// <summary>Whether the hero has an empty slot for which the bag contains gear.</summary>
    public static bool HasFillableSlot(PlayerHero hero)
    {
        for (var slot = EquipmentType.Weapon; slot < EquipmentType.Skin; slot++)
            if (hero.GetCurrentEquipment((int)slot) is null && HasEquipableItem(hero.HeroId, slot)) return true;
        return false;
    }

    /// <summary>Number of worn pieces of a set. An equipped pet counts as one more piece of any set.</summary>
    public static int CountSetPieces(int setId, Dictionary<int, EquipmentPiece> worn, bool hasPet) =>
        worn.Values.Count(piece => ItemRecords.Find(ResourceType.Equipment, piece.Id)?.SetId == setId) + (hasPet ? 1 : 0);

    public static string GetSlotName(EquipmentType type) => $"place_{type}".ToLowerInvariant().Localize();

    /// <summary>Name of the fragments that can be combined into a costume or into gear for this slot.</summary>
    public static string GetFragmentTypeName(EquipmentType type, bool isCostume) => (isCostume ? "fragment_costume" : type switch
    {
        EquipmentType.Weapon => "fragment_weapon",
        EquipmentType.Helm => "fragment_helm",
        EquipmentType.Armor => "fragment_armor",
        EquipmentType.Boots => "fragment_boots",
        EquipmentType.Capes => "fragment_wings",
        EquipmentType.Amulet => "fragment_amulet",
        EquipmentType.Rings => "fragment_ring",
        _ => "fragment_random",
    }).Localize();

    /// <summary>Colour of a rarity for rich text: six hex digits, without "#".</summary>
    public static string GetRarityColorHex(RarityType rarity) => RarityColors[(uint)rarity < RarityColors.Length ? (int)rarity : 0];

    /// <summary>Item frame in the colour of the rarity.</summary>
    public static Sprite? GetFrame(RarityType rarity) => World.Assets.Sprite($"common/frame_{Math.Max(1, (int)rarity)}");
}
