/*
 * Declares typed loaders for the tables of the shop and of its special offers. Each one joins a
 * path to the asset class that interprets its rows, and many tables share PackCollection because
 * they're all read as lists of packs. AssetPaths holds the same paths in its own strings, partly
 * under other field names, so moving a table means changing both classes. Initialization follows
 * the written order, which matters where one loader takes its path from another.
 */
namespace Eightfold;

public static partial class Loaders
{
    public static readonly Loader<PackCollection> HeroPacks = new("conf/shop_data/hero_shop");
    public static readonly Loader<PackCollection> ShopFirstPurchaseData = new("conf/shop_data/shop_first_purchase");
    public static readonly Loader<PackCollection> ShopCurrencyData = new("conf/shop_data/shop_currency");
    public static readonly Loader<PackCollection> ShopSkipTicketData = new("conf/shop_data/shop_skip_ticket");
    public static readonly Loader<PackCollection> ShopBundlesData = new("conf/shop_data/shop_bundle");
    public static readonly Loader<RewardTrack> VipPointRewards = new("conf/shop_data/shop_accumulate");
    public static readonly Loader<PackCollection> ShopCostumeData = new("conf/shop_data/shop_costume");
    /// <summary>
    /// Each row becomes a ShopChest with two alternative prices per draw size, the one from the
    /// first_ columns coming before the regular one. An empty event column makes the chest
    /// permanent.
    /// </summary>
    public static readonly Loader<ShopChests> ShopGacha = new("conf/shop_data/shop_gacha");
    /// <summary>
    /// Rows are grouped by gacha_id and then by progress_milestone, so several rows with the same
    /// pair add their rewards to one milestone. A chest without rows has no track, and FindTrack
    /// returns null for it.
    /// </summary>
    public static readonly Loader<ChestDrawRewards> ChestDrawRewards = new("conf/shop_data/gacha_progress_data");
    public static readonly Loader<RewardTrack> GrowthFundRewards = new("conf/shop_data/shop_growth");
    /// <summary>
    /// Shares the path of GrowthFundRewards, so that one table yields both the reward track and the
    /// packs. Moving this line above that field would read Path before it's set.
    /// </summary>
    public static readonly Loader<PackCollection> ShopGrowthFundPack = new(GrowthFundRewards.Path);
    public static readonly Loader<PackCollection> ShopPetTabGemData = new("conf/shop_data/shop_pet_tab_gem");
    public static readonly Loader<PackCollection> ShopPetTabIapData = new("conf/shop_data/shop_pet_tab_iap");
    public static readonly Loader<PackCollection> DailyBundleData = new("conf/shop_data/shop_daily_bundle");
    public static readonly Loader<PackCollection> WeeklyBundleData = new("conf/shop_data/shop_weekly_bundle");
    public static readonly Loader<PackCollection> HeroCoinShopData = new("conf/shop_data/shop_hero_coin");
    public static readonly Loader<PackCollection> ShopPremiumCard = new("conf/shop_data/shop_subscription");
    /// <summary>
    /// Only the first row counts, and the table needs at least one, because LoadData reads rows[0]
    /// without checking.
    /// </summary>
    public static readonly Loader<WishListSizeData> WishListSizeData = new("conf/shop_data/wishlist_weapon_gacha");
    public static readonly Loader<PackCollection> LifetimePack = new("conf/shop_data/shop_life_time_pack");
    public static readonly Loader<PackCollection> LifetimePackGifts = new("conf/shop_data/shop_life_time_reward_pack");
    public static readonly Loader<PackCollection> SkipAdPackData = new("conf/special_offer/skip_ad_pack");
    public static readonly Loader<PackCollection> FlashSaleData = new("conf/special_offer/flash_sale");
    public static readonly Loader<PackCollection> SpecialOfferData = new("conf/special_offer/special_offer");
    public static readonly Loader<PackCollection> StarterPackData = new("conf/special_offer/starter_pack");
    public static readonly Loader<PackCollection> StarterPack2Data = new("conf/special_offer/starter_pack_2");
    public static readonly Loader<OfferVariant> ConfigStarterPack2Data = new("conf/special_offer/config_starter_pack_2_{0}")
    {
        AbTest = AbTest.StarterPack2, FallbackId = 0
    };
    public static readonly Loader<OfferVariant> ConfigFlashSale3Data = new("conf/special_offer/config_flash_sale_3_{0}")
    {
        AbTest = AbTest.FlashSale3, FallbackId = 0
    };
    /// <summary>
    /// As with the other two loaders that have a {0} in the path, the variant supplies only a list
    /// of ids. The packs themselves come from FullSetOfferData, which lies in a different folder.
    /// </summary>
    public static readonly Loader<OfferVariant> ConfigFullSetOfferData = new("conf/special_offer/config_full_set_offer_{0}")
    {
        AbTest = AbTest.FullSetOffer, FallbackId = 0
    };
    public static readonly Loader<PackCollection> FlashSale3Data = new("conf/special_offer/flash_sale_3_packs");
    public static readonly Loader<PackCollection> FirstPurchaseData = new("conf/special_offer/first_purchase");
    public static readonly Loader<PackCollection> FullSetOfferData = new("conf/full_set_offer_data/full_set_offer_pack");
    public static readonly Loader<PackCollection> StarterPackSkinData = new("conf/starter_pack_skin_data/starter_pack_skin");
    public static readonly Loader<PackCollection> StarterWeaponData = new("conf/starter_weapon_data/starter_weapon");
    public static readonly Loader<RewardTrack> StarterWeaponCheckinData = new("conf/starter_weapon_data/starter_weapon_checkin");
    public static readonly Loader<PackCollection> HeroWeaponOfferData = new("conf/hero_weapon_offer_data/hero_weapon_offer_pack");
    public static readonly Loader<PackCollection> DailyEnhanceData = new("conf/daily_enhance_data/daily_enhance_pack");
    /// <summary>
    /// PlayerAds compares its claimed count with the number of steps in this table, so adding steps
    /// delays the restart: after 4 claims, a track of 4 steps is complete, but one of 5 isn't.
    /// </summary>
    public static readonly Loader<RewardTrack> HomeAdsData = new("conf/ads/home_ads");
}
