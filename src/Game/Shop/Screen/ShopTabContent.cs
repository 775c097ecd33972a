namespace Eightfold;

/// <summary>Content of a shop tab.</summary>
/// <param name="Page">Template name of the page, in the folder "ui/ui_shop". Several tabs can share one.</param>
/// <param name="Family">Packs that are sold on the tab; null for none.</param>
/// <param name="Filter">Selects the packs of the family that the tab shows; null for all.</param>
internal sealed record ShopTabContent(string Page, PackFamily? Family = null, Func<PurchasePack, bool>? Filter = null)
{
    public static readonly Dictionary<ShopTab, ShopTabContent> All = new()
    {
        [ShopTab.FIRST_PURCHASE] = new("first_purchase", PackFamily.FirstPurchase, pack => pack == PlayerShop.GetCurrentFirstPurchasePack(out _))
        {
            GetEndTime = _ => PlayerShop.GetCurrentFirstPurchasePack(out var end) is null ? 0 : end, RedDot = NotificationType.SPECIAL_OFFER_NEW,
            CountClaimable = _ =>
                PlayerShop.GetCurrentFirstPurchasePack(out var end) is not null
                    && PlayerLocalData.Instance.IsEventPageUnseen(nameof(ShopTab.FIRST_PURCHASE), end) ? 1 : 0,
        },
        [ShopTab.BUNDLES] = new("bundles", PackFamily.Bundles) { GetEndTime = TimeHelper.GetLastSecondOfDayTimestamp },
        [ShopTab.BUNDLES_DAILY] = new("offers", PackFamily.DailyBundles)
        {
            GetEndTime = TimeHelper.GetLastSecondOfDayTimestamp, RedDot = NotificationType.DAILY_BUNDLE_FREE
        },
        [ShopTab.BUNDLES_WEEKLY] = new("offers", PackFamily.WeeklyBundles) { GetEndTime = TimeHelper.GetNextMonday,
            RedDot = NotificationType.WEEKLY_BUNDLE_FREE },
        [ShopTab.PREMIUM_CARD] = new("cards", PackFamily.SubscriptionCards),
        [ShopTab.LIFE_TIME_PACK] = new("cards", PackFamily.LifetimePacks),
        [ShopTab.CURRENCY_GEM] = CreateCurrencyTab(ShopSection.Gem) with { RedDot = NotificationType.SHOP_ADS_GEM },
        [ShopTab.CURRENCY_STAMINA] = CreateCurrencyTab(ShopSection.Energy) with { GetEndTime = TimeHelper.GetLastSecondOfDayTimestamp,
            RedDot = NotificationType.SHOP_ADS_STAMINA },
        [ShopTab.CURRENCY_SKIP_TICKET] = new("wares", PackFamily.SkipTickets)
        {
            GetEndTime = TimeHelper.GetLastSecondOfDayTimestamp, RedDot = NotificationType.SHOP_SKIP_TICKET
        },
        [ShopTab.CURRENCY_FRIEND] = CreateCurrencyTab(ShopSection.FriendPoint) with
        {
            GetEndTime = TimeHelper.GetLastSecondOfDayTimestamp, TabCurrency = MoneyType.FriendPoint
        },
        [ShopTab.COSTUME] = new("costumes", PackFamily.Costumes),
        [ShopTab.PET_TAB_GEM] = new("wares", PackFamily.PetShop) { GetEndTime = TimeHelper.GetNextMonday, RedDot = NotificationType.SHOP_ADS_PET },
        [ShopTab.PET_TAB_IAP] = new("bundles", PackFamily.PetEggs),
        [ShopTab.HERO_COIN_SHOP] = new("wares", PackFamily.HeroCoins)
        {
            TopBar = TopBarLayout.HeroCoinShop, HidesOwnedItems = true, InfoKey = "hero_coin_description"
        },
        [ShopTab.GROWFUND] = new("growth") { CountClaimable = GrowthFundPage.CountClaimable, RedDot = NotificationType.SHOP_CAN_CLAIM_GROW },
        [ShopTab.ACCUMULATION] = new("vip") { CountClaimable = VipRewardsPage.CountClaimable, RedDot = NotificationType.SHOP_CAN_CLAIM_ACCUMULATION },
    };

    /// <summary>Returns the time when the content changes. The argument is the current time.</summary>
    public Func<long, long>? GetEndTime { get; init; }

    /// <summary>Whether packs are hidden whose content the player already owns.</summary>
    public bool HidesOwnedItems { get; init; }

    /// <summary>Red dot that is shown while there is something to claim on the tab.</summary>
    public NotificationType? RedDot { get; init; }

    public TopBarLayout TopBar { get; init; } = TopBarLayout.Shop;

    /// <summary>Currency of this tab only, which the top bar shows instead of the usual ones.</summary>
    public MoneyType TabCurrency { get; init; } = MoneyType.None;

    /// <summary>Text key of the explanation behind the page's info button; null for none.</summary>
    public string? InfoKey { get; init; }

    /// <summary>Returns the number of claimable rewards; null to count the packs that are free or cost an ad instead.</summary>
    public Func<PlayerContext, int>? CountClaimable { get; init; }

    /// <summary>Returns the packs that the player can see, in display order.</summary>
    public List<PurchasePack> PacksFor(PlayerContext player) => Family is null ? [] :
    [
        .. Family.Packs.OnSale(player).Where(pack =>
            Filter?.Invoke(pack) != false && pack.IsFor(player.Info.IsFreeUser) && !(HidesOwnedItems && Family.IsPurchaseBlocked(player, pack))),
    ];

    /// <summary>Number shown on the tab's badge: claimable rewards, or packs that are free or cost an ad.</summary>
    public int GetBadgeCount(PlayerContext player) => CountClaimable?.Invoke(player)
        ?? PacksFor(player).Count(pack => Family!.IsClaimable(pack, player));

    private static ShopTabContent CreateCurrencyTab(ShopSection section) => new("wares", PackFamily.Currency, pack => pack.ShopSection == section);
}
