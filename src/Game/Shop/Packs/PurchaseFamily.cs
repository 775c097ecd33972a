namespace Eightfold;

/// <summary>
/// A kind of pack: where its packs stand, what the server is asked for on each road of paying, how often one can be had, and
/// what a purchase changes. Client and server read the same row, so a pack is never sold for another price than was shown.
/// </summary>
/// <param name="Store">Asked for once the store has been paid.</param>
/// <param name="Shop">The same for money of the game or for nothing.</param>
/// <param name="Video">The same for a video; where it is missing, that of the shop serves.</param>
public sealed record PurchaseFamily(PackTable Packs, OpCode? Store = null, OpCode? Shop = null, OpCode? Video = null)
{
    public static readonly PurchaseFamily Currency = new(
        Loaders.ShopCurrencyData, OpCode.SHOP_PURCHASE_CURRENCY_PACK, OpCode.SHOP_BUY_CURRENCY_BY_MONEY, OpCode.SHOP_WATCH_ADS)
    {
        Limits = [new(buyer => buyer.Shop.CurrencyDailyBought, pack => pack.Limit)], Ever = shop => shop.CountCurrencyBought,
        VideoPlace = PlaceOfMoney,
    };
    public static readonly PurchaseFamily SkipTickets = new(
        Loaders.ShopSkipTicketData, OpCode.SHOP_BUY_CURRENCY_SKIP_TICKET, OpCode.SHOP_BUY_CURRENCY_BY_MONEY, OpCode.SHOP_WATCH_ADS)
    {
        Limits = [new(buyer => buyer.Shop.CurrencyDailyBought, pack => pack.Limit)], Ever = shop => shop.SkipTicketBought,
        VideoPlace = PlaceOfMoney,
    };
    public static readonly PurchaseFamily FirstPurchase = new(Loaders.ShopFirstPurchaseData, OpCode.SHOP_PURCHASE_FIRST_TIME_PACK)
    {
        IsHad = (buyer, pack) => pack.Rewards.Exists(buyer.Has),
    };
    public static readonly PurchaseFamily Bundles = new(Loaders.ShopBundlesData, OpCode.SHOP_PURCHASE_BUNDLE_PACK)
    {
        Limits = [new(buyer => buyer.Shop.BundleDailyBought, pack => pack.Limit)],
    };
    public static readonly PurchaseFamily DailyBundles = new(Loaders.DailyBundleData, OpCode.SHOP_PURCHASE_BUNDLE_PACK, OpCode.SHOP_PURCHASE_BUNDLE_PACK)
    {
        Limits = [new(buyer => buyer.Shop.BundleDailyBought, pack => pack.Limit)],
    };
    public static readonly PurchaseFamily WeeklyBundles = new(
        Loaders.WeeklyBundleData, OpCode.SHOP_PURCHASE_WEEKLY_BUNDLE_PACK, OpCode.SHOP_PURCHASE_WEEKLY_BUNDLE_PACK)
    {
        Limits = [new(buyer => buyer.Shop.BundleWeeklyBought, pack => pack.Limit)],
    };

