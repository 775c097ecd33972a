namespace Eightfold;

/// <summary>
/// Packs that are sold in the same way, with the rules for their purchase: requests for each payment method, limits and
/// effects. Client and server share the same definition, so a pack is never sold at another price than displayed.
/// </summary>
/// <param name="StoreRequest">Request that is sent after a payment in the store; null if none of the packs is sold there.</param>
/// <param name="ShopRequest">Request for packs that are free or cost a game currency; null if there are none.</param>
/// <param name="AdRequest">Request for packs that are paid for by watching an ad; null to send the ShopRequest.</param>
public sealed partial record PackFamily(PackTable Packs, OpCode? StoreRequest = null, OpCode? ShopRequest = null, OpCode? AdRequest = null)
{
    public PackLimit[] Limits { get; init; } = [];

    /// <summary>Format of the requests for packs that aren't paid for in the store, and of the responses to all purchases.</summary>
    public ClaimFormat MessageFormat { get; init; } = IdWidth.Int;

    /// <summary>
    /// Whether the response to a payment in the store contains only the ids of the pack and the product, without the
    /// rewards. That is so if <see cref="MessageFormat"/> puts the id first. The ids are also sent if the purchase is
    /// refused.
    /// </summary>
    public bool HasShortStoreResponse => StoreRequest is not null && MessageFormat.IsIdBeforeRewards;

    /// <summary>
    /// Returns how often the player has ever bought each pack. <see cref="PurchasePack.Bonus"/> is then only granted
    /// with the first purchase of a pack. Null to grant it with every purchase.
    /// </summary>
    public Func<PlayerShop, Dictionary<int, int>>? TotalPurchaseCounts { get; init; }

    /// <summary>
    /// Whether a rule other than the <see cref="Limits"/> prevents the purchase of a pack, for example because the
    /// player already owns its content.
    /// </summary>
    public Func<PlayerContext, PurchasePack, bool> IsPurchaseBlocked { get; init; } = (_, _) => false;

    /// <summary>Whether the player has bought a pack that is sold only once, without <see cref="Limits"/>.</summary>
    public Func<PlayerContext, PurchasePack, bool> IsBought { get; init; } = (_, _) => false;

    /// <summary>Returns the rewards of a pack whose content varies; null for fixed content.</summary>
    public Func<PlayerContext, PurchasePack, List<Resource>>? VariableRewards { get; init; }

    /// <summary>
    /// Returns the number of battle pass levels that a pack adds. Near the pass's maximum level, it is lower than the
    /// number in the table.
    /// </summary>
    public Func<PlayerContext, PurchasePack, int> AddedPassLevels { get; init; } = (_, _) => 0;

    /// <summary>Choice of the content by the player; null if no pack has any.</summary>
    public PackSelection? Selection { get; init; }

    /// <summary>
    /// Returns the time of the last purchase by pack, for packs that are free or paid for by watching an ad. Null if
    /// there is no waiting time between two purchases.
    /// </summary>
    public Func<PlayerContext, Dictionary<int, long>>? LastFreeOrAdPurchases { get; init; }

    /// <summary>
    /// Analytics events: the first for purchases in the store, the second for all others, including those for ads and
    /// game currencies. Null for none.
    /// </summary>
    public (AnalyticsEvent Paid, AnalyticsEvent Free)? PurchaseAnalytics { get; init; }

    /// <summary>Ad placement name for analytics.</summary>
    public Func<PurchasePack, string> AdPlacement { get; init; } = pack => $"watch_ads_daily_{pack.Id}";

    /// <summary>Effect of a purchase besides its rewards and counts.</summary>
    public Action<PlayerContext, PurchasePack>? OnPurchase { get; init; }

    /// <summary>Whether the packs grant daily rewards by mail, beginning with the purchase.</summary>
    public bool SendsDailyMail { get; init; }

    /// <summary>
    /// Whether players of the server share some of the stock in the shop that sells the packs. The client then updates
    /// the stock after each purchase.
    /// </summary>
    public bool HasSharedStock { get; init; }

    /// <summary>Whether no pack can be bought while the bag is full, even one without gear.</summary>
    public bool NeedsBagSpace { get; init; }

