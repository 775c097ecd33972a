/*
 * Maps the tables of the shop and of its special offers to the types that parse them. Each field
 * pairs a path with an asset type, whose LoadData turns the rows of the table into objects. Code
 * passes a field to the rule book's Get and receives the parsed asset, as PlayerAds does with
 * HomeAdRewards. The type argument must therefore fit the columns at the path, since the compiler
 * can't check a string against them. The fields are static and are initialized in the order in
 * which they're written.
 */
namespace Eightfold;

public static partial class AssetPaths
{
    public static readonly AssetPath<PackCollection> HeroPacks = new("conf/shop_data/hero_shop");
    public static readonly AssetPath<PackCollection> ShopFirstPurchaseData = new("conf/shop_data/shop_first_purchase");
    public static readonly AssetPath<PackCollection> ShopCurrencyData = new("conf/shop_data/shop_currency");
    public static readonly AssetPath<PackCollection> ShopSkipTicketData = new("conf/shop_data/shop_skip_ticket");
    public static readonly AssetPath<PackCollection> BundlePacks = new("conf/shop_data/shop_bundle");
    public static readonly AssetPath<RewardTrack> VipPointRewards = new("conf/shop_data/shop_accumulate");
    public static readonly AssetPath<PackCollection> CostumePacks = new("conf/shop_data/shop_costume");
    /// <summary>
    /// In the type argument, ShopChests means the asset class, not this field. GetChest returns the
    /// first chest with an id, so a second row with the same id would never be found by it.
    /// </summary>
    public static readonly AssetPath<ShopChests> ShopChests = new("conf/shop_data/shop_gacha");
    /// <summary>
    /// The highest milestone of a chest sets the length of its cycle. With milestones 10 and 50,
    /// going from 5 claimed points to 60 earns 10 and 50, then 10 again from the remaining 10
    /// points.
    /// </summary>
    public static readonly AssetPath<ChestDrawRewards> ChestDrawRewards = new("conf/shop_data/gacha_progress_data");
    public static readonly AssetPath<RewardTrack> GrowthFundRewards = new("conf/shop_data/shop_growth");
    /// <summary>
    /// Reads the same table as GrowthFundRewards, but as packs. It must stay below that field,
    /// whose Path would otherwise not be set yet when this initializer runs.
    /// </summary>
    public static readonly AssetPath<PackCollection> GrowthFundPacks = new(GrowthFundRewards.Path);
    public static readonly AssetPath<PackCollection> ShopPetTabGemData = new("conf/shop_data/shop_pet_tab_gem");
    public static readonly AssetPath<PackCollection> ShopPetTabIapData = new("conf/shop_data/shop_pet_tab_iap");
    public static readonly AssetPath<PackCollection> DailyBundleData = new("conf/shop_data/shop_daily_bundle");
    public static readonly AssetPath<PackCollection> WeeklyBundleData = new("conf/shop_data/shop_weekly_bundle");
    public static readonly AssetPath<PackCollection> HeroCoinShopData = new("conf/shop_data/shop_hero_coin");
    public static readonly AssetPath<PackCollection> ShopPremiumCard = new("conf/shop_data/shop_subscription");
    public static readonly AssetPath<WishListSizeData> WishListSizeData = new("conf/shop_data/wishlist_weapon_gacha");
    public static readonly AssetPath<PackCollection> LifetimePacks = new("conf/shop_data/shop_life_time_pack");
    public static readonly AssetPath<PackCollection> LifetimePackGifts = new("conf/shop_data/shop_life_time_reward_pack");
    public static readonly AssetPath<PackCollection> SkipAdPackData = new("conf/special_offer/skip_ad_pack");
    public static readonly AssetPath<PackCollection> FlashSaleData = new("conf/special_offer/flash_sale");
    public static readonly AssetPath<PackCollection> SpecialOfferData = new("conf/special_offer/special_offer");
    public static readonly AssetPath<PackCollection> StarterPackData = new("conf/special_offer/starter_pack");
    public static readonly AssetPath<PackCollection> StarterPack2Data = new("conf/special_offer/starter_pack_2");
    /// <summary>
    /// The path contains a {0} placeholder, so it stands for a family of tables, one for each
    /// variant of the A/B test, with 0 as the fallback id. OfferVariant takes the ids from the
    /// first column that exists among pack_id, group and id.
    /// </summary>
    public static readonly AssetPath<OfferVariant> ConfigStarterPack2Data = new("conf/special_offer/config_starter_pack_2_{0}")
    {
        AbTest = AbTest.StarterPack2, FallbackId = 0
    };
    public static readonly AssetPath<OfferVariant> ConfigFlashSale3Data = new("conf/special_offer/config_flash_sale_3_{0}")
    {
        AbTest = AbTest.FlashSale3, FallbackId = 0
    };
    public static readonly AssetPath<OfferVariant> ConfigFullSetOfferData = new("conf/special_offer/config_full_set_offer_{0}")
    {
        AbTest = AbTest.FullSetOffer, FallbackId = 0
    };
    public static readonly AssetPath<PackCollection> FlashSale3Data = new("conf/special_offer/flash_sale_3_packs");
    public static readonly AssetPath<PackCollection> FirstPurchaseData = new("conf/special_offer/first_purchase");
    public static readonly AssetPath<PackCollection> FullSetOfferData = new("conf/full_set_offer_data/full_set_offer_pack");
    public static readonly AssetPath<PackCollection> StarterPackSkinData = new("conf/starter_pack_skin_data/starter_pack_skin");
    public static readonly AssetPath<PackCollection> StarterWeaponData = new("conf/starter_weapon_data/starter_weapon");
    public static readonly AssetPath<RewardTrack> StarterWeaponCheckinData = new("conf/starter_weapon_data/starter_weapon_checkin");
    public static readonly AssetPath<PackCollection> HeroWeaponOfferData = new("conf/hero_weapon_offer_data/hero_weapon_offer_pack");
    public static readonly AssetPath<PackCollection> DailyEnhanceData = new("conf/daily_enhance_data/daily_enhance_pack");
    /// <summary>
    /// The number of steps decides when PlayerAds may restart: with 3 steps, the third claim makes
    /// a restart possible, which sets the claimed count back to 0.
    /// </summary>
    public static readonly AssetPath<RewardTrack> HomeAdRewards = new("conf/ads/home_ads");
}
