/*
 * Gives the item, pet and expedition tables typed paths, each pairing a location with the type
 * that its content is loaded as. One type can serve many tables: ItemRecords covers runes,
 * equipment, pets and maps alike, so the compiler won't notice if two such paths are swapped. No
 * field uses another, so their order is free.
 */
namespace Eightfold;

public static partial class AssetPaths
{
    public static readonly AssetPath<ItemRecords> Runes = new("conf/item/rune");
    public static readonly AssetPath<ItemEnhanceData> ItemEnhanceData = new("conf/item/item_enhance");
    public static readonly AssetPath<ItemRecords> EnhanceCrystals = new("conf/item/enhance_crystal");
    public static readonly AssetPath<ItemRecords> Costumes = new("conf/item/costume");
    /// <summary>
    /// The path has a place for a cluster id; with the fallback id 0 it becomes
    /// conf/item/cluster_0/item_select.
    /// </summary>
    public static readonly AssetPath<ItemRecords> ItemChoiceBoxes = new("conf/item/cluster_{0}/item_select") { FallbackId = 0 };
    public static readonly AssetPath<ItemRecords> ChestItems = new("conf/item/chest_item");
    public static readonly AssetPath<FragmentCosts> FragmentCosts = new("conf/item/fragment_required");
    public static readonly AssetPath<InventorySlotData> InventorySlotData = new("conf/item/inventory_slot");
    public static readonly AssetPath<ItemRecords> Equipment = new("conf/item/item_collection");
    public static readonly AssetPath<ItemRecords> RandomFragments = new("conf/item/fragment_item");
    public static readonly AssetPath<ItemRecords> Avatars = new("conf/item/avatar");
    public static readonly AssetPath<ItemRecords> RandomItems = new("conf/item/random_item");
    public static readonly AssetPath<LootTables> LootTables = new("conf/item/cluster_{0}/rate_pack") { FallbackId = 0 };
    /// <summary>
    /// Ids in this table are equipment slots, while those in BonusRanges below are bonus ids.
    /// </summary>
    public static readonly AssetPath<BonusRanges> MainStatRanges = new("conf/item/main_opt");
    public static readonly AssetPath<BonusRanges> BonusRanges = new("conf/item/sub_opt");
    public static readonly AssetPath<BonusRates> BonusRates = new("conf/item/sub_opt_rate");
    public static readonly AssetPath<CountDistribution> BonusCountChances = new("conf/item/opt_rate");
    public static readonly AssetPath<CountDistribution> SocketCountChances = new("conf/item/socket_rate");
    /// <summary>
    /// The loader replaces "awaken_data" in this path to find awaken_steps and awaken_value beside
    /// it, so the name must stay in the path. If one of the three sheets can't be read, nothing is
    /// loaded.
    /// </summary>
    public static readonly AssetPath<AwakenData> AwakenData = new("conf/item/awaken_data");
    public static readonly AssetPath<ItemFuseMaterials> ItemFuseMaterials = new("conf/item/item_fuse_material");
    public static readonly AssetPath<RuneCosts> RuneCosts = new("conf/item/rune_price");
    public static readonly AssetPath<RerollCosts> BonusRerollCosts = new("conf/item/reset_opt_data");
    public static readonly AssetPath<RerollCosts> AwakeningRerollCosts = new("conf/item/reset_awaken_data");
    public static readonly AssetPath<RerollCosts> ValueRerollCosts = new("conf/item/reset_value_item_data");
    public static readonly AssetPath<ItemRecords> PetRecords = new("conf/pet/pet_collections");
    public static readonly AssetPath<ItemRecords> PetEggs = new("conf/pet/pet_egg/pet_egg_collections");
    public static readonly AssetPath<ItemRecords> PetFood = new("conf/pet/upgrade/food_pets");
    public static readonly AssetPath<ItemRecords> RandomExpeditionMaps = new("conf/event_expedition/item_map_random");
    public static readonly AssetPath<ItemRecords> ExpeditionMaps = new("conf/event_expedition/event_expedition_item_map");
}
