namespace Eightfold;

/// <summary>What a tab of the shop has to show.</summary>
/// <param name="Page">The template of its page, below "ui/ui_shop"; several tabs can share one.</param>
/// <param name="Family">What is sold there; null for a page that sells nothing.</param>
/// <param name="Has">Which of these packs; all of them where it is missing.</param>
internal sealed record ShopShelf(string Page, PurchaseFamily? Family = null, Func<PurchasePack, bool>? Has = null)
{
    public static readonly Dictionary<ShopTab, ShopShelf> All = new()
    {
        [ShopTab.FIRST_PURCHASE] = new("first_purchase", PurchaseFamily.FirstPurchase, pack => pack == PlayerShop.GetFirstPurchase(out _))
        {
            End = _ => PlayerShop.GetFirstPurchase(out var end) is null ? 0 : end, Dot = NotificationType.SPECIAL_OFFER_NEW,
            Gifts = _ => PlayerShop.GetFirstPurchase(out var end) is not null && PlayerLocalData.Instance.IsNew(nameof(ShopTab.FIRST_PURCHASE), end) ? 1 : 0,
        },
        [ShopTab.BUNDLES] = new("bundles", PurchaseFamily.Bundles),
        [ShopTab.BUNDLES_DAILY] = new("offers", PurchaseFamily.DailyBundles)
        {
            End = TimeHelper.NextMidNightTimeStamp, Dot = NotificationType.DAILY_BUNDLE_FREE
        },
        [ShopTab.BUNDLES_WEEKLY] = new("offers", PurchaseFamily.WeeklyBundles) { End = TimeHelper.NextMonday, Dot = NotificationType.WEEKLY_BUNDLE_FREE },
        [ShopTab.PREMIUM_CARD] = new("cards", PurchaseFamily.SubscriptionCards),
        [ShopTab.LIFE_TIME_PACK] = new("cards", PurchaseFamily.Lifetime),
        [ShopTab.CURRENCY_GEM] = Currency(ShopCurrencyType.Gem) with { Dot = NotificationType.SHOP_ADS_GEM },
        [ShopTab.CURRENCY_STAMINA] = Currency(ShopCurrencyType.Energy) with { End = TimeHelper.NextMidNightTimeStamp, Dot = NotificationType.SHOP_ADS_STAMINA },
        [ShopTab.CURRENCY_SKIP_TICKET] = new("wares", PurchaseFamily.SkipTickets)
        {
            End = TimeHelper.NextMidNightTimeStamp, Dot = NotificationType.SHOP_SKIP_TICKET
        },
        [ShopTab.CURRENCY_FRIEND] = Currency(ShopCurrencyType.FriendPoint) with { OwnMoney = MoneyType.FriendPoint },
        [ShopTab.COSTUME] = new("costumes", PurchaseFamily.Costumes),
        [ShopTab.PET_TAB_GEM] = new("wares", PurchaseFamily.Pets) { End = TimeHelper.NextMonday, Dot = NotificationType.SHOP_ADS_PET },
        [ShopTab.PET_TAB_IAP] = new("bundles", PurchaseFamily.PetEggs),
        [ShopTab.HERO_COIN_SHOP] = new("wares", PurchaseFamily.HeroCoins)
        {
            Money = TopBarLayout.HeroCoinShop, HidesHad = true, About = "hero_coin_description"
        },
        [ShopTab.GROWFUND] = new("growth") { Gifts = GrowthPage.Waiting, Dot = NotificationType.SHOP_CAN_CLAIM_GROW },
        [ShopTab.ACCUMULATION] = new("vip") { Gifts = VipRewardsPage.Waiting, Dot = NotificationType.SHOP_CAN_CLAIM_ACCUMULATION },
    };

    /// <summary>Until when it stands as it is, by the time of now.</summary>
    public Func<long, long>? End { get; init; }

    /// <summary>The player doesn't see what he owns already.</summary>
    public bool HidesHad { get; init; }

    /// <summary>Is on while something waits here.</summary>
    public NotificationType? Dot { get; init; }

    public TopBarLayout Money { get; init; } = TopBarLayout.Shop;

    /// <summary>What nothing else here is paid with; none for most.</summary>
    public MoneyType OwnMoney { get; init; } = MoneyType.None;

    /// <summary>The key of a text about it; null where nothing needs to be explained.</summary>
    public string? About { get; init; }

    /// <summary>How much waits to be claimed, where that isn't a matter of packs.</summary>
    public Func<PlayerContext, int>? Gifts { get; init; }

    /// <summary>Those that are for this player, in their order.</summary>
    public List<PurchasePack> PacksFor(PlayerContext player) => Family is null ? [] :
    [
        .. Family.Packs.OnSale(player).Where(pack =>
            Has?.Invoke(pack) != false && pack.IsFor(player.Info.IsFreeUser) && !(HidesHad && Family.IsSoldOut(player, pack))),
    ];

    /// <summary>How much there is for nothing or for a video.</summary>
    public int WaitingFor(PlayerContext player) => Gifts?.Invoke(player)
        ?? PacksFor(player).Count(pack => Family!.IsClaimable(pack, player));

    private static ShopShelf Currency(ShopCurrencyType type) => new("wares", PurchaseFamily.Currency, pack => pack.CurrencyType == type);
}