    /// <summary>
    /// Text key of the confirmation prompt before a payment in the store; null for none. For game currencies, see
    /// <see cref="NeedsConfirmation"/>.
    /// </summary>
    public string? ConfirmationKey { get; init; }

    /// <summary>Whether the player must confirm every purchase for a game currency. Otherwise, only large amounts need a confirmation.</summary>
    public bool NeedsConfirmation { get; init; }

    /// <summary>Returns the request for a payment method; null if these packs don't support it.</summary>
    public OpCode? RequestFor(PaymentMethod method) => method switch
    {
        PaymentMethod.Store => StoreRequest,
        PaymentMethod.NotForSale => null,
        PaymentMethod.Ad => AdRequest ?? ShopRequest,
        _ => ShopRequest,
    };

    /// <summary>Returns the number of purchases that the player has left; null for no limit.</summary>
    public int? RemainingPurchasesOf(PurchasePack pack, PlayerContext player) =>
        IsBought(player, pack) || IsPurchaseBlocked(player, pack) || PackSelection.IsExhausted(pack, player) ? 0 : RemainingByLimits(pack, player);

    /// <summary>Whether the pack is unavailable only because the player already owns its content.</summary>
    public bool IsOwned(PurchasePack pack, PlayerContext player) =>
        (pack.Rewards.Exists(player.Owns) || PackSelection.IsExhausted(pack, player)) && !IsBought(player, pack) && RemainingByLimits(pack, player) != 0;

    /// <summary>Returns the items that the player has chosen for a pack. Empty while the choice is incomplete, unless the pack is sold out.</summary>
    public List<Resource> SelectedItemsOf(PurchasePack pack, PlayerContext player) =>
        Selection is { } selection && (RemainingPurchasesOf(pack, player) == 0 || !selection.IsIncomplete(pack, player)) ? selection.ItemsOf(pack, player) : [];

    /// <summary>Returns the time when a free pack, or a pack for watching an ad, is available again; null if it is available now.</summary>
    public long? AvailableAgainAt(PurchasePack pack, PlayerContext player) =>
        LastFreeOrAdPurchases?.Invoke(player).TryGetValue(pack.Id, out var last) == true && last + pack.FreeInterval is var time && time > player.Rules.Now
            ? time
            : null;

    /// <summary>Whether the player can still buy any of the packs on sale.</summary>
    public bool IsOffered(PlayerContext player) => Packs.OnSale(player).Any(pack => RemainingPurchasesOf(pack, player) != 0);

    /// <summary>Returns the reason why a pack isn't available, or SUCCESS if it is. Doesn't check whether the player can afford it.</summary>
    public LogicCode CheckAvailability(PurchasePack pack, PlayerContext player) =>
        RequestFor(pack.PaymentMethod) is null || !pack.IsFor(player.Info.IsFreeUser) || Packs.EndTimeOf(pack, player) <= player.Rules.Now
            ? LogicCode.PURCHASE_PACK_NOT_FOUND
        : RemainingPurchasesOf(pack, player) == 0 ? LogicCode.PURCHASE_PACK_SOLD_OUT
        : AvailableAgainAt(pack, player) is not null ? LogicCode.WATCH_ADS_PACK_SOLD_OUT
        : (NeedsBagSpace && player.IsBagFull) || !player.HasBagSpaceFor(RewardsOf(pack, player)) ? LogicCode.ITEM_FULL_SLOT
        : LogicCode.SUCCESS;

    /// <summary>Whether a pack is available for free, for an ad, or for an event currency that has no other use.</summary>
    public bool IsClaimable(PurchasePack pack, PlayerContext player, MoneyType eventCurrency = MoneyType.None) =>
        (pack.PaymentMethod is PaymentMethod.Free or PaymentMethod.Ad
            || (pack.PaymentMethod == PaymentMethod.GameCurrency && pack.Cost.MoneyType == eventCurrency && pack.Costs.TrueForAll(player.Info.CanAfford)))
        && CheckAvailability(pack, player) == LogicCode.SUCCESS;