    /// <summary>Those of the week that are only for players who have never paid, or only for the others.</summary>
    public static readonly PurchaseFamily SegmentPacks = WeeklyBundles with
    {
        Packs = new ShopPacks(Loaders.WeeklyBundleData, pack => pack.TypeUser != TypeUser.Default), Store = OpCode.PURCHASE_SEGMENT_PACK, Shop = null,
    };
    public static readonly PurchaseFamily Cards = new(Loaders.ShopPremiumCard, OpCode.SHOP_PURCHASE_SUBSCRIPTION_PACK)
    {
        BringsMail = true,
        Also = (buyer, pack) =>
        {
            buyer.Shop.AddSubscriptionDay(pack.Id, (int)(pack.Duration / TimeHelper.SecondsInDay));
            buyer.Shop.IsSkipAds |= pack.IsSkipAds;
        },
    };
    public static readonly PurchaseFamily Lifetime = new(Loaders.LifeTimePack, OpCode.SHOP_PURCHASE_LIFETIME_PACK)
    {
        IsHad = (buyer, _) => buyer.Lifetime.BoughtState, Also = (buyer, _) => buyer.Lifetime.BoughtState = true, BringsMail = true,
    };
    public static readonly PurchaseFamily Growth = new(Loaders.ShopGrowthFundPack, OpCode.SHOP_PURCHASE_GROWTH_PACK)
    {
        IsHad = (buyer, _) => buyer.Shop.IsGrowthBought, Also = (buyer, _) => buyer.Shop.IsGrowthBought = true,
    };
    public static readonly PurchaseFamily Costumes = new(Loaders.ShopCostumeData, OpCode.SHOP_PURCHASE_SKIN_PACK, OpCode.SHOP_BUY_SKIN)
    {
        IsHad = (buyer, pack) => pack.Rewards.TrueForAll(buyer.Has),
    };
    public static readonly PurchaseFamily HeroCoins = new(Loaders.HeroCoinShopData, Shop: OpCode.SHOP_BUY_HERO_COIN_PACK)
    {
        IsHad = (buyer, pack) => pack.Rewards.TrueForAll(buyer.Has), NeedsRoom = true, IsAskedAbout = true,
    };
    public static readonly PurchaseFamily Pets = new(Loaders.ShopPetTabGemData, Shop: OpCode.SHOP_BUY_PET_GEM_PACK)
    {
        Limits = [new(buyer => buyer.Shop.PetGemBoughtDaily, pack => pack.Limit), new(buyer => buyer.Shop.PetGemBoughtWeekly, pack => pack.WeeklyLimit)],
        VideoPlace = pack => $"watch_ads_pet_gem_{pack.Id}",
    };
    public static readonly PurchaseFamily Nests = new(Loaders.ShopPetTabIapData, OpCode.SHOP_PURCHASE_PET_IAP_PACK);
    public static readonly PurchaseFamily Arena = new(Loaders.ArenaShopData, Shop: OpCode.ARENA_SHOP_BUY, Video: OpCode.ARENA_SHOP_BUY)
    {
        Limits = [new(buyer => buyer.Account.Get<PlayerArena>().ShopHistory, pack => pack.Limit)], NeedsRoom = true, IsAskedAbout = true, VideoPlace = pack => $"arena_shop{pack.Id}",
        Also = (buyer, pack) =>
        {
            if (pack.Id == PlayerArena.PackAds) buyer.Account.Get<PlayerArena>().AdsShopDaily++;
        },
    };
    public static readonly PurchaseFamily Survival = new(Loaders.SurvivalShopData, Shop: OpCode.SURVIVAL_SHOP_BUY)
    {
        Limits = [new(buyer => buyer.Account.Get<PlayerSurvival>().ShopHistory, pack => pack.WeeklyLimit)], NeedsRoom = true,
    };

