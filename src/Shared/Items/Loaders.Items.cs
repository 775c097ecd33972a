/*
 * Binds the paths of item, pet and expedition sheets to the classes that parse their rows, as
 * static loaders shared by the whole program. Several sheets parse into the same class, so there
 * the compiler can't catch a mix-up: only the path decides which data a loader yields.
 */
namespace Eightfold;

public static partial class Loaders
{
    public static readonly Loader<ItemRecords> Runes = new("conf/item/rune");
    /// <summary>
    /// Filled by rarity: a later row replaces an earlier one of the same rarity, and a rarity
    /// without a row has a gain and need of 0.
    /// </summary>
    public static readonly Loader<ItemEnhanceData> ItemEnhanceData = new("conf/item/item_enhance");
    public static readonly Loader<ItemRecords> EnhanceCrystals = new("conf/item/enhance_crystal");
    public static readonly Loader<ItemRecords> Costumes = new("conf/item/costume");
    /// <summary>
    /// The path has a slot for a cluster number; with the fallback id 0 it becomes
    /// conf/item/cluster_0/item_select.
    /// </summary>
    public static readonly Loader<ItemRecords> ItemSelects = new("conf/item/cluster_{0}/item_select") { FallbackId = 0 };
    public static readonly Loader<ItemRecords> ChestItems = new("conf/item/chest_item");
    public static readonly Loader<FragmentCosts> FragmentCosts = new("conf/item/fragment_required");
    public static readonly Loader<InventorySlotData> InventorySlotData = new("conf/item/inventory_slot");
    public static readonly Loader<ItemRecords> Equipment = new("conf/item/item_collection");
    public static readonly Loader<ItemRecords> RandomFragments = new("conf/item/fragment_item");
    public static readonly Loader<ItemRecords> Avatars = new("conf/item/avatar");
    public static readonly Loader<ItemRecords> RandomItems = new("conf/item/random_item");
    /// <summary>
    /// ItemRecord.LootTableId refers to a table in here, so the ids in both sheets have to match.
    /// </summary>
    public static readonly Loader<LootTables> LootTables = new("conf/item/cluster_{0}/rate_pack") { FallbackId = 0 };
    /// <summary>
    /// Has the same type as BonusRanges but reads another sheet, so swapping the two still
    /// compiles.
    /// </summary>
    public static readonly Loader<BonusRanges> MainStatRanges = new("conf/item/main_opt");
    public static readonly Loader<BonusRanges> BonusRanges = new("conf/item/sub_opt");
    public static readonly Loader<BonusRates> BonusRates = new("conf/item/sub_opt_rate");
    public static readonly Loader<CountProbabilities> BonusCountChances = new("conf/item/opt_rate");
    public static readonly Loader<CountProbabilities> SocketCountChances = new("conf/item/socket_rate");
    public static readonly Loader<AwakenData> AwakenData = new("conf/item/awaken_data");
    /// <summary>
    /// The sheet needs at least one row, because loading takes the minimum of the level column, and
    /// Min throws on an empty list.
    /// </summary>
    public static readonly Loader<ItemFuseMaterials> ItemFuseMaterials = new("conf/item/item_fuse_material");
    public static readonly Loader<RuneCosts> RuneCosts = new("conf/item/rune_price");
    public static readonly Loader<RerollCosts> BonusRerollCosts = new("conf/item/reset_opt_data");
    public static readonly Loader<RerollCosts> AwakeningRerollCosts = new("conf/item/reset_awaken_data");
    public static readonly Loader<RerollCosts> ValueRerollCosts = new("conf/item/reset_value_item_data");
    public static readonly Loader<ItemRecords> PetRecords = new("conf/pet/pet_collections");
    public static readonly Loader<ItemRecords> PetEggs = new("conf/pet/pet_egg/pet_egg_collections");
    public static readonly Loader<ItemRecords> PetFood = new("conf/pet/upgrade/food_pets");
    public static readonly Loader<ItemRecords> RandomExpeditionMaps = new("conf/event_expedition/item_map_random");
    public static readonly Loader<ItemRecords> ExpeditionMaps = new("conf/event_expedition/event_expedition_item_map");
}
