/*
 * Defines the events around a new hero: one with nothing but its type, a treasure hunt and an
 * offer with two pages. The hunt and the offer keep their rules in lambdas that read the buyer's
 * record or packs when called.
 */
using static Eightfold.GameEventType;

namespace Eightfold;

/// <summary>When a hero is new there are some days around him.</summary>
public static partial class LiveEvents
{
    /// <summary>The others are the hero's own.</summary>
    private const int PacksForTheRoad = 3;

    public static readonly LiveEvent<PlayerEventPlain> NewHeroTraining = new(EVENT_RUDEVAV_TRAINING);
    /// <summary>
    /// A place is closed once dug or while it isn't reached; buying it adds its id to Dug, which
    /// closes it.
    /// </summary>
    public static readonly LiveEvent<PlayerEventTreasureHunter> NewHeroTreasure = new(EVENT_RUDEVAV_TREASURE)
    {
        Money = MoneyType.IronBar,
        Shop = new PurchaseFamily(new EventPacks(EVENT_RUDEVAV_TREASURE, Loaders.EventTreasureHunterData), Shop: OpCode.EVENT_TREASURE_HUNTER_EXCHANGE_REWARD)
        {
            Wire = IdWidth.Byte, NeedsRoom = true,
            IsHad = (buyer, place) => Of<PlayerEventTreasureHunter>(EVENT_RUDEVAV_TREASURE, buyer) is var map
                && (map.Dug.Contains(place.Id) || !map.IsReached(place)),
            Also = (buyer, place) => Of<PlayerEventTreasureHunter>(EVENT_RUDEVAV_TREASURE, buyer).Dug.Add(place.Id),
        },
    };
    /// <summary>
    /// Pack 3 belongs to event_rudevav_offer, pack 4 to event_hero_boost. One priced pack without
    /// PackageNameIAP makes HasPage false for its whole page; a page without packs passes.
    /// </summary>
    public static readonly LiveEvent<PlayerEventOffers> NewHeroOffer = new(EVENT_RUDEVAV_OFFER)
    {
        Pages = ["event_rudevav_offer", "event_hero_boost"],
        Shop = Packs(EVENT_RUDEVAV_OFFER, Loaders.EventNewHeroOfferData, OpCode.EVENT_NEW_HERO_OFFER_PURCHASE),
        // What the store doesn't know yet can't be sold.
        HasPage = (page, buyer) => NewHeroOffer!.Shop!.Packs.Sold(buyer).Where(pack => pack.Id <= PacksForTheRoad == (page == "event_rudevav_offer"))
            .All(pack => pack.PriceValue <= 0 || pack.PackageNameIAP.Length > 0),
    };
}