    public static readonly PurchaseFamily StarterPacks = new(
        new OfferPacks(Loaders.StarterPackData, (_, buyer) => buyer.Account.Get<PlayerStarterPack>() is { Group: >= 0 } offer ? offer.TimeStartPack : 0), OpCode.STARTER_PACK_PURCHASE)
    {
        IsHad = (buyer, pack) => buyer.Account.Get<PlayerStarterPack>().BoughtIds.Contains(pack.Id) || pack.Rewards.Exists(buyer.Has),
        Also = (buyer, pack) =>
        {
            buyer.Account.Get<PlayerStarterPack>().BoughtIds.Add(pack.Id);
            // Whoever comes with a pack needs something to fight with, and to wear.
            foreach (var hero in pack.Rewards.Where(reward => reward.Type == TypeResources.Hero))
            {
                buyer.Account.Get<PlayerHeroWeaponOffer>().Begin(hero.Id, buyer.Rules.Now);
                buyer.Account.Get<PlayerStarterPackSkin>().Begin(hero.Id, buyer.Rules.Now);
            }
        },
    };
    public static readonly PurchaseFamily StarterSkins = new(
        new OfferPacks(Loaders.StarterPackSkinData, (pack, buyer) =>
            buyer.Account.Get<PlayerStarterPackSkin>() is var offer && offer.ListHeroIdBought.Contains(pack.HeroId) ? offer.TimeStart : 0), OpCode.STARTER_PACK_SKIN_PURCHASE)
    {
        Limits = [new(buyer => buyer.Account.Get<PlayerStarterPackSkin>().BoughtState, _ => 1)],
    };
    public static readonly PurchaseFamily HeroWeapons = new(
        new OfferPacks(Loaders.HeroWeaponOfferData, (pack, buyer) => buyer.Account.Get<PlayerHeroWeaponOffer>().PacksTimeStart.GetValueOrDefault(pack.HeroId)),
        OpCode.HERO_WEAPON_OFFER_PURCHASE)
    {
        Limits = [new(buyer => buyer.Account.Get<PlayerHeroWeaponOffer>().PacksBought, _ => 1)],
    };
    public static readonly PurchaseFamily DailyEnhance = new(
        new OfferPacks(Loaders.DailyEnhanceData, (_, buyer) => buyer.Account.Get<PlayerDailyEnhanceOffer>().TimeStart), OpCode.DAILY_ENHANCE_OFFER_PURCHASE)
    {
        Limits = [new(buyer => buyer.Account.Get<PlayerDailyEnhanceOffer>().PacksBought, _ => 1)],
    };
    public static readonly PurchaseFamily FlashSales = new(
        new OfferPacks(Loaders.FlashSaleData, (pack, buyer) => buyer.Account.Get<PlayerFlashSale>().PackIds.GetValueOrDefault(pack.Id)), OpCode.FLASH_SALE_PURCHASE)
    {
        Also = (buyer, pack) => buyer.Account.Get<PlayerFlashSale>().PackIds.Remove(pack.Id), Noted = (Happenings.PurchaseFlashSale, Happenings.FreeFlashSale),
    };

