/*
 * Ties the path of each pet configuration sheet to the class that parses it, so that callers get a
 * typed table. Loaders repeats these paths, so a moved sheet must change in both.
 */
namespace Eightfold;

public static partial class AssetPaths
{
    public static readonly AssetPath<PetPassiveSkills> PetPassiveSkills = new("conf/pet/pet_passive_skills");
    public static readonly AssetPath<BonusRanges> PetBonusRanges = new("conf/pet/pet_opt_data");
    public static readonly AssetPath<InventorySlotData> PetBagSlots = new("conf/pet/pet_inventory_slot");
    public static readonly AssetPath<LootTables> PetLootTables = new("conf/pet/pet_rate_pack_collections");
    /// <summary>
    /// The {0} is a placeholder, as each kind of pet has its own level table.
    /// </summary>
    public static readonly AssetPath<PetLevelTable> PetLevels = new("conf/pet/pet_{0}/pet_data");
    public static readonly AssetPath<PetFeedingCosts> PetFeedingCosts = new("conf/pet/upgrade/pet_cost_upgrade");
    public static readonly AssetPath<PetSalePrices> PetSalePrices = new("conf/pet/upgrade/pet_sell_price");
}