    public bool HasFirstPurchaseBonus(PurchasePack pack, PlayerShop shop) =>
        TotalPurchaseCounts is not null && pack.Bonus.Count > 0 && TotalPurchaseCounts(shop).GetValueOrDefault(pack.Id) == 0;

    /// <summary>Returns the rewards of the next purchase.</summary>
    public List<Resource> RewardsOf(PurchasePack pack, PlayerContext player) =>
    [
        .. VariableRewards?.Invoke(player, pack) ?? pack.GetRewards(),
        .. VariableRewards is null && (HasFirstPurchaseBonus(pack, player.Shop) || TotalPurchaseCounts is null) ? pack.Bonus : [],
        .. Selection?.ItemsOf(pack, player) ?? [],
        .. Selection?.BonusOf(pack, player) ?? [],
    ];

    /// <summary>Resets the purchase counts of packs with a daily limit.</summary>
    public void ResetDailyLimits(PlayerContext player)
    {
        foreach (var pack in Packs.OnSale(player))
            if (pack.IsLimitedPerDay)
                foreach (var limit in Limits) limit.CountsOf(player).Remove(pack.Id);
    }

    /// <summary>Records a purchase and applies its effects.</summary>
    public void RecordPurchase(PurchasePack pack, PlayerContext player)
    {
        foreach (var limit in Limits) limit.CountsOf(player).ChangeCount(pack.Id, 1);
        TotalPurchaseCounts?.Invoke(player.Shop).ChangeCount(pack.Id, 1);
        if (pack.PaymentMethod is PaymentMethod.Ad or PaymentMethod.Free) LastFreeOrAdPurchases?.Invoke(player)[pack.Id] = player.Rules.Now;
        if (Selection is { IsClearedByPurchase: true } selection && RemainingPurchasesOf(pack, player) != 0)
            selection.GetSelectedPositions(player).Remove(pack.Id);
        OnPurchase?.Invoke(player, pack);
        if (pack.PaymentMethod != PaymentMethod.Store) return;
        if (!EndsFirstPurchaseOffer) player.Shop.PurchasesIgnoredByFirstOffer++;
        player.Info.IsFreeUser = false;
        player.Account.Get<PlayerSpecialOffer>().IsFirstPurchaseGiftSent = true;
        player.Shop.PocketMoney.Pay(pack.DollarPrice, player.Rules.Now);
    }

    /// <summary>
    /// Whether a purchase in the store ends the offer for the first purchase. Purchases of costumes, pets, lifetime
    /// packs and other offers don't.
    /// </summary>
    private bool EndsFirstPurchaseOffer =>
        StoreRequest is OpCode.SHOP_PURCHASE_FIRST_TIME_PACK or OpCode.SHOP_PURCHASE_SUBSCRIPTION_PACK or OpCode.SHOP_PURCHASE_CURRENCY_PACK
        or OpCode.SHOP_PURCHASE_BUNDLE_PACK or OpCode.SHOP_PURCHASE_WEEKLY_BUNDLE_PACK or OpCode.SHOP_PURCHASE_GROWTH_PACK
        or OpCode.SHOP_BUY_CURRENCY_SKIP_TICKET or OpCode.HERO_PURCHASE;

    private int? RemainingByLimits(PurchasePack pack, PlayerContext player)
    {
        int? min = pack.IsWithdrawn ? 0 : null;
        foreach (var limit in Limits)
            if (limit.MaxOf(pack) is > 0 and var max && Math.Max(0, max - limit.CountsOf(player).GetValueOrDefault(pack.Id)) is var remaining
                && (min is null || remaining < min))
                min = remaining;
        return min;
    }
}

/// <summary>Maximum number of purchases of each pack in a period. The count is reset when a new period begins.</summary>
/// <param name="CountsOf">Returns the purchase counts by pack that the limit applies to.</param>
/// <param name="MaxOf">Returns the maximum for a pack; below 1 for no limit.</param>
public sealed record PackLimit(Func<PlayerContext, Dictionary<int, int>> CountsOf, Func<PurchasePack, int> MaxOf);

public enum PaymentMethod
{
    Free,
    Ad,
    GameCurrency,
    Store,

    /// <summary>Not for sale: a reward of an event.</summary>
    NotForSale,
}