    public static readonly PurchaseFamily SpecialOffers = new(
        new OfferPacks(Loaders.SpecialOfferData, (pack, buyer) => buyer.Account.Get<PlayerSpecialOffer>().PackActiveTime.GetValueOrDefault(pack.Id))
            // In the order in which they came.
            { LineUp = new(buyer => buyer.Account.Get<PlayerSpecialOffer>().PackActiveTime.Keys, pack => pack.Id) },
        OpCode.SPECIAL_OFFER_PURCHASE)
    {
        IsHad = (buyer, pack) => pack.Rewards.Exists(buyer.Has), Also = (buyer, pack) => buyer.Account.Get<PlayerSpecialOffer>().ClaimPurchaseSpecialOffer(pack.Id),
    };
    public static readonly PurchaseFamily FlashSales3 = new(
        new OfferPacks(Loaders.FlashSale3Data, (pack, buyer) => buyer.Account.Get<PlayerFlashSale3>().OpenState.GetValueOrDefault(pack.Group))
            { LineUp = new(Loaders.ConfigFlashSale3Data, pack => pack.Group) },
        OpCode.FLASH_SALE_3_PURCHASE, OpCode.FLASH_SALE_3_PURCHASE)
    {
        Warning = "flash_sale_pop_up",
        // Of each group one can be bought, and one is had for a video.
        IsHad = (buyer, pack) => pack.Road == PurchaseRoad.Store && buyer.Rules.Get(Loaders.FlashSale3Data).Packs.Exists(
            other => other.Group == pack.Group && other.Road == PurchaseRoad.Store && buyer.Account.Get<PlayerFlashSale3>().BoughtState.Of(other.Id) > 0),
        Limits = [new(buyer => buyer.Account.Get<PlayerFlashSale3>().BoughtState, pack => pack.Limit)], VideoPlace = pack => $"flashale_3_{pack.Id}",
        Noted = (Happenings.PurchaseFlashSale, Happenings.FreeFlashSale),
    };
    public static readonly PurchaseFamily StarterPacks2 = new(
        new OfferPacks(Loaders.StarterPack2Data, (_, buyer) => buyer.Account.Get<PlayerStarterPack2>().TimeStart) { LineUp = new(Loaders.ConfigStarterPack2Data, pack => pack.Id) },
        OpCode.STARTER_PACK_2_PURCHASE)
    {
        Limits = [new(buyer => buyer.Account.Get<PlayerStarterPack2>().BoughtIds, pack => pack.Limit)],
        Filling = new PackFilling(OpCode.STARTER_PACK_2_ITEM_SELECT, buyer => buyer.Account.Get<PlayerStarterPack2>().ItemSelected) { IsForOnce = true },
    };
    public static readonly PurchaseFamily StarterWeapons = new(
        new OfferPacks(Loaders.StarterWeaponData, (_, buyer) => buyer.Account.Get<PlayerStarterWeapon>().TimeStart)
            { LineUp = new(buyer => [buyer.Rules.Get(Loaders.StarterWeaponData).GetPurchasePack(Trials.StarterWeapon())?.Id ?? 0], pack => pack.Id) },
        OpCode.STARTER_WEAPON_PURCHASE)
    {
        IsHad = (buyer, _) => buyer.Account.Get<PlayerStarterWeapon>().IsBought, Also = (buyer, _) => buyer.Account.Get<PlayerStarterWeapon>().Buy(buyer.Rules.Now),
    };
    public static readonly PurchaseFamily FullSets = new(
        new FittingPacks(Loaders.FullSetOfferData, new(Loaders.ConfigFullSetOfferData, pack => pack.Id), (pack, buyer) =>
            buyer.Account.Heroes.IsUnlock(pack.HeroId) && buyer.Account.Get<PlayerCampaign>().IsPassStage(pack.Condition.ConditionValue)), OpCode.FULL_SET_OFFER_PURCHASE)
    {
        Limits = [new(buyer => buyer.Account.Get<PlayerFullSetOffer>().BoughtState, _ => 1)], Noted = (Happenings.PurchaseFullSet, Happenings.PurchaseFullSet),
    };
    public static readonly PurchaseFamily DaysWithoutVideos = new(Loaders.SkipAdPackData, OpCode.SKIP_AD_OFFER_PURCHASE)
    {
        Also = (buyer, pack) => buyer.Account.Get<PlayerSkipAdOffer>().Add(pack.Id, (int)(pack.Duration / TimeHelper.SecondsInDay)),
    };

    public static readonly PurchaseFamily Heroes = new(Loaders.InAppPurchaseHero, OpCode.HERO_PURCHASE)
    {
        IsHad = (buyer, pack) => pack.Rewards.TrueForAll(buyer.Has),
    };

    /// <summary>Those of the shop, then those of the events.</summary>
    public static IReadOnlyList<PurchaseFamily> All => field ??=
    [
        Currency, SkipTickets, FirstPurchase, Bundles, DailyBundles, SegmentPacks, WeeklyBundles, Cards, Lifetime, Growth, Costumes, HeroCoins, Pets, Nests, Arena, Survival, Heroes, StarterPacks, FlashSales, StarterSkins, HeroWeapons, DailyEnhance,
        SpecialOffers, FlashSales3, StarterPacks2, StarterWeapons, FullSets, DaysWithoutVideos,
        .. LiveEvents.All.Values.SelectMany(live => live.Shops), .. LiveEvents.LandPacks,
    ];

    public PackLimit[] Limits { get; init; } = [];

    /// <summary>How a pack is asked for that the store doesn't sell.</summary>
    public ClaimWire Wire { get; init; } = IdWidth.Int;

    /// <summary>How often each pack was bought ever, where the first time brings more.</summary>
    public Func<PlayerShop, Dictionary<int, int>>? Ever { get; init; }

    /// <summary>Whether there is nothing left to gain by it.</summary>
    public Func<Buyer, PurchasePack, bool> IsHad { get; init; } = (_, _) => false;

    /// <summary>What is in a pack that isn't always equally full.</summary>
    public Func<Buyer, PurchasePack, List<Resource>>? Holds { get; init; }

    /// <summary>Where the player chooses what is in some of its packs.</summary>
    public PackFilling? Filling { get; init; }

