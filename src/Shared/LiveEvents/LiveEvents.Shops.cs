/*
 * Declares the events that sell packs, for store purchases, ads or currencies earned in play, and
 * the helpers that build them. CreatePacks is the base: it limits purchases by the counts in the
 * player's record and blocks packs with a reward the player owns. The other helpers and some
 * fields copy its result using "with" and replace single rules, so a change there reaches nearly
 * the whole shop list. The rules are lambdas that look up the player's record through RecordOf,
 * and thus through All, when they are called and not while the fields are initialized. RecordOf
 * casts the record, so each event's record type must provide the interfaces its helpers ask for.
 */
using static Eightfold.GameEventType;

namespace Eightfold;

/// <summary>Events that sell packs in the store, or items for game currencies.</summary>
public static partial class LiveEvents
{
    /// <summary>
    /// Paid by ReplaceOwnedHeroes for each hero reward the player already owns, whatever the amount
    /// in that reward. A pack with one owned hero, one new hero and some gold gives 1000 gems, the
    /// new hero and the gold. RareduBundle must switch off the ownership block of CreatePacks for
    /// this, or such a pack could not be bought at all.
    /// </summary>
    private const int GemsPerOwnedHero = 1000;

    // Weekly packs
    public static readonly LiveEvent<PlayerEventPacks> WeeklyBundle = CreateShopEvent(EVENT_BUNDLE, AssetPaths.EventBundleAsset,
        OpCode.EVENT_BUNDLE_PURCHASE_PACK);
    /// <summary>
    /// Sells from the same table as WeeklyBundle, but its purchases are counted in the record of
    /// its own event type. Editing the table changes both events.
    /// </summary>
    public static readonly LiveEvent<PlayerEventPacks> WeeklyBundle2 = CreateShopEvent(EVENT_BUNDLE_2, AssetPaths.EventBundleAsset,
        OpCode.EVENT_BUNDLE_2_PURCHASE_PACK);
    public static readonly LiveEvent<PlayerEventPacks> VidevuShop = CreateShopEvent(EVENT_VIDEVU_SHOP, AssetPaths.VidevuShopPacks,
        OpCode.EVENT_VIDEVU_SHOP_PURCHASE_PACK);
    /// <summary>
    /// The prefix and the pack id form the ad placement, so pack 3 gives "watch_ads_weekly_3".
    /// </summary>
    public static readonly LiveEvent<PlayerEventOffers> WeeklyShop = CreateOfferEvent(EVENT_WEEKLY_SHOP, AssetPaths.WeeklyShopData,
        OpCode.EVENT_WEEKLY_SHOP_PURCHASE, "watch_ads_weekly_");
    /// <summary>
    /// Takes the default ad prefix, as KeyOffer, EnhanceOffer and NewServerOffer do. Pack 3 is
    /// "watch_ads_daily_3" in all four, so the placement name alone does not tell these events
    /// apart.
    /// </summary>
    public static readonly LiveEvent<PlayerEventOffers> GemOffer = CreateOfferEvent(EVENT_GEM_OFFER, AssetPaths.EventGemOfferData,
        OpCode.EVENT_GEM_OFFER_PURCHASE);
    public static readonly LiveEvent<PlayerEventOffers> KeyOffer = CreateOfferEvent(EVENT_KEY_OFFER, AssetPaths.EventKeyOfferData,
        OpCode.EVENT_KEY_OFFER_PURCHASE);
    public static readonly LiveEvent<PlayerEventOffers> EnhanceOffer = CreateOfferEvent(EVENT_ENHANCE_OFFER, AssetPaths.EventEnhanceOfferData,
        OpCode.EVENT_ENHANCE_OFFER_PURCHASE);
    /// <summary>
    /// This prefix has no underscore at its end, so pack 3 gives "watch_ads_expedition_offer3".
    /// </summary>
    public static readonly LiveEvent<PlayerEventOffers> ExpeditionOffer = CreateOfferEvent(EVENT_EXPEDITION_OFFER, AssetPaths.EventExpeditionOfferData,
        OpCode.EVENT_EXPEDITION_OFFER_PURCHASE, "watch_ads_expedition_offer");
    public static readonly LiveEvent<PlayerEventOffers> NewServerOffer = CreateOfferEvent(EVENT_NEW_SERVER_OFFER, AssetPaths.EventNewServerOfferData,
        OpCode.EVENT_NEW_SERVER_OFFER_PURCHASE);
    public static readonly LiveEvent<PlayerEventCustomPacks> CustomizeBundle = CreateCustomPackEvent(
        EVENT_CUSTOMIZE_BUNDLE, AssetPaths.CustomizePackData, OpCode.EVENT_CUSTOMIZE_BUNDLE_PURCHASE, OpCode.EVENT_CUSTOMIZE_BUNDLE_ITEM_SELECT);
    public static readonly LiveEvent<PlayerEventSinglePack> CelestialBundle = CreateSinglePackEvent(EVENT_CELESTIAL_BUNDLE, AssetPaths.EventCelestialBundleData,
        OpCode.EVENT_CELESTIAL_BUNDLE_PURCHASE_PACK);
    /// <summary>
    /// Does not go through CreatePacks, so there are no purchase limits by count. Instead the
    /// record decides through CanBuy, and OnPurchase has to add the pack id to BoughtPacks to keep
    /// that record up to date. One owned reward is enough to block the whole pack.
    /// </summary>
    public static readonly LiveEvent<PlayerEventSuitUp> SuitUp = new(EVENT_SUIT_UP)
    {
        MarksNewPages = true,
        Shop = new PackFamily(new EventPacks(EVENT_SUIT_UP, AssetPaths.EventSuitUpData), OpCode.EVENT_SUIT_UP_PURCHASE_PACK)
        {
            IsPurchaseBlocked = (player, pack) => !RecordOf<PlayerEventSuitUp>(EVENT_SUIT_UP, player).CanBuy() || pack.Rewards.Exists(player.Owns),
            OnPurchase = (player, pack) => RecordOf<PlayerEventSuitUp>(EVENT_SUIT_UP, player).BoughtPacks.Add(pack.Id),
        },
    };

