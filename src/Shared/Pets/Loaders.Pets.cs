/*
 * Pairs pet sheets with the table types that hold their rows, under the same paths as AssetPaths.
 */
namespace Eightfold;

public static partial class Loaders
{
    public static readonly Loader<PetPassiveSkills> PetPassiveSkills = new("conf/pet/pet_passive_skills");
    public static readonly Loader<BonusRanges> PetBonusRanges = new("conf/pet/pet_opt_data");
    public static readonly Loader<InventorySlotData> PetInventorySlotData = new("conf/pet/pet_inventory_slot");
    public static readonly Loader<LootTables> PetLootTables = new("conf/pet/pet_rate_pack_collections");
    /// <summary>
    /// A template rather than a finished path: {0} varies by kind of pet.
    /// </summary>
    public static readonly Loader<PetLevelTable> PetLevels = new("conf/pet/pet_{0}/pet_data");
    public static readonly Loader<PetFeedingCosts> PetFeedingCosts = new("conf/pet/upgrade/pet_cost_upgrade");
    /// <summary>
    /// One sheet supplies both the prices by rarity and the factors by level.
    /// </summary>
    public static readonly Loader<PetSalePrices> PetSalePrices = new("conf/pet/upgrade/pet_sell_price");
}