    /// <summary>When each pack was last had for a video, where it comes back after a while.</summary>
    public Func<Buyer, Dictionary<int, long>>? LastFree { get; init; }

    /// <summary>What is noted when one of its packs is bought for money, or had without; null for nothing.</summary>
    public (Happening Paid, Happening Free)? Noted { get; init; }

    /// <summary>By this those who count videos know what one was watched for.</summary>
    public Func<PurchasePack, string> VideoPlace { get; init; } = pack => $"watch_ads_daily_{pack.Id}";

    /// <summary>What a purchase changes beside its rewards and its counts.</summary>
    public Action<Buyer, PurchasePack>? Also { get; init; }

    /// <summary>Its daily gifts come by mail, the first of them with the purchase.</summary>
    public bool BringsMail { get; init; }

    /// <summary>Others buy here too: asks what is left, however a purchase went.</summary>
    public Action? Recount { get; init; }

    /// <summary>What is bought may be equipment.</summary>
    public bool NeedsRoom { get; init; }

    /// <summary>A text that is asked before the store is; null for none.</summary>
    public string? Warning { get; init; }

    /// <summary>The player is asked whether he means it: its money is hard to come by.</summary>
    public bool IsAskedAbout { get; init; }

    /// <summary>What an event sells, free packs included; each so often in a run.</summary>
    internal static PurchaseFamily Of(GameEventType live, Loader<EventData<PurchaseData>> packs, OpCode request) => new(new EventPacks(live, packs), request, request)
    {
        Limits = [new(buyer => ((IEventPacks)StandingIn(live, buyer)).Bought, pack => pack.Limit)],
        IsHad = (buyer, pack) => pack.Rewards.Exists(buyer.Has),
    };

    /// <summary>The same for what an event gives for money of its own.</summary>
    internal static PurchaseFamily Exchange(GameEventType live, Loader<EventData<PurchaseData>> packs, OpCode request, ClaimWire wire) =>
        Of(live, packs, request) with { Store = null, Wire = wire, NeedsRoom = true };

    internal static object StandingIn(GameEventType live, Buyer buyer) => buyer.Account.Get(live, LiveEvents.All[live].Begin);

    /// <summary>Null for a road that leads nowhere.</summary>
    public OpCode? RequestFor(PurchaseRoad road) => road switch
    {
        PurchaseRoad.Store => Store,
        PurchaseRoad.Event => null,
        PurchaseRoad.Video => Video ?? Shop,
        _ => Shop,
    };

    /// <summary>How often the pack can still be had now; null for as often as one likes.</summary>
    public int? LeftOf(PurchasePack pack, Buyer buyer) => IsHad(buyer, pack) ? 0 : LeftOnShelf(pack, buyer);

    /// <summary>It would still be there, but the player has what is in it.</summary>
    public bool IsOwned(PurchasePack pack, Buyer buyer) => pack.Rewards.Exists(buyer.Has) && LeftOnShelf(pack, buyer) != 0;

    /// <summary>When a pack comes back that was had for a video; null for one that is there.</summary>
    public long? BackAt(PurchasePack pack, Buyer buyer) =>
        LastFree?.Invoke(buyer).TryGetValue(pack.Id, out var last) == true && last + pack.RefreshTime is var back && back > buyer.Rules.Now ? back : null;

    /// <summary>Whether anything of it is offered that he hasn't.</summary>
    public bool IsOffered(Buyer buyer) => Packs.Sold(buyer).Any(pack => LeftOf(pack, buyer) != 0);

    /// <summary>Why the pack can't be had now, whatever it costs; SUCCESS when it can.</summary>
    public LogicCode Check(PurchasePack pack, Buyer buyer) =>
        RequestFor(pack.Road) is null || !pack.IsFor(buyer.Info.IsFreeUser) ? LogicCode.PURCHASE_PACK_NOT_FOUND
        : LeftOf(pack, buyer) == 0 ? LogicCode.PURCHASE_PACK_SOLD_OUT
        : BackAt(pack, buyer) is not null ? LogicCode.WATCH_ADS_PACK_SOLD_OUT
        : NeedsRoom && buyer.IsBagFull ? LogicCode.ITEM_FULL_SLOT
        : LogicCode.SUCCESS;

