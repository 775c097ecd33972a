/*
 * Declares one static row per kind of pack, each joining a pack table, the request codes for
 * paying and the rules for selling it. A row holds no player state: its delegates read and write
 * the buyer's account whenever the shop code calls them. Before a purchase, the table decides what
 * is on sale, then IsSoldOut and Limits decide what is left. Afterwards, the counts rise by pack
 * id and OnPurchase records the rest, often the very value that IsSoldOut or a start time reads. A
 * purchase in one row can also open another, as starter packs do for hero weapons and skins.
 */
namespace Eightfold;

/// <summary>Packs of the shop and of the offers.</summary>
public sealed partial record PurchaseFamily
{
    /// <summary>
    /// Shares CurrencyDailyBought with SkipTickets. The counts are kept by pack id alone, so an id
    /// used in both tables would use up one common limit. A Limit below 1 means unlimited.
    /// </summary>
    public static readonly PurchaseFamily Currency = new(
        Loaders.ShopCurrencyData, OpCode.SHOP_PURCHASE_CURRENCY_PACK, OpCode.SHOP_BUY_CURRENCY_BY_MONEY, OpCode.SHOP_WATCH_ADS)
    {
        Limits = [new(buyer => buyer.Shop.CurrencyDailyBought, pack => pack.Limit)], TotalBought = shop => shop.CountCurrencyBought,
        AdPlacement = CurrencyAdPlacement,
    };
    public static readonly PurchaseFamily SkipTickets = new(
        Loaders.ShopSkipTicketData, OpCode.SHOP_BUY_CURRENCY_SKIP_TICKET, OpCode.SHOP_BUY_CURRENCY_BY_MONEY, OpCode.SHOP_WATCH_ADS)
    {
        Limits = [new(buyer => buyer.Shop.CurrencyDailyBought, pack => pack.Limit)], TotalBought = shop => shop.SkipTicketBought,
        AdPlacement = CurrencyAdPlacement,
    };
    /// <summary>
    /// Ends as soon as the player has more purchases than uncounted ones: 2 purchases with 2
    /// uncounted keep the offer, a third that counts ends it. Owning a single hero or costume from
    /// the pack ends it too.
    /// </summary>
    public static readonly PurchaseFamily FirstPurchase = new(Loaders.ShopFirstPurchaseData, OpCode.SHOP_PURCHASE_FIRST_TIME_PACK)
    {
        IsSoldOut = (buyer, pack) => buyer.Account.Get<PlayerStatistics>().PurchaseCount > buyer.Shop.UncountedPurchases || pack.Rewards.Exists(buyer.Owns),
        Wire = new ClaimWire(IdWidth.Int),
    };
    public static readonly PurchaseFamily Bundles = new(Loaders.ShopBundlesData, OpCode.SHOP_PURCHASE_BUNDLE_PACK)
    {
        Limits = [new(buyer => buyer.Shop.BundleDailyBought, pack => pack.Limit)],
    };
    /// <summary>
    /// Counts in the same dictionary as Bundles, so pack ids must differ between the two tables.
    /// </summary>
    public static readonly PurchaseFamily DailyBundles = new(Loaders.DailyBundleData, OpCode.SHOP_PURCHASE_BUNDLE_PACK, OpCode.SHOP_PURCHASE_BUNDLE_PACK)
    {
        Limits = [new(buyer => buyer.Shop.BundleDailyBought, pack => pack.Limit)],
    };
    /// <summary>
    /// Must stay above SegmentPacks, which copies this row: static fields are initialized in
    /// textual order, and the copy would otherwise start from null. The copy keeps these Limits, so
    /// both rows count in BundleWeeklyBought.
    /// </summary>
    public static readonly PurchaseFamily WeeklyBundles = new(
        Loaders.WeeklyBundleData, OpCode.SHOP_PURCHASE_WEEKLY_BUNDLE_PACK, OpCode.SHOP_PURCHASE_WEEKLY_BUNDLE_PACK)
    {
        Limits = [new(buyer => buyer.Shop.BundleWeeklyBought, pack => pack.Limit)],
    };

