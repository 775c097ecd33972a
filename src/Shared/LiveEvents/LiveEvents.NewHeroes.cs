using static Eightfold.GameEventType;

namespace Eightfold;

/// <summary>Events around the release of a new hero.</summary>
public static partial class LiveEvents
{
    /// <summary>Highest id of the packs on the page event_rudevav_offer. Packs with higher ids are on the page event_hero_boost.</summary>
    private const int MaxGeneralPackId = 3;

    public static readonly LiveEvent<PlayerEventEmpty> NewHeroTraining = new(EVENT_RUDEVAV_TRAINING);
    public static readonly LiveEvent<PlayerEventTreasureHunter> NewHeroTreasure = new(EVENT_RUDEVAV_TREASURE)
    {
        EventCurrency = MoneyType.IronBar,
        Shop = new PackFamily(new EventPacks(EVENT_RUDEVAV_TREASURE, AssetPaths.TreasureHunterPacks),
            ShopRequest: OpCode.EVENT_TREASURE_HUNTER_EXCHANGE_REWARD)
        {
            MessageFormat = IdWidth.Byte, NeedsBagSpace = true,
            IsPurchaseBlocked = (player, site) => RecordOf<PlayerEventTreasureHunter>(EVENT_RUDEVAV_TREASURE, player) is var map
                && (map.ExcavatedSites.Contains(site.Id) || !map.IsReached(site)),
            OnPurchase = (player, site) => RecordOf<PlayerEventTreasureHunter>(EVENT_RUDEVAV_TREASURE, player).ExcavatedSites.Add(site.Id),
        },
    };
    public static readonly LiveEvent<PlayerEventOffers> NewHeroOffer = new(EVENT_RUDEVAV_OFFER)
    {
        Pages = ["event_rudevav_offer", "event_hero_boost"],
        Shop = CreatePacks(EVENT_RUDEVAV_OFFER, AssetPaths.EventNewHeroOfferData, OpCode.EVENT_NEW_HERO_OFFER_PURCHASE),
        // Paid packs without a product id can't be bought yet. A page is hidden while it has any.
        IsPageShown = (page, player) => NewHeroOffer!.Shop!.Packs.OnSale(player).Where(pack => pack.Id <= MaxGeneralPackId == (page == "event_rudevav_offer"))
            .All(pack => pack.DollarPrice <= 0 || pack.StoreProductId.Length > 0),
    };
}