    /// <summary>Whether it can be had for nothing, for a video, or for money that is good for nothing else.</summary>
    public bool IsWaiting(PurchasePack pack, Buyer buyer, MoneyType own = MoneyType.None) =>
        (pack.Road is PurchaseRoad.Free or PurchaseRoad.Video || (pack.Road == PurchaseRoad.Money && pack.Cost.MoneyType == own && pack.Costs.TrueForAll(buyer.Info.IsEnough)))
        && Check(pack, buyer) == LogicCode.SUCCESS;

    public bool IsFirst(PurchasePack pack, PlayerShop shop) => Ever is not null && pack.Bonus.Count > 0 && Ever(shop).Of(pack.Id) == 0;

    /// <summary>What the next purchase of a pack brings.</summary>
    public List<Resource> RewardsOf(PurchasePack pack, Buyer buyer) =>
    [
        .. Holds?.Invoke(buyer, pack) ?? pack.GetRewards(),
        .. Holds is null && (IsFirst(pack, buyer.Shop) || Ever is null) ? pack.Bonus : [],
        .. Filling?.Of(pack, buyer) ?? [],
        .. Filling?.BonusOf(pack, buyer) ?? [],
    ];

    /// <summary>Notes a purchase.</summary>
    public void Book(PurchasePack pack, Buyer buyer)
    {
        foreach (var limit in Limits) limit.Bought(buyer).Change(pack.Id, 1);
        Ever?.Invoke(buyer.Shop).Change(pack.Id, 1);
        if (pack.Road == PurchaseRoad.Video) LastFree?.Invoke(buyer)[pack.Id] = buyer.Rules.Now;
        if (Filling is { IsForOnce: true } filling) filling.Chosen(buyer).Remove(pack.Id);
        Also?.Invoke(buyer, pack);
        if (pack.Road != PurchaseRoad.Store) return;
        if (!EndsBeginning) buyer.Shop.PurchasesAside++;
        buyer.Info.IsFreeUser = false;
        buyer.Account.Get<PlayerSpecialOffer>().IsClaimFirstPurchase = true;
        buyer.Shop.PocketMoney.Pay(pack.PriceValue, buyer.Rules.Now);
    }

    /// <summary>Whoever buys money, bundles, cards or a hero is no beginner any more. Costumes, pets, a pack for life and offers don't count.</summary>
    private bool EndsBeginning => Store is OpCode.SHOP_PURCHASE_FIRST_TIME_PACK or OpCode.SHOP_PURCHASE_SUBSCRIPTION_PACK or OpCode.SHOP_PURCHASE_CURRENCY_PACK
        or OpCode.SHOP_PURCHASE_BUNDLE_PACK or OpCode.SHOP_PURCHASE_WEEKLY_BUNDLE_PACK or OpCode.SHOP_PURCHASE_GROWTH_PACK or OpCode.SHOP_BUY_CURRENCY_SKIP_TICKET or OpCode.HERO_PURCHASE;

    private static string PlaceOfMoney(PurchasePack pack) => $"shop_currency_{(MoneyType)pack.Rewards[0].Id}";

    private int? LeftOnShelf(PurchasePack pack, Buyer buyer)
    {
        int? least = null;
        foreach (var limit in Limits)
            if (limit.Most(pack) is > 0 and var most && Math.Max(0, most - limit.Bought(buyer).Of(pack.Id)) is var left && (least is null || left < least))
                least = left;
        return least;
    }
}

/// <summary>How often a pack can be had until its count begins anew.</summary>
/// <param name="Most">Below 1 for as often as one likes.</param>
public sealed record PackLimit(Func<Buyer, Dictionary<int, int>> Bought, Func<PurchasePack, int> Most);

/// <summary>How a pack is paid for.</summary>
public enum PurchaseRoad
{
    Free,
    Video,
    Money,
    Store,

    /// <summary>Not at all: an event gives it.</summary>
    Event,
}