    // Shops for currencies that players earn by playing
    public static readonly LiveEvent<PlayerEventOffers> GemShop = new(EVENT_GEM_SHOP)
    {
        Shop = CreateExchangePacks(EVENT_GEM_SHOP, AssetPaths.EventGemShopData, OpCode.EVENT_GEM_SHOP_BUY, new ClaimFormat(IdWidth.Short, IdWidth.Byte)),
    };
    /// <summary>
    /// The event type is EVENT_TRAINING although the field speaks of loyalty. Look for that type
    /// when following its table, request or record.
    /// </summary>
    public static readonly LiveEvent<PlayerEventStore> LoyaltyShop = new(EVENT_TRAINING)
    {
        Shop = CreateExchangePacks(EVENT_TRAINING, AssetPaths.EventTrainingData, OpCode.EVENT_TRAINING_EXCHANGE,
            IdWidth.Byte) with { NeedsConfirmation = true },
        EventCurrency = MoneyType.OrderLoyalty,
    };
    /// <summary>
    /// Keeps the limits and the ownership block of CreatePacks and adds just an ad placement, such
    /// as "watch_ads_expedition_shop3" for pack 3.
    /// </summary>
    public static readonly LiveEvent<PlayerEventOffers> ExpeditionShop = new(EVENT_EXPEDITION_SHOP)
    {
        Shop = CreateExchangePacks(EVENT_EXPEDITION_SHOP, AssetPaths.EventExpeditionShopData, OpCode.EVENT_EXPEDITION_SHOP_BUY, IdWidth.Int) with
        {
            AdPlacement = pack => $"watch_ads_expedition_shop{pack.Id}"
        },
        EventCurrency = MoneyType.ExpeditionCoin,
    };
    /// <summary>
    /// The message format has to agree with what the client reads: here the pack id comes before
    /// the rewards, unlike in GemShop, which leaves that option unset.
    /// </summary>
    public static readonly LiveEvent<PlayerEventStore> NewYearStore = new(EVENT_NEW_YEAR_STORE)
    {
        Shop = CreateExchangePacks(EVENT_NEW_YEAR_STORE, AssetPaths.EventNewYearStoreData, OpCode.EVENT_NEW_YEAR_STORE_BUY_PACK,
            new ClaimFormat(IdWidth.Short, IdWidth.Short) { IsIdBeforeRewards = true }),
        EventCurrency = MoneyType.LunarLantern, MarksNewPages = true,
    };
    /// <summary>
    /// A limit of 0 means unlimited here. A pack with FreeInterval 3600 and MaxPurchases 5 gets 0
    /// and is held back by its interval, while one with FreeInterval 0 gets 5. The replaced Limits
    /// read PurchaseCounts from this event's own record type.
    /// </summary>
    public static readonly LiveEvent<PlayerEventEasterShop> EasterShop = new(EVENT_EASTER_SHOP)
    {
        Shop = CreateExchangePacks(EVENT_EASTER_SHOP, AssetPaths.EventEasterShopData, OpCode.EVENT_EASTER_SHOP_BUY_PACK,
            new ClaimFormat(IdWidth.Short, IdWidth.Short, FlagCount: 1) { IsIdBeforeRewards = true }) with
        {
            // Packs for watching an ad become available again after a while, without a limit.
            Limits = [new(player => RecordOf<PlayerEventEasterShop>(EVENT_EASTER_SHOP, player).PurchaseCounts,
                pack => pack.FreeInterval > 0 ? 0 : pack.MaxPurchases)],
            LastFreeOrAdPurchases = player => RecordOf<PlayerEventEasterShop>(EVENT_EASTER_SHOP, player).LastFreeOrAdPurchases,
            AdPlacement = pack => $"event_easter_shop_{pack.Id}",
        },
        EventCurrency = MoneyType.ChocolateBunny,
    };

