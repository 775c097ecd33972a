using static Eightfold.GameEventType;

namespace Eightfold;

/// <summary>What events sell: packs for the store's money, and things for the game's or for their own.</summary>
public static partial class LiveEvents
{
    private const int GemsForHero = 1000;

    // A week each
    public static readonly LiveEvent<PlayerEventPacks> Bundle = Shop(EVENT_BUNDLE, Loaders.EventBundleAsset, OpCode.EVENT_BUNDLE_PURCHASE_PACK);
    public static readonly LiveEvent<PlayerEventPacks> Bundle2 = Shop(EVENT_BUNDLE_2, Loaders.EventBundleAsset, OpCode.EVENT_BUNDLE_2_PURCHASE_PACK);
    public static readonly LiveEvent<PlayerEventPacks> VidevuShop = Shop(EVENT_VIDEVU_SHOP, Loaders.VidevuAsset, OpCode.EVENT_VIDEVU_SHOP_PURCHASE_PACK);
    public static readonly LiveEvent<PlayerEventOffers> WeeklyShop = Offer(EVENT_WEEKLY_SHOP, Loaders.WeeklyShopData,
        OpCode.EVENT_WEEKLY_SHOP_PURCHASE, "watch_ads_weekly_");
    public static readonly LiveEvent<PlayerEventOffers> GemOffer = Offer(EVENT_GEM_OFFER, Loaders.EventGemOfferData, OpCode.EVENT_GEM_OFFER_PURCHASE);
    public static readonly LiveEvent<PlayerEventOffers> KeyOffer = Offer(EVENT_KEY_OFFER, Loaders.EventKeyOfferData, OpCode.EVENT_KEY_OFFER_PURCHASE);
    public static readonly LiveEvent<PlayerEventOffers> EnhanceOffer = Offer(EVENT_ENHANCE_OFFER, Loaders.EventEnhanceOfferData,
        OpCode.EVENT_ENHANCE_OFFER_PURCHASE);
    public static readonly LiveEvent<PlayerEventOffers> ExpeditionOffer = Offer(EVENT_EXPEDITION_OFFER, Loaders.EventExpeditionOfferData,
        OpCode.EVENT_EXPEDITION_OFFER_PURCHASE, "watch_ads_expedition_offer");
    public static readonly LiveEvent<PlayerEventOffers> NewServerOffer = Offer(EVENT_NEW_SERVER_OFFER, Loaders.EventNewServerOfferData,
        OpCode.EVENT_NEW_SERVER_OFFER_PURCHASE);
    public static readonly LiveEvent<PlayerEventOwnPacks> CustomizeBundle = OwnPacks(
        EVENT_CUSTOMIZE_BUNDLE, Loaders.CustomizePackData, OpCode.EVENT_CUSTOMIZE_BUNDLE_PURCHASE, OpCode.EVENT_CUSTOMIZE_BUNDLE_ITEM_SELECT);
    public static readonly LiveEvent<PlayerEventOnlyPack> CelestialBundle = OnlyPack(EVENT_CELESTIAL_BUNDLE, Loaders.EventCelestialBundleData,
        OpCode.EVENT_CELESTIAL_BUNDLE_PURCHASE_PACK);
    public static readonly LiveEvent<PlayerEventSuitUp> SuitUp = new(EVENT_SUIT_UP)
    {
        IsAnnounced = true,
        Shop = new PurchaseFamily(new EventPacks(EVENT_SUIT_UP, Loaders.EventSuitUpData), OpCode.EVENT_SUIT_UP_PURCHASE_PACK)
        {
            IsHad = (buyer, pack) => !Of<PlayerEventSuitUp>(EVENT_SUIT_UP, buyer).CanBuyOrNot() || pack.Rewards.Exists(buyer.Has),
            Also = (buyer, pack) => Of<PlayerEventSuitUp>(EVENT_SUIT_UP, buyer).IdsBought.Add(pack.Id),
        },
    };

