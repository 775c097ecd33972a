namespace Eightfold;

public static partial class Loaders
{
    public static readonly Loader<ItemRecords> Runes = new("conf/item/rune");
    public static readonly Loader<ItemEnhanceData> ItemEnhanceData = new("conf/item/item_enhance");
    public static readonly Loader<ItemRecords> EnhanceCrystals = new("conf/item/enhance_crystal");
    public static readonly Loader<ItemRecords> Costumes = new("conf/item/costume");
    public static readonly Loader<ItemRecords> ItemSelects = new("conf/item/cluster_{0}/item_select") { Fallback = 0 };
    public static readonly Loader<ItemRecords> ChestItems = new("conf/item/chest_item");
    public static readonly Loader<FragmentCosts> FragmentCosts = new("conf/item/fragment_required");
    public static readonly Loader<InventorySlotData> InventorySlotData = new("conf/item/inventory_slot");
    public static readonly Loader<ItemRecords> ItemCollection = new("conf/item/item_collection");
    public static readonly Loader<ItemRecords> FragmentItemDataAsset = new("conf/item/fragment_item");
    public static readonly Loader<ItemRecords> AvatarData = new("conf/item/avatar");
    public static readonly Loader<ItemRecords> RandomItemDataAsset = new("conf/item/random_item");
    public static readonly Loader<ItemRatePacks> ItemRatePacks = new("conf/item/cluster_{0}/rate_pack") { Fallback = 0 };
    public static readonly Loader<OptRanges> MainOpts = new("conf/item/main_opt");
    public static readonly Loader<OptRanges> SubOpts = new("conf/item/sub_opt");
    public static readonly Loader<OptionRates> OptionRates = new("conf/item/sub_opt_rate");
    public static readonly Loader<NumberRates> OptionCountRates = new("conf/item/opt_rate");
    public static readonly Loader<NumberRates> SocketCountRates = new("conf/item/socket_rate");
    public static readonly Loader<AwakenData> AwakenData = new("conf/item/awaken_data");
    public static readonly Loader<ItemFuseMaterials> ItemFuseMaterials = new("conf/item/item_fuse_material");
    public static readonly Loader<RunesRarityInfo> RunePrices = new("conf/item/rune_price");
    public static readonly Loader<ResetOptDataAsset> ResetOptDataAsset = new("conf/item/reset_opt_data");
    public static readonly Loader<ResetOptDataAsset> ResetAwakenDataAsset = new("conf/item/reset_awaken_data");
    public static readonly Loader<ResetOptDataAsset> ResetValueItemDataAsset = new("conf/item/reset_value_item_data");
    public static readonly Loader<ItemRecords> PetCollectionDataAsset = new("conf/pet/pet_collections");
    public static readonly Loader<ItemRecords> PetEggCollectionDataAsset = new("conf/pet/pet_egg/pet_egg_collections");
    public static readonly Loader<ItemRecords> FoodPetDataAsset = new("conf/pet/upgrade/food_pets");
    public static readonly Loader<ItemRecords> EventExpeditionItemMapRandomData = new("conf/event_expedition/item_map_random");
    public static readonly Loader<ItemRecords> EventExpeditionItemMapData = new("conf/event_expedition/event_expedition_item_map");
}