    // Festivals
    public static readonly LiveEvent<PlayerEventPacks> NewYearBundle = CreateShopEvent(EVENT_NEW_YEAR_BUNDLE, AssetPaths.EventNewYearBundleData,
        OpCode.EVENT_NEW_YEAR_BUNDLE_PACK_PURCHASE, marksNewPages: true);
    /// <summary>
    /// Leaves isClearedByPurchase at false, so the chosen items stay selected after a purchase,
    /// unlike in HalloweenBundle.
    /// </summary>
    public static readonly LiveEvent<PlayerEventCustomPacks> LunarNewYearBundle = CreateCustomPackEvent(
        EVENT_LUNAR_NEW_YEAR_BUNDLE, AssetPaths.LunarNewYearPacks, OpCode.EVENT_LUNAR_BUNDLE_PACK_PURCHASE,
        OpCode.EVENT_LUNAR_BUNDLE_ITEM_SELECT, marksNewPages: true);
    /// <summary>
    /// Each exchange can be made once. The event has an action when a rocket can be lit, or when an
    /// exchange on sale has purchases left and each of its costs is affordable by itself: with
    /// costs of 10 and 5, holding 10 and 4 is not enough. CanLightRocket is false if no chest
    /// belongs to this event type, and otherwise needs a free rocket or at least 1 lucky money. The
    /// lambda reads the field it is assigned to, which works because it runs after initialization.
    /// </summary>
    public static readonly LiveEvent<PlayerEventLunarNewYearExchange> LunarNewYearExchange = new(EVENT_LUNAR_NEW_YEAR_GACHA)
    {
        EventCurrency = MoneyType.LunarLuckyMoney,
        Shop = CreateExchangePacks(EVENT_LUNAR_NEW_YEAR_GACHA, AssetPaths.EventLunarNewYearGachaData, OpCode.EVENT_LUNAR_NEW_YEAR_GACHA_EXCHANGE,
            IdWidth.Byte) with
        {
            Limits = [new(player => RecordOf<PlayerEventLunarNewYearExchange>(EVENT_LUNAR_NEW_YEAR_GACHA, player).PurchaseCounts, _ => 1)],
            Selection = CreateSelection(EVENT_LUNAR_NEW_YEAR_GACHA, OpCode.EVENT_LUNAR_GACHA_ITEM_SELECT),
        },
        HasAvailableAction = static (_, _, player) => CanLightRocket(player) || LunarNewYearExchange!.Shop is { } shop
            && shop.Packs.OnSale(player).Any(exchange => shop.RemainingPurchasesOf(exchange, player) != 0 && exchange.Costs.TrueForAll(player.Info.CanAfford)),
    };
    public static readonly LiveEvent<PlayerEventPacks> ValentineDailyOffer = CreateShopEvent(
        EVENT_VALENTINE_DAILY_OFFER, AssetPaths.EventValentineDailyOfferData, OpCode.EVENT_VALENTINE_DAILY_OFFER_PURCHASE_PACK);
    /// <summary>
    /// The ownership block of CreatePacks matters here: a pack is refused as soon as the player
    /// owns one of its rewards.
    /// </summary>
    public static readonly LiveEvent<PlayerEventPacks> ValentineCostumes = CreateShopEvent(
        EVENT_VALENTINE_EXCLUSIVE_SKIN, AssetPaths.EventValentineExclusiveSkinData, OpCode.EVENT_VALENTINE_EXCLUSIVE_SKIN_PURCHASE_PACK);
    public static readonly LiveEvent<PlayerEventSinglePack> ValentineExclusive = CreateSinglePackEvent(
        EVENT_VALENTINE_EXCLUSIVE, AssetPaths.EventValentineExclusiveData, OpCode.EVENT_VALENTINE_EXCLUSIVE_PURCHASE_PACK);
    /// <summary>
    /// Can be bought once per record, since IsBought blocks the purchase and OnPurchase sets it.
    /// Nothing else limits the pack, so both lambdas must keep using the same flag.
    /// </summary>
    public static readonly LiveEvent<PlayerEventEasterCard> EasterCard = new(EVENT_EASTER_PREMIUM_CARD)
    {
        Shop = new PackFamily(new EventPacks(EVENT_EASTER_PREMIUM_CARD, AssetPaths.EventEasterPremiumCard), OpCode.EVENT_EASTER_PREMIUM_PURCHASE)
        {
            IsPurchaseBlocked = (player, _) => RecordOf<PlayerEventEasterCard>(EVENT_EASTER_PREMIUM_CARD, player).IsBought,
            OnPurchase = (player, _) =>
            {
                // Sets the flag and the time together, so a bought card has a purchase time. The
                // time comes from the clock of the player's rules, not from the system clock.
                var card = RecordOf<PlayerEventEasterCard>(EVENT_EASTER_PREMIUM_CARD, player);
                (card.IsBought, card.PurchaseTime) = (true, player.Rules.Now);
            },
        },
    };
    /// <summary>
    /// A purchase clears the selection, so the player has to choose again before the next one, and
    /// the event shows an action while a pack that can still be bought lacks a choice. The lambda
    /// reads HalloweenBundle when it is called. Using the field directly in this initializer would
    /// give null.
    /// </summary>
    public static readonly LiveEvent<PlayerEventCustomPacks> HalloweenBundle = CreateCustomPackEvent(
        EVENT_HALLOWEEN_BUNDLE, AssetPaths.EventHalloweenBundleData, OpCode.EVENT_HALLOWEEN_BUNDLE_PURCHASE_PACK, OpCode.EVENT_HALLOWEEN_BUNDLE_ITEM_SELECT,
        isClearedByPurchase: true, hasAvailableAction: (_, _, player) => HasIncompleteSelection(HalloweenBundle!.Shop!, player));
    /// <summary>
    /// Built directly because CreateShopEvent has no parameter for Screen. The request is named
    /// after Christmas, not after the event type.
    /// </summary>
    public static readonly LiveEvent<PlayerEventPacks> FrozenBundle = new(EVENT_FROZEN_BUNDLE)
    {
        Screen = PanelType.EventFrozenBundle,
        Shop = CreatePacks(EVENT_FROZEN_BUNDLE, AssetPaths.EventFrozenBundleData, OpCode.EVENT_CHRISTMAS_BUNDLE_PURCHASE),
    };

