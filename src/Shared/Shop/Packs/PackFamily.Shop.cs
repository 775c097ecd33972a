/*
 * Defines how each group of packs is sold, as static records that hold delegates instead of player
 * data, so one definition serves all players. CheckAvailability combines the start times or
 * conditions in the pack table with Limits and IsPurchaseBlocked, and RecordPurchase raises the
 * counts and then runs OnPurchase. The state lies in the player's shop and offer records, and some
 * families count in the same dictionary. Take the result of RewardsOf before calling
 * RecordPurchase, because that call changes the counts and choices which RewardsOf reads.
 */
namespace Eightfold;

/// <summary>Packs of the shop and of the offers.</summary>
public sealed partial record PackFamily
{
    /// <summary>
    /// Counts today's purchases in the same dictionary as SkipTickets, by pack id, so an id that
    /// occurs in both tables would use up both limits. The lifetime counts are separate; they
    /// decide whether a pack's bonus is still due.
    /// </summary>
    public static readonly PackFamily Currency = new(
        AssetPaths.ShopCurrencyData, OpCode.SHOP_PURCHASE_CURRENCY_PACK, OpCode.SHOP_BUY_CURRENCY_BY_MONEY, OpCode.SHOP_WATCH_ADS)
    {
        Limits = [new(player => player.Shop.CurrencyPackPurchasesToday, pack => pack.MaxPurchases)],
        TotalPurchaseCounts = shop => shop.TotalCurrencyPackPurchases,
        AdPlacement = CurrencyAdPlacement,
    };
    /// <summary>
    /// Differs from Currency in the table, the store request and the lifetime counts. A first
    /// ticket pack therefore still earns its bonus after any number of currency packs.
    /// </summary>
    public static readonly PackFamily SkipTickets = new(
        AssetPaths.ShopSkipTicketData, OpCode.SHOP_BUY_CURRENCY_SKIP_TICKET, OpCode.SHOP_BUY_CURRENCY_BY_MONEY, OpCode.SHOP_WATCH_ADS)
    {
        Limits = [new(player => player.Shop.CurrencyPackPurchasesToday, pack => pack.MaxPurchases)],
        TotalPurchaseCounts = shop => shop.TotalSkipTicketPackPurchases,
        AdPlacement = CurrencyAdPlacement,
    };
    /// <summary>
    /// RecordPurchase raises PurchasesIgnoredByFirstOffer for store purchases that don't end this
    /// offer. With a PurchaseCount of 2, both ignored, 2 &gt; 2 is false and the offer stays; at 3
    /// against 2 it is gone. Owning a single one of the rewards also blocks the pack.
    /// </summary>
    public static readonly PackFamily FirstPurchase = new(AssetPaths.ShopFirstPurchaseData, OpCode.SHOP_PURCHASE_FIRST_TIME_PACK)
    {
        IsPurchaseBlocked = (player, pack) =>
            player.Account.Get<PlayerStatistics>().PurchaseCount > player.Shop.PurchasesIgnoredByFirstOffer || pack.Rewards.Exists(player.Owns),
        MessageFormat = new ClaimFormat(IdWidth.Int),
    };
    /// <summary>
    /// Has no ShopRequest, so RequestFor returns null for a free, ad or game currency pack in this
    /// table, and CheckAvailability reports it as not found.
    /// </summary>
    public static readonly PackFamily Bundles = new(AssetPaths.BundlePacks, OpCode.SHOP_PURCHASE_BUNDLE_PACK)
    {
        Limits = [new(player => player.Shop.BundlePurchasesToday, pack => pack.MaxPurchases)],
    };
    /// <summary>
    /// Shares BundlePurchasesToday with Bundles, so pack ids must differ between the two tables for
    /// the limits to stay independent. Its ShopRequest also covers packs for an ad, since AdRequest
    /// is null.
    /// </summary>
    public static readonly PackFamily DailyBundles = new(AssetPaths.DailyBundleData, OpCode.SHOP_PURCHASE_BUNDLE_PACK, OpCode.SHOP_PURCHASE_BUNDLE_PACK)
    {
        Limits = [new(player => player.Shop.BundlePurchasesToday, pack => pack.MaxPurchases)],
    };
    /// <summary>
    /// Must stay above SegmentPacks, which copies it: static fields are initialized in textual
    /// order, and the copy would otherwise start from null.
    /// </summary>
    public static readonly PackFamily WeeklyBundles = new(
        AssetPaths.WeeklyBundleData, OpCode.SHOP_PURCHASE_WEEKLY_BUNDLE_PACK, OpCode.SHOP_PURCHASE_WEEKLY_BUNDLE_PACK)
    {
        Limits = [new(player => player.Shop.WeeklyBundlePurchases, pack => pack.MaxPurchases)],
    };