    // For money that one plays for
    public static readonly LiveEvent<PlayerEventOffers> GemShop = new(EVENT_GEM_SHOP)
    {
        Shop = Exchange(EVENT_GEM_SHOP, Loaders.EventGemShopData, OpCode.EVENT_GEM_SHOP_BUY, new ClaimWire(IdWidth.Short, IdWidth.Byte)),
    };
    public static readonly LiveEvent<PlayerEventStore> Training = new(EVENT_TRAINING)
    {
        Shop = Exchange(EVENT_TRAINING, Loaders.EventTrainingData, OpCode.EVENT_TRAINING_EXCHANGE, IdWidth.Byte) with { IsAskedAbout = true },
        Money = MoneyType.OrderLoyalty,
    };
    public static readonly LiveEvent<PlayerEventOffers> ExpeditionShop = new(EVENT_EXPEDITION_SHOP)
    {
        Shop = Exchange(EVENT_EXPEDITION_SHOP, Loaders.EventExpeditionShopData, OpCode.EVENT_EXPEDITION_SHOP_BUY, IdWidth.Int) with
        {
            VideoPlace = pack => $"watch_ads_expedition_shop{pack.Id}"
        },
        Money = MoneyType.ExpeditionCoin,
    };
    public static readonly LiveEvent<PlayerEventStore> NewYearStore = new(EVENT_NEW_YEAR_STORE)
    {
        Shop = Exchange(EVENT_NEW_YEAR_STORE, Loaders.EventNewYearStoreData, OpCode.EVENT_NEW_YEAR_STORE_BUY_PACK,
            new ClaimWire(IdWidth.Short, IdWidth.Short) { IsIdFirst = true }),
        Money = MoneyType.LunarLantern, IsAnnounced = true,
    };
    public static readonly LiveEvent<PlayerEventEasterShop> EasterShop = new(EVENT_EASTER_SHOP)
    {
        Shop = Exchange(EVENT_EASTER_SHOP, Loaders.EventEasterShopData, OpCode.EVENT_EASTER_SHOP_BUY_PACK,
            new ClaimWire(IdWidth.Short, IdWidth.Short, Switches: 1) { IsIdFirst = true }) with
        {
            // What a video brings comes back after a while, as often as one likes.
            Limits = [new(buyer => Of<PlayerEventEasterShop>(EVENT_EASTER_SHOP, buyer).Bought, pack => pack.RefreshTime > 0 ? 0 : pack.Limit)],
            LastFree = buyer => Of<PlayerEventEasterShop>(EVENT_EASTER_SHOP, buyer).LastFree, VideoPlace = pack => $"event_easter_shop_{pack.Id}",
        },
        Money = MoneyType.ChocolateBunny,
    };