    /// <summary>Weekly packs that are only for players who have never paid, or only for those who have.</summary>
    public static readonly PurchaseFamily SegmentPacks = WeeklyBundles with
    {
        Packs = new PermanentPacks(Loaders.WeeklyBundleData, pack => pack.TypeUser != TypeUser.Default), StoreRequest = OpCode.PURCHASE_SEGMENT_PACK,
        ShopRequest = null,
    };
    /// <summary>
    /// Has neither Limits nor IsSoldOut, so a card can be bought again while it is still running.
    /// </summary>
    public static readonly PurchaseFamily SubscriptionCards = new(Loaders.ShopPremiumCard, OpCode.SHOP_PURCHASE_SUBSCRIPTION_PACK)
    {
        SendsDailyMail = true,
        OnPurchase = (buyer, pack) =>
        {
            // Duration is in seconds and only whole days count: 2592000 seconds add 30 days, and a
            // remainder is dropped.
            buyer.Shop.AddSubscriptionDay(pack.Id, (int)(pack.Duration / TimeHelper.SecondsInDay));
            // Once set, the flag survives the purchase of a card that doesn't skip ads; a plain
            // assignment would clear it.
            buyer.Shop.IsSkipAds |= pack.IsSkipAds;
        },
    };
    /// <summary>
    /// One flag serves the whole table: OnPurchase sets it, and IsSoldOut then closes each pack,
    /// whichever was bought.
    /// </summary>
    public static readonly PurchaseFamily Lifetime = new(Loaders.LifeTimePack, OpCode.SHOP_PURCHASE_LIFETIME_PACK)
    {
        IsSoldOut = (buyer, _) => buyer.Lifetime.BoughtState, OnPurchase = (buyer, _) => buyer.Lifetime.BoughtState = true, SendsDailyMail = true,
    };
    public static readonly PurchaseFamily GrowthFund = new(Loaders.ShopGrowthFundPack, OpCode.SHOP_PURCHASE_GROWTH_PACK)
    {
        IsSoldOut = (buyer, _) => buyer.Shop.IsGrowthBought, OnPurchase = (buyer, _) => buyer.Shop.IsGrowthBought = true,
        Wire = new ClaimWire(IdWidth.Int, IdWidth.Int) { IsIdBeforeRewards = true },
    };
    /// <summary>
    /// Sold out only when the player owns every reward, so a pack with one missing costume stays
    /// available. Owns is false for anything but heroes and costumes, so a pack that also holds
    /// other items doesn't sell out this way.
    /// </summary>
    public static readonly PurchaseFamily Costumes = new(Loaders.ShopCostumeData, OpCode.SHOP_PURCHASE_SKIN_PACK, OpCode.SHOP_BUY_SKIN)
    {
        IsSoldOut = (buyer, pack) => pack.Rewards.TrueForAll(buyer.Owns), NeedsConfirmation = true,
    };
    public static readonly PurchaseFamily HeroCoins = new(Loaders.HeroCoinShopData, ShopRequest: OpCode.SHOP_BUY_HERO_COIN_PACK)
    {
        IsSoldOut = (buyer, pack) => pack.Rewards.TrueForAll(buyer.Owns), NeedsBagSpace = true, NeedsConfirmation = true,
    };
    /// <summary>
    /// Both limits apply, and the smaller remainder wins: with 2 left today and 1 left this week, 1
    /// can be bought. A purchase raises both counts.
    /// </summary>
    public static readonly PurchaseFamily Pets = new(Loaders.ShopPetTabGemData, ShopRequest: OpCode.SHOP_BUY_PET_GEM_PACK)
    {
        Limits = [new(buyer => buyer.Shop.PetGemBoughtDaily, pack => pack.Limit), new(buyer => buyer.Shop.PetGemBoughtWeekly, pack => pack.WeeklyLimit)],
        AdPlacement = pack => $"watch_ads_pet_gem_{pack.Id}",
    };
    public static readonly PurchaseFamily PetEggs = new(Loaders.ShopPetTabIapData, OpCode.SHOP_PURCHASE_PET_IAP_PACK);
    /// <summary>
    /// A negative Group means no offer. The start is then 0, so the end is just Duration, a time
    /// long past, and nothing is on sale.
    /// </summary>
    public static readonly PurchaseFamily StarterPacks = new(
        new PersonalOfferPacks(Loaders.StarterPackData,
            (_, buyer) => buyer.Account.Get<PlayerStarterPack>() is { Group: >= 0 } offer ? offer.TimeStartPack : 0),
        OpCode.STARTER_PACK_PURCHASE)
    {
        IsSoldOut = (buyer, pack) => buyer.Account.Get<PlayerStarterPack>().BoughtIds.Contains(pack.Id) || pack.Rewards.Exists(buyer.Owns),
        OnPurchase = (buyer, pack) =>
        {
            // IsSoldOut reads this list; without the entry, a pack with no hero or costume could
            // be bought again.
            buyer.Account.Get<PlayerStarterPack>().BoughtIds.Add(pack.Id);
            // A new hero needs a weapon and a costume: their offers start now.
            foreach (var hero in pack.Rewards.Where(reward => reward.Type == TypeResources.Hero))
            {
                buyer.Account.Get<PlayerHeroWeaponOffer>().Begin(hero.Id, buyer.Rules.Now);
                buyer.Account.Get<PlayerStarterPackSkin>().Begin(hero.Id, buyer.Rules.Now);
            }
        },
    };
    /// <summary>
    /// Only packs for heroes in ListHeroIdBought have a start time. TimeStart is one value for all
    /// these heroes, unlike in HeroWeapons, which keeps one per hero.
    /// </summary>
    public static readonly PurchaseFamily StarterSkins = new(
        new PersonalOfferPacks(Loaders.StarterPackSkinData, (pack, buyer) =>
            buyer.Account.Get<PlayerStarterPackSkin>() is var offer && offer.ListHeroIdBought.Contains(pack.HeroId) ? offer.TimeStart : 0),
            OpCode.STARTER_PACK_SKIN_PURCHASE)
    {
        // The limit is fixed at 1 for each pack, whatever the table says. A costume obtained
        // elsewhere closes its pack too.
        Limits = [new(buyer => buyer.Account.Get<PlayerStarterPackSkin>().BoughtState, _ => 1)], IsSoldOut = (buyer, pack) => pack.Rewards.Exists(buyer.Owns),
    };
    public static readonly PurchaseFamily HeroWeapons = new(
        new PersonalOfferPacks(Loaders.HeroWeaponOfferData,
            (pack, buyer) => buyer.Account.Get<PlayerHeroWeaponOffer>().PacksTimeStart.GetValueOrDefault(pack.HeroId)),
        OpCode.HERO_WEAPON_OFFER_PURCHASE)
    {
        Limits = [new(buyer => buyer.Account.Get<PlayerHeroWeaponOffer>().PacksBought, _ => 1)],
    };
    public static readonly PurchaseFamily DailyEnhance = new(
        new PersonalOfferPacks(Loaders.DailyEnhanceData, (_, buyer) => buyer.Account.Get<PlayerDailyEnhanceOffer>().TimeStart),
            OpCode.DAILY_ENHANCE_OFFER_PURCHASE)
    {
        Limits = [new(buyer => buyer.Account.Get<PlayerDailyEnhanceOffer>().PacksBought, _ => 1)],
    };
    /// <summary>
    /// PackIds maps a pack id to its start time. The entry is both the time window and the stock,
    /// so removing it on purchase ends the sale at once.
    /// </summary>
    public static readonly PurchaseFamily FlashSales = new(
        new PersonalOfferPacks(Loaders.FlashSaleData, (pack, buyer) => buyer.Account.Get<PlayerFlashSale>().PackIds.GetValueOrDefault(pack.Id)),
        OpCode.FLASH_SALE_PURCHASE)
    {
        IsSoldOut = (buyer, pack) => !buyer.Account.Get<PlayerFlashSale>().PackIds.ContainsKey(pack.Id),
        OnPurchase = (buyer, pack) => buyer.Account.Get<PlayerFlashSale>().PackIds.Remove(pack.Id),
        PurchaseEvents = (AnalyticsEvents.PurchaseFlashSale, AnalyticsEvents.FreeFlashSale),
    };

