namespace Eightfold;

/// <summary>
/// A kind of pack: where its packs stand, what the server is asked for on each road of paying, how often one can be had, and
/// what a purchase changes. Client and server read the same row, so a pack is never sold for another price than was shown.
/// </summary>
/// <param name="Store">Asked for once the store has been paid.</param>
/// <param name="Shop">The same for money of the game or for nothing.</param>
/// <param name="Video">The same for a video; where it is missing, that of the shop serves.</param>
public sealed partial record PurchaseFamily(PackTable Packs, OpCode? Store = null, OpCode? Shop = null, OpCode? Video = null)
{
    public PackLimit[] Limits { get; init; } = [];

    /// <summary>How a pack is asked for that the store doesn't sell.</summary>
    public ClaimWire Wire { get; init; } = IdWidth.Int;

    /// <summary>What the store sells of it is always the same: the answer only names the pack and the product, also to who is refused.</summary>
    public bool IsKnown => Store is not null && Wire.IsIdFirst;

    /// <summary>How often each pack was bought ever, where the first time brings more.</summary>
    public Func<PlayerShop, Dictionary<int, int>>? Ever { get; init; }

    /// <summary>Whether there is nothing left to gain by it.</summary>
    public Func<Buyer, PurchasePack, bool> IsHad { get; init; } = (_, _) => false;

    /// <summary>What is in a pack that isn't always equally full.</summary>
    public Func<Buyer, PurchasePack, List<Resource>>? Holds { get; init; }

    /// <summary>How many levels of a pass a pack brings: near the top there are fewer to be had.</summary>
    public Func<Buyer, PurchasePack, int> Levels { get; init; } = (_, _) => 0;

    /// <summary>Where the player chooses what is in some of its packs.</summary>
    public PackFilling? Filling { get; init; }

    /// <summary>When each pack was last had for a video or for nothing, where it comes back after a while.</summary>
    public Func<Buyer, Dictionary<int, long>>? LastFree { get; init; }

    /// <summary>What is noted when one of its packs is bought for money, or had without; null for nothing.</summary>
    public (Happening Paid, Happening Free)? Noted { get; init; }

    /// <summary>By this those who count videos know what one was watched for.</summary>
    public Func<PurchasePack, string> VideoPlace { get; init; } = pack => $"watch_ads_daily_{pack.Id}";

    /// <summary>What a purchase changes beside its rewards and its counts.</summary>
    public Action<Buyer, PurchasePack>? Also { get; init; }

    /// <summary>Its daily gifts come by mail, the first of them with the purchase.</summary>
    public bool BringsMail { get; init; }

    /// <summary>The whole server buys from one shelf: somebody else may have taken the last one.</summary>
    public bool IsForAll { get; init; }

    /// <summary>Nothing of it is sold into a full bag, gear or not.</summary>
    public bool NeedsRoom { get; init; }

    /// <summary>A text that is asked before the store is; null for none.</summary>
    public string? Warning { get; init; }

    /// <summary>The player is asked whether he means it: its money is hard to come by, or much of it is needed.</summary>
    public bool IsAskedAbout { get; init; }

    /// <summary>Null for a road that leads nowhere.</summary>
    public OpCode? RequestFor(PurchaseRoad road) => road switch
    {
        PurchaseRoad.Store => Store,
        PurchaseRoad.Event => null,
        PurchaseRoad.Video => Video ?? Shop,
        _ => Shop,
    };

    /// <summary>How often the pack can still be had now; null for as often as one likes.</summary>
    public int? LeftOf(PurchasePack pack, Buyer buyer) => IsHad(buyer, pack) || PackFilling.IsOwned(pack, buyer) ? 0 : LeftOnShelf(pack, buyer);

    /// <summary>It would still be there, but the player has what is in it.</summary>
    public bool IsOwned(PurchasePack pack, Buyer buyer) =>
        (pack.Rewards.Exists(buyer.Has) || PackFilling.IsOwned(pack, buyer)) && LeftOnShelf(pack, buyer) != 0;

    /// <summary>What the player has put into a pack, as long as that holds.</summary>
    public List<Resource> ChosenFor(PurchasePack pack, Buyer buyer) =>
        Filling is { } filling && (LeftOf(pack, buyer) == 0 || !filling.IsMissing(pack, buyer)) ? filling.Of(pack, buyer) : [];

    /// <summary>When a pack comes back that was had for a video or for nothing; null for one that is there.</summary>
    public long? BackAt(PurchasePack pack, Buyer buyer) =>
        LastFree?.Invoke(buyer).TryGetValue(pack.Id, out var last) == true && last + pack.RefreshTime is var back && back > buyer.Rules.Now ? back : null;

    /// <summary>Whether anything of it is offered that he hasn't.</summary>
    public bool IsOffered(Buyer buyer) => Packs.Sold(buyer).Any(pack => LeftOf(pack, buyer) != 0);

    /// <summary>Why the pack can't be had now, whatever it costs; SUCCESS when it can.</summary>
    public LogicCode Check(PurchasePack pack, Buyer buyer) =>
        RequestFor(pack.Road) is null || !pack.IsFor(buyer.Info.IsFreeUser) || Packs.EndOf(pack, buyer) <= buyer.Rules.Now ? LogicCode.PURCHASE_PACK_NOT_FOUND
        : LeftOf(pack, buyer) == 0 ? LogicCode.PURCHASE_PACK_SOLD_OUT
        : BackAt(pack, buyer) is not null ? LogicCode.WATCH_ADS_PACK_SOLD_OUT
        : (NeedsRoom && buyer.IsBagFull) || !buyer.HasRoomFor(RewardsOf(pack, buyer)) ? LogicCode.ITEM_FULL_SLOT
        : LogicCode.SUCCESS;

    /// <summary>Whether it can be had for nothing, for a video, or for money that is good for nothing else.</summary>
    public bool IsWaiting(PurchasePack pack, Buyer buyer, MoneyType own = MoneyType.None) =>
        (pack.Road is PurchaseRoad.Free or PurchaseRoad.Video
            || (pack.Road == PurchaseRoad.Money && pack.Cost.MoneyType == own && pack.Costs.TrueForAll(buyer.Info.IsEnough)))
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

    /// <summary>What was bought of packs that are there so often a day is forgotten.</summary>
    public void BeginDay(Buyer buyer)
    {
        foreach (var pack in Packs.Sold(buyer))
            if (pack.IsDaily)
                foreach (var limit in Limits) limit.Bought(buyer).Remove(pack.Id);
    }

    /// <summary>Notes a purchase.</summary>
    public void Book(PurchasePack pack, Buyer buyer)
    {
        foreach (var limit in Limits) limit.Bought(buyer).Change(pack.Id, 1);
        Ever?.Invoke(buyer.Shop).Change(pack.Id, 1);
        if (pack.Road is PurchaseRoad.Video or PurchaseRoad.Free) LastFree?.Invoke(buyer)[pack.Id] = buyer.Rules.Now;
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
        or OpCode.SHOP_PURCHASE_BUNDLE_PACK or OpCode.SHOP_PURCHASE_WEEKLY_BUNDLE_PACK or OpCode.SHOP_PURCHASE_GROWTH_PACK
        or OpCode.SHOP_BUY_CURRENCY_SKIP_TICKET or OpCode.HERO_PURCHASE;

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