    // Feasts
    public static readonly LiveEvent<PlayerEventPacks> NewYearBundle = Shop(EVENT_NEW_YEAR_BUNDLE, Loaders.EventNewYearBundleData,
        OpCode.EVENT_NEW_YEAR_BUNDLE_PACK_PURCHASE, isAnnounced: true);
    public static readonly LiveEvent<PlayerEventOwnPacks> LunarNewYearBundle = OwnPacks(
        EVENT_LUNAR_NEW_YEAR_BUNDLE, Loaders.EventLunarNewYearBundle, OpCode.EVENT_LUNAR_BUNDLE_PACK_PURCHASE,
        OpCode.EVENT_LUNAR_BUNDLE_ITEM_SELECT, isAnnounced: true);
    public static readonly LiveEvent<PlayerEventLunarNewYearGacha> LunarNewYearGacha = new(EVENT_LUNAR_NEW_YEAR_GACHA)
    {
        // Each lights a rocket.
        Money = MoneyType.LunarLuckyMoney,
        Shop = Exchange(EVENT_LUNAR_NEW_YEAR_GACHA, Loaders.EventLunarNewYearGachaData, OpCode.EVENT_LUNAR_NEW_YEAR_GACHA_EXCHANGE, IdWidth.Byte) with
        {
            Limits = [new(buyer => Of<PlayerEventLunarNewYearGacha>(EVENT_LUNAR_NEW_YEAR_GACHA, buyer).Bought, _ => 1)],
            Filling = FillingOf(EVENT_LUNAR_NEW_YEAR_GACHA, OpCode.EVENT_LUNAR_GACHA_ITEM_SELECT),
        },
        HasMove = static (_, _, buyer) => LunarNewYearGacha!.Shop is { } fair
            && fair.Packs.Sold(buyer).Any(exchange => fair.LeftOf(exchange, buyer) != 0 && exchange.Costs.TrueForAll(buyer.Info.IsEnough)),
    };
    public static readonly LiveEvent<PlayerEventPacks> ValentineDailyOffer = Shop(
        EVENT_VALENTINE_DAILY_OFFER, Loaders.EventValentineDailyOfferData, OpCode.EVENT_VALENTINE_DAILY_OFFER_PURCHASE_PACK);
    public static readonly LiveEvent<PlayerEventPacks> ValentineSkins = Shop(
        EVENT_VALENTINE_EXCLUSIVE_SKIN, Loaders.EventValentineExclusiveSkinData, OpCode.EVENT_VALENTINE_EXCLUSIVE_SKIN_PURCHASE_PACK);
    public static readonly LiveEvent<PlayerEventOnlyPack> ValentineExclusive = OnlyPack(
        EVENT_VALENTINE_EXCLUSIVE, Loaders.EventValentineExclusiveData, OpCode.EVENT_VALENTINE_EXCLUSIVE_PURCHASE_PACK);
    public static readonly LiveEvent<PlayerEventEasterCard> EasterCard = new(EVENT_EASTER_PREMIUM_CARD)
    {
        Shop = new PurchaseFamily(new EventPacks(EVENT_EASTER_PREMIUM_CARD, Loaders.EventEasterPremiumCard), OpCode.EVENT_EASTER_PREMIUM_PURCHASE)
        {
            IsHad = (buyer, _) => Of<PlayerEventEasterCard>(EVENT_EASTER_PREMIUM_CARD, buyer).IsBought,
            Also = (buyer, _) =>
            {
                var card = Of<PlayerEventEasterCard>(EVENT_EASTER_PREMIUM_CARD, buyer);
                (card.IsBought, card.BoughtTime) = (true, buyer.Rules.Now);
            },
        },
    };
    public static readonly LiveEvent<PlayerEventOwnPacks> HalloweenBundle = OwnPacks(
        EVENT_HALLOWEEN_BUNDLE, Loaders.EventHalloweenBundleData, OpCode.EVENT_HALLOWEEN_BUNDLE_PURCHASE_PACK, OpCode.EVENT_HALLOWEEN_BUNDLE_ITEM_SELECT,
        isForOnce: true, hasMove: (_, _, buyer) => IsAnyEmpty(HalloweenBundle!.Shop!, buyer));
    public static readonly LiveEvent<PlayerEventPacks> FrozenBundle = new(EVENT_FROZEN_BUNDLE)
    {
        Screen = MainMenuPanelType.EventFrozenBundle, Shop = Packs(EVENT_FROZEN_BUNDLE, Loaders.EventFrozenBundleData, OpCode.EVENT_CHRISTMAS_BUNDLE_PURCHASE),
    };
    /// <summary>As long as her school sells these, she also calls from a chest of her own: both have one number.</summary>
    public static readonly LiveEvent<PlayerEventPacks> RareduBundle = new(EVENT_RAREDU_BUNDLE)
    {
        Screen = MainMenuPanelType.GachaPanel, Shop = Packs(EVENT_RAREDU_BUNDLE, Loaders.EventRareduBundleAsset, OpCode.EVENT_RAREDU_BUNDLE_PURCHASE_PACK) with
        {
            IsHad = (_, _) => false, Holds = InsteadOfHeroes
        },
    };

    // Sales, with several shelves each
    public static readonly LiveEvent<PlayerEventBlackFriday> BlackFriday = new(EVENT_BLACK_FRIDAY)
    {
        Screen = MainMenuPanelType.BlackFridayEvent, Pages = ["black_friday_super_massive_offer", "black_friday_massive_offer", "black_friday_encourage_offer"],
        IsAnnounced = true, Shops =
        [
            OnSale(EVENT_BLACK_FRIDAY, Loaders.EventBlackFridayData, OpCode.EVENT_BLACK_FRIDAY_PURCHASE_LEGENDARY_PACK,
                standing => ((PlayerEventBlackFriday)standing).Legendary),
            OnSale(EVENT_BLACK_FRIDAY, Loaders.EventBlackFridayUnique, OpCode.EVENT_BLACK_FRIDAY_PURCHASE_UNIQUE_PACK,
                standing => ((PlayerEventBlackFriday)standing).Unique),
            OnSale(EVENT_BLACK_FRIDAY, Loaders.EventBlackFridayRare, OpCode.EVENT_BLACK_FRIDAY_PURCHASE_RARE_PACK,
                standing => ((PlayerEventBlackFriday)standing).Rare) with { Store = null, Wire = IdWidth.Byte },
        ],
    };
    public static readonly LiveEvent<PlayerEventSummerSale> SummerSale = new(EVENT_SUMMER_SALE)
    {
        Screen = MainMenuPanelType.EventSummerSale, Pages = ["summer_sale_super_massive_offer", "summer_sale_massive_offer"], IsAnnounced = true,
        Shops =
        [
            OnSale(EVENT_SUMMER_SALE, Loaders.EventSummerSaleData, OpCode.EVENT_SUMMER_SALE_PURCHASE_SUPER_MASSIVE,
                standing => ((PlayerEventSummerSale)standing).GreatCatch),
            OnSale(EVENT_SUMMER_SALE, Loaders.EventSummerSaleMassive, OpCode.EVENT_SUMMER_SALE_PURCHASE_MASSIVE,
                standing => ((PlayerEventSummerSale)standing).Flotsam),
        ],
    };