    /// <summary>Weekly packs that are only for players who have never paid, or only for those who have.</summary>
    public static readonly PackFamily SegmentPacks = WeeklyBundles with
    {
        Packs = new PermanentPacks(AssetPaths.WeeklyBundleData, pack => pack.Segment != CustomerSegment.Default), StoreRequest = OpCode.PURCHASE_SEGMENT_PACK,
        ShopRequest = null,
    };
    /// <summary>
    /// Without Limits or a block, a card can be bought again while it still runs; the days of each
    /// purchase are added.
    /// </summary>
    public static readonly PackFamily SubscriptionCards = new(AssetPaths.ShopPremiumCard, OpCode.SHOP_PURCHASE_SUBSCRIPTION_PACK)
    {
        SendsDailyMail = true,
        OnPurchase = (player, pack) =>
        {
            // The division drops a started day: 2,592,000 seconds give 30 days, 100,000 seconds
            // give 1.
            player.Shop.AddSubscriptionDays(pack.Id, (int)(pack.Duration / TimeHelper.SecondsInDay));
            // The |= keeps the flag once it is set, so a later card without SkipsAds doesn't take
            // it away.
            player.Shop.SkipsAds |= pack.SkipsAds;
        },
    };
    /// <summary>
    /// The flag belongs to the player and not to a pack, so buying one pack of this table blocks
    /// all of them.
    /// </summary>
    public static readonly PackFamily LifetimePacks = new(AssetPaths.LifetimePacks, OpCode.SHOP_PURCHASE_LIFETIME_PACK)
    {
        IsPurchaseBlocked = (player, _) => player.LifetimePack.IsBought, OnPurchase = (player, _) => player.LifetimePack.IsBought = true, SendsDailyMail = true,
    };
    /// <summary>
    /// Putting the id before the rewards makes HasShortStoreResponse true: the response to a store
    /// payment then carries ids only.
    /// </summary>
    public static readonly PackFamily GrowthFund = new(AssetPaths.GrowthFundPacks, OpCode.SHOP_PURCHASE_GROWTH_PACK)
    {
        IsPurchaseBlocked = (player, _) => player.Shop.IsGrowthFundBought, OnPurchase = (player, _) => player.Shop.IsGrowthFundBought = true,
        MessageFormat = new ClaimFormat(IdWidth.Int, IdWidth.Int) { IsIdBeforeRewards = true },
    };
    /// <summary>
    /// TrueForAll keeps a pack on sale until the player owns every reward in it, whereas Exists in
    /// other families blocks at the first one. A pack with an empty reward list would count as
    /// owned.
    /// </summary>
    public static readonly PackFamily Costumes = new(AssetPaths.CostumePacks, OpCode.SHOP_PURCHASE_SKIN_PACK, OpCode.SHOP_BUY_SKIN)
    {
        IsPurchaseBlocked = (player, pack) => pack.Rewards.TrueForAll(player.Owns), NeedsConfirmation = true,
    };
    public static readonly PackFamily HeroCoins = new(AssetPaths.HeroCoinShopData, ShopRequest: OpCode.SHOP_BUY_HERO_COIN_PACK)
    {
        IsPurchaseBlocked = (player, pack) => pack.Rewards.TrueForAll(player.Owns), NeedsBagSpace = true, NeedsConfirmation = true,
    };
    /// <summary>
    /// Each purchase raises both counts, and the smaller remainder applies. With 3 a day and 10 a
    /// week, 1 bought today and 9 this week leave min(2, 1) = 1. A maximum below 1 is skipped.
    /// </summary>
    public static readonly PackFamily PetShop = new(AssetPaths.ShopPetTabGemData, ShopRequest: OpCode.SHOP_BUY_PET_GEM_PACK)
    {
        Limits = [new(player => player.Shop.PetPackPurchasesToday, pack => pack.MaxPurchases),
            new(player => player.Shop.PetPackPurchasesThisWeek, pack => pack.MaxWeeklyPurchases)],
        AdPlacement = pack => $"watch_ads_pet_gem_{pack.Id}",
    };
    public static readonly PackFamily PetEggs = new(AssetPaths.ShopPetTabIapData, OpCode.SHOP_PURCHASE_PET_IAP_PACK);
    /// <summary>
    /// A group below 0 yields the start time 0, the same value as for an offer that hasn't begun.
    /// </summary>
    public static readonly PackFamily StarterPacks = new(
        new PersonalOfferPacks(AssetPaths.StarterPackData,
            (_, player) => player.Account.Get<PlayerStarterPack>() is { AbTestGroup: >= 0 } offer ? offer.StartTime : 0),
        OpCode.STARTER_PACK_PURCHASE)
    {
        IsPurchaseBlocked = (player, pack) => player.Account.Get<PlayerStarterPack>().BoughtPackIds.Contains(pack.Id) || pack.Rewards.Exists(player.Owns),
        OnPurchase = (player, pack) =>
        {
            player.Account.Get<PlayerStarterPack>().BoughtPackIds.Add(pack.Id);
            // A new hero needs a weapon and a costume: their offers start now.
            foreach (var hero in pack.Rewards.Where(reward => reward.Type == ResourceType.Hero))
            {
                player.Account.Get<PlayerHeroWeaponOffer>().Begin(hero.Id, player.Rules.Now);
                // StartTime is one value for all heroes in this record, so a new hero also
                // restarts the costume offers of earlier heroes. The weapon offers keep a start
                // time for each hero.
                player.Account.Get<PlayerStarterPackSkin>().Begin(hero.Id, player.Rules.Now);
            }
        },
    };
    /// <summary>
    /// Packs of heroes that aren't in HeroIds get the start time 0; all others share the one
    /// StartTime.
    /// </summary>
    public static readonly PackFamily StarterCostumes = new(
        new PersonalOfferPacks(AssetPaths.StarterPackSkinData, (pack, player) =>
            player.Account.Get<PlayerStarterPackSkin>() is var offer && offer.HeroIds.Contains(pack.HeroId) ? offer.StartTime : 0),
            OpCode.STARTER_PACK_SKIN_PURCHASE)
    {
        // The fixed 1 allows a single purchase of each pack, whatever MaxPurchases says in the
        // table.
        Limits = [new(player => player.Account.Get<PlayerStarterPackSkin>().PurchaseCounts, _ => 1)],
        IsPurchaseBlocked = (player, pack) => pack.Rewards.Exists(player.Owns),
    };
    /// <summary>
    /// Start times are stored by hero id, so packs are matched by HeroId and not by their own id. A
    /// hero without an entry gets 0.
    /// </summary>
    public static readonly PackFamily HeroWeapons = new(
        new PersonalOfferPacks(AssetPaths.HeroWeaponOfferData,
            (pack, player) => player.Account.Get<PlayerHeroWeaponOffer>().StartTimes.GetValueOrDefault(pack.HeroId))
            {
                // The latest offer comes first, because the screen opens with it.
                LineUp = new(
                    player => [.. player.Account.Get<PlayerHeroWeaponOffer>().StartTimes.OrderByDescending(start => start.Value).Select(start => start.Key)],
                    pack => pack.HeroId)
            },
        OpCode.HERO_WEAPON_OFFER_PURCHASE)
    {
        Limits = [new(player => player.Account.Get<PlayerHeroWeaponOffer>().PurchaseCounts, _ => 1)],
    };
    /// <summary>
    /// One start time serves the whole table, so these packs open together, while purchases are
    /// still counted for each pack.
    /// </summary>
    public static readonly PackFamily EnhanceOffers = new(
        new PersonalOfferPacks(AssetPaths.DailyEnhanceData, (_, player) => player.Account.Get<PlayerDailyEnhanceOffer>().StartTime),
            OpCode.DAILY_ENHANCE_OFFER_PURCHASE)
    {
        Limits = [new(player => player.Account.Get<PlayerDailyEnhanceOffer>().PurchaseCounts, _ => 1)],
    };
    public static readonly PackFamily FlashSales = new(
        new PersonalOfferPacks(AssetPaths.FlashSaleData, (pack, player) => player.Account.Get<PlayerFlashSale>().StartTimes.GetValueOrDefault(pack.Id)),
        OpCode.FLASH_SALE_PURCHASE)
    {
        // The entry in StartTimes is the right to buy: a purchase removes it, which blocks the
        // pack until a new entry is added. No count is needed.
        IsPurchaseBlocked = (player, pack) => !player.Account.Get<PlayerFlashSale>().StartTimes.ContainsKey(pack.Id),
        OnPurchase = (player, pack) => player.Account.Get<PlayerFlashSale>().StartTimes.Remove(pack.Id),
        PurchaseAnalytics = (AnalyticsEvents.PurchaseFlashSale, AnalyticsEvents.FreeFlashSale),
    };