    /// <summary>
    /// Packs for the hero Raredu. The event has the same enum value as EVENT_RAREDU_GACHA, so Raredu's chest is
    /// available at the same time.
    /// </summary>
    public static readonly LiveEvent<PlayerEventPacks> RareduBundle = new(EVENT_RAREDU_BUNDLE)
    {
        Screen = PanelType.GachaPanel,
        Shop = CreatePacks(EVENT_RAREDU_BUNDLE, AssetPaths.EventRareduBundleAsset, OpCode.EVENT_RAREDU_BUNDLE_PURCHASE_PACK) with
        {
            IsPurchaseBlocked = (_, _) => false, VariableRewards = ReplaceOwnedHeroes
        },
    };

    // Sales with several groups of packs
    public static readonly LiveEvent<PlayerEventBlackFriday> BlackFriday = new(EVENT_BLACK_FRIDAY)
    {
        Screen = PanelType.BlackFridayEvent, Pages = ["black_friday_super_massive_offer", "black_friday_massive_offer", "black_friday_encourage_offer"],
        MarksNewPages = true, Shops =
        [
            CreateSalePacks(EVENT_BLACK_FRIDAY, AssetPaths.EventBlackFridayData, OpCode.EVENT_BLACK_FRIDAY_PURCHASE_LEGENDARY_PACK,
                progress => ((PlayerEventBlackFriday)progress).LegendaryPurchaseCounts),
            CreateSalePacks(EVENT_BLACK_FRIDAY, AssetPaths.BlackFridayUniquePacks, OpCode.EVENT_BLACK_FRIDAY_PURCHASE_UNIQUE_PACK,
                progress => ((PlayerEventBlackFriday)progress).UniquePurchaseCounts),
            CreateSalePacks(EVENT_BLACK_FRIDAY, AssetPaths.BlackFridayRarePacks, OpCode.EVENT_BLACK_FRIDAY_PURCHASE_RARE_PACK,
                progress => ((PlayerEventBlackFriday)progress).RarePurchaseCounts) with { StoreRequest = null, MessageFormat = IdWidth.Byte },
        ],
    };
    /// <summary>
    /// Both groups live in one record but count in separate dictionaries, so buying pack 1 of one
    /// group does not use up pack 1 of the other. A new group needs its own dictionary for the same
    /// reason.
    /// </summary>
    public static readonly LiveEvent<PlayerEventSummerSale> SummerSale = new(EVENT_SUMMER_SALE)
    {
        Screen = PanelType.EventSummerSale, Pages = ["summer_sale_super_massive_offer", "summer_sale_massive_offer"], MarksNewPages = true,
        Shops =
        [
            CreateSalePacks(EVENT_SUMMER_SALE, AssetPaths.EventSummerSaleData, OpCode.EVENT_SUMMER_SALE_PURCHASE_SUPER_MASSIVE,
                progress => ((PlayerEventSummerSale)progress).SuperMassivePurchaseCounts),
            CreateSalePacks(EVENT_SUMMER_SALE, AssetPaths.SummerSaleMassivePacks, OpCode.EVENT_SUMMER_SALE_PURCHASE_MASSIVE,
                progress => ((PlayerEventSummerSale)progress).MassivePurchaseCounts),
        ],
    };