    // Banks
    public static readonly LiveEvent<PlayerEventPiggyBank> PiggyGem = new(EVENT_PIGGY_GEM)
    {
        Shop = PiggyBank.Gem.Packs, HasMove = (_, _, buyer) => PiggyBank.Gem.IsFull(buyer)
    };
    public static readonly LiveEvent<PlayerEventPiggyBank> PiggyGold = new(EVENT_PIGGY_GOLD)
    {
        Shop = PiggyBank.Gold.Packs, HasMove = (_, _, buyer) => PiggyBank.Gold.IsFull(buyer)
    };

    private static LiveEvent<PlayerEventPacks> Shop(GameEventType type, Loader<EventData<PurchaseData>> packs, OpCode request, bool isAnnounced = false) =>
        new(type) { Shop = Packs(type, packs, request), IsAnnounced = isAnnounced };

    private static LiveEvent<PlayerEventOffers> Offer(GameEventType type, Loader<EventData<PurchaseData>> packs, OpCode request,
        string videoPlace = "watch_ads_daily_") =>
        new(type) { Shop = Packs(type, packs, request) with { VideoPlace = pack => $"{videoPlace}{pack.Id}" } };

    private static LiveEvent<PlayerEventOwnPacks> OwnPacks(GameEventType type, Loader<EventData<PurchaseData>> packs, OpCode request, OpCode fill,
        bool isForOnce = false, bool isAnnounced = false, Func<object, EventMoment, Buyer, bool>? hasMove = null) =>
        new(type) { IsAnnounced = isAnnounced, HasMove = hasMove, Shop = Packs(type, packs, request) with
        {
            Filling = FillingOf(type, fill) with { IsForOnce = isForOnce }, VideoPlace = pack => $"watch_ads_customize_bundle_{pack.Id}"
        } };

    /// <summary>The player hasn't said yet what he wants to have in one of them.</summary>
    private static bool IsAnyEmpty(PurchaseFamily packs, Buyer buyer) =>
        packs.Packs.Sold(buyer).Any(pack => packs.LeftOf(pack, buyer) != 0 && packs.Filling!.IsMissing(pack, buyer));

    private static LiveEvent<PlayerEventOnlyPack> OnlyPack(GameEventType type, Loader<PurchaseData> pack, OpCode request) => new(type)
    {
        Shop = new PurchaseFamily(new EventPack(type, pack), request)
        {
            IsHad = (buyer, pack) => Of<PlayerEventOnlyPack>(type, buyer).IsBought || pack.Rewards.Exists(buyer.Has),
            Also = (buyer, _) => Of<PlayerEventOnlyPack>(type, buyer).IsBought = true,
        },
    };

    private static PurchaseFamily OnSale(GameEventType type, Loader<EventData<PurchaseData>> packs, OpCode request,
        Func<object, Dictionary<int, int>> bought) =>
        Packs(type, packs, request) with { Limits = [new(buyer => bought(Of<object>(type, buyer)), pack => pack.Limit)] };

    private static PackFilling FillingOf(GameEventType type, OpCode fill) => new(fill, buyer => Of<IEventChoices>(type, buyer).Chosen);

    /// <summary>What an event sells, free packs included; each so often in a run, or a day.</summary>
    private static PurchaseFamily Packs(GameEventType type, Loader<EventData<PurchaseData>> packs, OpCode request) =>
        new(new EventPacks(type, packs), request, request)
        {
            Limits = [new(buyer => Of<IEventPacks>(type, buyer).Bought, pack => pack.Limit)],
            IsHad = (buyer, pack) => pack.Rewards.Exists(buyer.Has),
        };

    /// <summary>The same for what an event gives for money of its own.</summary>
    private static PurchaseFamily Exchange(GameEventType type, Loader<EventData<PurchaseData>> packs, OpCode request, ClaimWire wire) =>
        Packs(type, packs, request) with { Store = null, Wire = wire, NeedsRoom = true };

    /// <summary>How the player stands in an event.</summary>
    private static T Of<T>(GameEventType type, Buyer buyer) => (T)buyer.Account.Get(type, All[type].Begin);

    /// <summary>Who has a hero already gets gems for him.</summary>
    internal static List<Resource> InsteadOfHeroes(Buyer buyer, PurchasePack pack) =>
        pack.GetRewards().ConvertAll(reward => reward.Type == TypeResources.Hero && buyer.Has(reward)
            ? new Resource(TypeResources.Money, (int)MoneyType.Gem, GemsForHero)
            : reward);
}