    public static readonly PackFamily SpecialOffers = new(
        new PersonalOfferPacks(AssetPaths.SpecialOfferData, (pack, player) => player.Account.Get<PlayerSpecialOffer>().OpeningTimes.GetValueOrDefault(pack.Id))
            // Sorted by the time when the offers were opened.
            { LineUp = new(player => player.Account.Get<PlayerSpecialOffer>().OpeningTimes.Keys, pack => pack.Id) },
        OpCode.SPECIAL_OFFER_PURCHASE)
    {
        // Close keeps the key and stores 0, so the value has to be tested and not ContainsKey. A
        // missing key also reads as 0, and both cases are blocked.
        IsPurchaseBlocked = (player, pack) =>
            player.Account.Get<PlayerSpecialOffer>().OpeningTimes.GetValueOrDefault(pack.Id) == 0 || pack.Rewards.Exists(player.Owns),
        OnPurchase = (player, pack) => player.Account.Get<PlayerSpecialOffer>().Close(pack.Id),
    };
    /// <summary>
    /// Start times are stored by GroupId, so a group opens as a whole. If store packs 1 and 2 and
    /// ad pack 3 form a group, buying 1 blocks 1 and 2, even with a higher MaxPurchases, while 3
    /// depends on its own limit only.
    /// </summary>
    public static readonly PackFamily GroupedFlashSales = new(
        new PersonalOfferPacks(AssetPaths.FlashSale3Data, (pack, player) => player.Account.Get<PlayerFlashSale3>().StartTimes.GetValueOrDefault(pack.GroupId))
            { LineUp = new(AssetPaths.ConfigFlashSale3Data, pack => pack.GroupId) },
        OpCode.FLASH_SALE_3_PURCHASE, OpCode.FLASH_SALE_3_PURCHASE)
    {
        ConfirmationKey = "flash_sale_pop_up",
        // In each group, the player can buy one pack in the store, and get another one for watching an ad.
        IsPurchaseBlocked = (player, pack) => pack.PaymentMethod == PaymentMethod.Store && player.Rules.Get(AssetPaths.FlashSale3Data).Packs.Exists(
            other => other.GroupId == pack.GroupId && other.PaymentMethod == PaymentMethod.Store
                && player.Account.Get<PlayerFlashSale3>().PurchaseCounts.GetValueOrDefault(other.Id) > 0),
        Limits = [new(player => player.Account.Get<PlayerFlashSale3>().PurchaseCounts, pack => pack.MaxPurchases)],
        AdPlacement = pack => $"flashale_3_{pack.Id}",
        PurchaseAnalytics = (AnalyticsEvents.PurchaseFlashSale, AnalyticsEvents.FreeFlashSale),
    };
    public static readonly PackFamily SelectableStarterPacks = new(
        new PersonalOfferPacks(AssetPaths.StarterPack2Data, (_, player) => player.Account.Get<PlayerStarterPack2>().StartTime)
        {
            LineUp = new(AssetPaths.ConfigStarterPack2Data, pack => pack.Id)
        },
        OpCode.STARTER_PACK_2_PURCHASE)
    {
        // RecordPurchase raises the count before it looks at the choice. With a maximum of 2, the
        // first purchase leaves 1 and clears the choice, so the player chooses again; the second
        // leaves 0 and keeps it, so that SelectedItemsOf can still return the items.
        Limits = [new(player => player.Account.Get<PlayerStarterPack2>().PurchaseCounts, pack => pack.MaxPurchases)],
        Selection = new PackSelection(OpCode.STARTER_PACK_2_ITEM_SELECT,
            player => player.Account.Get<PlayerStarterPack2>().SelectedPositions) { IsClearedByPurchase = true },
    };
    /// <summary>
    /// The line-up holds just the pack whose id equals the player's price variant, or id 0 if the
    /// table has none. It reads player.Client, which must be set wherever the line-up is evaluated.
    /// </summary>
    public static readonly PackFamily StarterWeapons = new(
        new PersonalOfferPacks(AssetPaths.StarterWeaponData, (_, player) => player.Account.Get<PlayerStarterWeapon>().OfferStartTime)
            {
                LineUp = new(
                    player => [player.Rules.Get(AssetPaths.StarterWeaponData)
                        .GetPurchasePack(player.Client!.VariantOf(AbTest.StarterWeaponPrice))?.Id ?? 0],
                    pack => pack.Id)
            },
        OpCode.STARTER_WEAPON_PURCHASE)
    {
        // One flag covers all price variants, so buying one blocks the others. Buy also sets
        // LastClaimTime to 0, which makes the first daily reward claimable on the day of purchase.
        IsPurchaseBlocked = (player, _) => player.Account.Get<PlayerStarterWeapon>().IsBought,
        OnPurchase = (player, _) => player.Account.Get<PlayerStarterWeapon>().Buy(player.Rules.Now),
    };
    /// <summary>
    /// Has no start time: a pack is eligible while its hero is unlocked and its campaign stage
    /// cleared, both evaluated from the account.
    /// </summary>
    public static readonly PackFamily FullSets = new(
        new EligiblePacks(AssetPaths.FullSetOfferData, new(AssetPaths.ConfigFullSetOfferData, pack => pack.Id), (pack, player) =>
            player.Account.Heroes.IsUnlocked(pack.HeroId) && player.Account.Get<PlayerCampaign>().HasClearedStage(pack.Condition.ConditionValue)),
            OpCode.FULL_SET_OFFER_PURCHASE)
    {
        Limits = [new(player => player.Account.Get<PlayerFullSetOffer>().PurchaseCounts, _ => 1)],
        PurchaseAnalytics = (AnalyticsEvents.PurchaseFullSet, AnalyticsEvents.PurchaseFullSet),
    };
    /// <summary>
    /// Passes whole days on, like SubscriptionCards, and sets no limit on repeated purchases.
    /// </summary>
    public static readonly PackFamily SkipAdPacks = new(AssetPaths.SkipAdPackData, OpCode.SKIP_AD_OFFER_PURCHASE)
    {
        OnPurchase = (player, pack) => player.Account.Get<PlayerSkipAdOffer>().Add(pack.Id, (int)(pack.Duration / TimeHelper.SecondsInDay)),
    };

    /// <summary>
    /// Covers heroes paid for in the store only. Purchases for a game currency go through
    /// HeroPacks.Buy, which reads the same table.
    /// </summary>
    public static readonly PackFamily Heroes = new(AssetPaths.HeroPacks, OpCode.HERO_PURCHASE)
    {
        IsPurchaseBlocked = (player, pack) => pack.Rewards.TrueForAll(player.Owns),
        MessageFormat = new ClaimFormat(IdWidth.Byte, IdWidth.Byte) { IsIdBeforeRewards = true },
    };

    /// <summary>
    /// Names the placement after the currency of the first reward, so packs with the same currency
    /// share a name. The pack needs at least one reward, and the first must be a currency.
    /// </summary>
    private static string CurrencyAdPlacement(PurchasePack pack) => $"shop_currency_{(MoneyType)pack.Rewards[0].Id}";
}