    // Piggy banks
    public static readonly LiveEvent<PlayerEventPiggyBank> PiggyGem = new(EVENT_PIGGY_GEM)
    {
        Shop = PiggyBank.Gem.Shop, HasAvailableAction = (_, _, player) => PiggyBank.Gem.IsFull(player)
    };
    /// <summary>
    /// The shop is taken from PiggyBank once, during initialization, while IsFull is asked again on
    /// each call for the given player.
    /// </summary>
    public static readonly LiveEvent<PlayerEventPiggyBank> PiggyGold = new(EVENT_PIGGY_GOLD)
    {
        Shop = PiggyBank.Gold.Shop, HasAvailableAction = (_, _, player) => PiggyBank.Gold.IsFull(player)
    };

    /// <summary>
    /// CreatePacks casts the record to IEventPurchases to read the counts. A record type without
    /// that interface compiles here but throws when the limits are read.
    /// </summary>
    private static LiveEvent<PlayerEventPacks> CreateShopEvent(GameEventType type, AssetPath<EventData<PackCollection>> packs, OpCode request,
        bool marksNewPages = false) =>
        new(type) { Shop = CreatePacks(type, packs, request), MarksNewPages = marksNewPages };

    /// <summary>
    /// The pack id is put right behind the prefix, so a separator has to be part of adPlacement.
    /// </summary>
    private static LiveEvent<PlayerEventOffers> CreateOfferEvent(GameEventType type, AssetPath<EventData<PackCollection>> packs, OpCode request,
        string adPlacement = "watch_ads_daily_") =>
        new(type) { Shop = CreatePacks(type, packs, request) with { AdPlacement = pack => $"{adPlacement}{pack.Id}" } };

    /// <summary>
    /// The record must implement both IEventPurchases, for the limits, and IEventPackSelections,
    /// for the chosen items. The ad placement depends on the pack id but not on the event, so pack
    /// 2 of each event built here gives "watch_ads_customize_bundle_2".
    /// </summary>
    private static LiveEvent<PlayerEventCustomPacks> CreateCustomPackEvent(GameEventType type, AssetPath<EventData<PackCollection>> packs, OpCode request,
        OpCode selectRequest, bool isClearedByPurchase = false, bool marksNewPages = false,
        Func<object, EventContext, PlayerContext, bool>? hasAvailableAction = null) =>
        new(type) { MarksNewPages = marksNewPages, HasAvailableAction = hasAvailableAction, Shop = CreatePacks(type, packs, request) with
        {
            Selection = CreateSelection(type, selectRequest) with { IsClearedByPurchase = isClearedByPurchase },
            AdPlacement = pack => $"watch_ads_customize_bundle_{pack.Id}"
        } };