    /// <summary>
    /// The line-up applies only on the client. The server goes through the whole table, where packs
    /// without a start time drop out as expired.
    /// </summary>
    public static readonly PurchaseFamily SpecialOffers = new(
        new PersonalOfferPacks(Loaders.SpecialOfferData, (pack, buyer) => buyer.Account.Get<PlayerSpecialOffer>().PackActiveTime.GetValueOrDefault(pack.Id))
            // In the order in which the offers have opened.
            { LineUp = new(buyer => buyer.Account.Get<PlayerSpecialOffer>().PackActiveTime.Keys, pack => pack.Id) },
        OpCode.SPECIAL_OFFER_PURCHASE)
    {
        // A start time of 0 counts like a missing entry.
        IsSoldOut = (buyer, pack) => buyer.Account.Get<PlayerSpecialOffer>().PackActiveTime.GetValueOrDefault(pack.Id) == 0 || pack.Rewards.Exists(buyer.Owns),
        OnPurchase = (buyer, pack) => buyer.Account.Get<PlayerSpecialOffer>().ClaimPurchaseSpecialOffer(pack.Id),
    };
    /// <summary>
    /// Start times and line-up go by group, so one id brings in all packs of that group. If store
    /// packs 11 and 12 form a group, buying 11 sells out 12 as well, while the group's video pack
    /// keeps its own Limit. The search covers the whole table, so packs outside the player's
    /// variant count too.
    /// </summary>
    public static readonly PurchaseFamily FlashSales3 = new(
        new PersonalOfferPacks(Loaders.FlashSale3Data, (pack, buyer) => buyer.Account.Get<PlayerFlashSale3>().OpenState.GetValueOrDefault(pack.Group))
            { LineUp = new(Loaders.ConfigFlashSale3Data, pack => pack.Group) },
        OpCode.FLASH_SALE_3_PURCHASE, OpCode.FLASH_SALE_3_PURCHASE)
    {
        Warning = "flash_sale_pop_up",
        // Of each group, the player can buy one pack, and get one for a video.
        IsSoldOut = (buyer, pack) => pack.PaymentMethod == PaymentMethod.Store && buyer.Rules.Get(Loaders.FlashSale3Data).Packs.Exists(
            other => other.Group == pack.Group && other.PaymentMethod == PaymentMethod.Store
                && buyer.Account.Get<PlayerFlashSale3>().BoughtState.Of(other.Id) > 0),
        Limits = [new(buyer => buyer.Account.Get<PlayerFlashSale3>().BoughtState, pack => pack.Limit)], AdPlacement = pack => $"flashale_3_{pack.Id}",
        PurchaseEvents = (AnalyticsEvents.PurchaseFlashSale, AnalyticsEvents.FreeFlashSale),
    };
    public static readonly PurchaseFamily StarterPacks2 = new(
        new PersonalOfferPacks(Loaders.StarterPack2Data, (_, buyer) => buyer.Account.Get<PlayerStarterPack2>().TimeStart)
        {
            LineUp = new(Loaders.ConfigStarterPack2Data, pack => pack.Id)
        },
        OpCode.STARTER_PACK_2_PURCHASE)
    {
        // A purchase removes the choice, so a pack with a Limit of 2 needs a new one before it is
        // bought again.
        Limits = [new(buyer => buyer.Account.Get<PlayerStarterPack2>().BoughtIds, pack => pack.Limit)],
        Selection = new PackSelection(OpCode.STARTER_PACK_2_ITEM_SELECT,
            buyer => buyer.Account.Get<PlayerStarterPack2>().ItemSelected) { IsClearedByPurchase = true },
    };
    /// <summary>
    /// The variant number is itself the pack id; an unknown one becomes 0. Client can't be null
    /// here, because LineUp asks for ids only when there is a client.
    /// </summary>
    public static readonly PurchaseFamily StarterWeapons = new(
        new PersonalOfferPacks(Loaders.StarterWeaponData, (_, buyer) => buyer.Account.Get<PlayerStarterWeapon>().TimeStart)
            {
                LineUp = new(
                    buyer => [buyer.Rules.Get(Loaders.StarterWeaponData)
                        .GetPurchasePack(buyer.Client!.VariantOf(RemoteConfigParam.TestingPriceStarterWeaponInfo))?.Id ?? 0],
                    pack => pack.Id)
            },
        OpCode.STARTER_WEAPON_PURCHASE)
    {
        // The flag ignores the pack, so buying one price variant closes the others.
        IsSoldOut = (buyer, _) => buyer.Account.Get<PlayerStarterWeapon>().IsBought,
        OnPurchase = (buyer, _) => buyer.Account.Get<PlayerStarterWeapon>().Buy(buyer.Rules.Now),
    };
    /// <summary>
    /// Has no end time: a pack shows once its hero is unlocked and its campaign stage is passed.
    /// </summary>
    public static readonly PurchaseFamily FullSets = new(
        new EligiblePacks(Loaders.FullSetOfferData, new(Loaders.ConfigFullSetOfferData, pack => pack.Id), (pack, buyer) =>
            buyer.Account.Heroes.IsUnlock(pack.HeroId) && buyer.Account.Get<PlayerCampaign>().IsPassStage(pack.Condition.ConditionValue)),
            OpCode.FULL_SET_OFFER_PURCHASE)
    {
        Limits = [new(buyer => buyer.Account.Get<PlayerFullSetOffer>().BoughtState, _ => 1)],
        PurchaseEvents = (AnalyticsEvents.PurchaseFullSet, AnalyticsEvents.PurchaseFullSet),
    };
    /// <summary>
    /// Adds whole days like the subscription cards: 604800 seconds give 7.
    /// </summary>
    public static readonly PurchaseFamily SkipAdPacks = new(Loaders.SkipAdPackData, OpCode.SKIP_AD_OFFER_PURCHASE)
    {
        OnPurchase = (buyer, pack) => buyer.Account.Get<PlayerSkipAdOffer>().Add(pack.Id, (int)(pack.Duration / TimeHelper.SecondsInDay)),
    };

    /// <summary>
    /// Ids are a byte wide here, so one above 255 wouldn't fit.
    /// </summary>
    public static readonly PurchaseFamily Heroes = new(Loaders.InAppPurchaseHero, OpCode.HERO_PURCHASE)
    {
        IsSoldOut = (buyer, pack) => pack.Rewards.TrueForAll(buyer.Owns), Wire = new ClaimWire(IdWidth.Byte, IdWidth.Byte) { IsIdBeforeRewards = true },
    };

    /// <summary>
    /// Names the placement after the first reward's currency, so packs of the same currency share
    /// one. The order of rewards in the table matters, and a pack without rewards would throw.
    /// </summary>
    private static string CurrencyAdPlacement(PurchasePack pack) => $"shop_currency_{(MoneyType)pack.Rewards[0].Id}";
}
