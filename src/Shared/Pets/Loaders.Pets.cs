namespace Eightfold;

public static partial class Loaders
{
    public static readonly Loader<PetPassiveSkillDataAsset> PetPassiveSkillDataAsset = new("conf/pet/pet_passive_skills");
    public static readonly Loader<OptRanges> PetOptData = new("conf/pet/pet_opt_data");
    public static readonly Loader<InventorySlotData> PetInventorySlotData = new("conf/pet/pet_inventory_slot");
    public static readonly Loader<ItemRatePacks> PetRatePackCollectionDataAsset = new("conf/pet/pet_rate_pack_collections");
    public static readonly Loader<PetDataAsset> PetDataAsset = new("conf/pet/pet_{0}/pet_data");
    public static readonly Loader<PetCostUpgradeDataAsset> PetCostUpgradeDataAsset = new("conf/pet/upgrade/pet_cost_upgrade");
    public static readonly Loader<PetSellDataAsset> PetSellDataAsset = new("conf/pet/upgrade/pet_sell_price");
}