    /// <summary>Whether any available pack still needs the player's selection.</summary>
    private static bool HasIncompleteSelection(PackFamily packs, PlayerContext player) =>
        packs.Packs.OnSale(player).Any(pack => packs.RemainingPurchasesOf(pack, player) != 0 && packs.Selection!.IsIncomplete(pack, player));

    /// <summary>
    /// A flag in the record replaces the purchase counts, since there is just one pack: OnPurchase
    /// sets it and IsBought reads it back. The pack is also blocked if the player already owns one
    /// of its rewards. The asset is a plain PackCollection without the EventData wrapper, hence
    /// FixedEventPacks.
    /// </summary>
    private static LiveEvent<PlayerEventSinglePack> CreateSinglePackEvent(GameEventType type, AssetPath<PackCollection> pack, OpCode request) => new(type)
    {
        Shop = new PackFamily(new FixedEventPacks(type, pack), request)
        {
            IsBought = (player, _) => RecordOf<PlayerEventSinglePack>(type, player).IsBought,
            IsPurchaseBlocked = (player, pack) => pack.Rewards.Exists(player.Owns),
            OnPurchase = (player, _) => RecordOf<PlayerEventSinglePack>(type, player).IsBought = true,
        },
    };

    /// <summary>
    /// Replaces the limits of CreatePacks, which would count all groups of the event in one
    /// dictionary. The record is passed on as object, and the caller casts it to pick the
    /// dictionary of its group. The ownership block stays in force.
    /// </summary>
    private static PackFamily CreateSalePacks(GameEventType type, AssetPath<EventData<PackCollection>> packs, OpCode request,
        Func<object, Dictionary<int, int>> getPurchaseCounts) =>
        CreatePacks(type, packs, request) with { Limits = [new(player => getPurchaseCounts(RecordOf<object>(type, player)), pack => pack.MaxPurchases)] };

    /// <summary>
    /// Reads the positions from the record on each call, so a changed selection is seen at once.
    /// The event's record type must implement IEventPackSelections, or the cast in RecordOf throws.
    /// </summary>
    private static PackSelection CreateSelection(GameEventType type, OpCode selectRequest) =>
        new(selectRequest, player => RecordOf<IEventPackSelections>(type, player).SelectedPositions);

    /// <summary>Creates the packs that an event sells, including free ones. Purchases are limited per run of the event, or per day.</summary>
    private static PackFamily CreatePacks(GameEventType type, AssetPath<EventData<PackCollection>> packs, OpCode request) =>
        new(new EventPacks(type, packs), request, request)
        {
            Limits = [new(player => RecordOf<IEventPurchases>(type, player).PurchaseCounts, pack => pack.MaxPurchases)],
            IsPurchaseBlocked = (player, pack) => pack.Rewards.Exists(player.Owns),
        };

    /// <summary>Creates the packs that an event sells for its own currency.</summary>
    private static PackFamily CreateExchangePacks(GameEventType type, AssetPath<EventData<PackCollection>> packs, OpCode request, ClaimFormat messageFormat) =>
        CreatePacks(type, packs, request) with { StoreRequest = null, MessageFormat = messageFormat, NeedsBagSpace = true };

    /// <summary>Whether a rocket of the lunar new year fair is free, or affordable with lucky money.</summary>
    private static bool CanLightRocket(PlayerContext player) =>
        player.Rules.Get(AssetPaths.ShopChests).Chests.Find(static chest => chest.Event == EVENT_LUNAR_NEW_YEAR_GACHA) is { } rockets
        && (rockets.IsFree(player) || player.Info.GetMoney(MoneyType.LunarLuckyMoney) > 0);

    /// <summary>Returns the player's record in an event.</summary>
    private static T RecordOf<T>(GameEventType type, PlayerContext player) => (T)player.Account.Get(type, All[type].CreateRecord);

    /// <summary>Returns the rewards of a pack, with gems instead of heroes that the player already owns.</summary>
    internal static List<Resource> ReplaceOwnedHeroes(PlayerContext player, PurchasePack pack) =>
        pack.GetRewards().ConvertAll(reward => reward.Type == ResourceType.Hero && player.Owns(reward)
            ? new Resource(ResourceType.Money, (int)MoneyType.Gem, GemsPerOwnedHero)
            : reward);
}
