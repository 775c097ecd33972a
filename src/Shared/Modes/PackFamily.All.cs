namespace Eightfold;

/// <summary>Packs sold by the battle modes, and the list of all pack families.</summary>
public sealed partial record PackFamily
{
    public static readonly PackFamily ArenaShop = new(AssetPaths.ArenaShopData, ShopRequest: OpCode.ARENA_SHOP_BUY, AdRequest: OpCode.ARENA_SHOP_BUY)
    {
        Limits = [new(player => player.Account.Get<PlayerArena>().PurchaseCounts, pack => pack.MaxPurchases)], NeedsBagSpace = true, NeedsConfirmation = true,
        AdPlacement = pack => $"arena_shop{pack.Id}", MessageFormat = new ClaimFormat(IdWidth.Int, IdWidth.Int, FlagCount: 1),
        OnPurchase = (player, pack) =>
        {
            if (pack.Id == PlayerArena.AdPackId) player.Account.Get<PlayerArena>().AdPacksToday++;
        },
    };
    public static readonly PackFamily SurvivalShop = new(AssetPaths.SurvivalShopData, ShopRequest: OpCode.SURVIVAL_SHOP_BUY)
    {
        Limits = [new(player => player.Account.Get<PlayerSurvival>().PurchaseCounts, pack => pack.MaxWeeklyPurchases)], NeedsBagSpace = true,
    };

    /// <summary>All pack families: first those of the shop and the battle modes, then those of live events and lands.</summary>
    public static IReadOnlyList<PackFamily> All => field ??=
    [
        Currency, SkipTickets, FirstPurchase, Bundles, DailyBundles, SegmentPacks, WeeklyBundles, SubscriptionCards, LifetimePacks, GrowthFund,
        Costumes, HeroCoins, PetShop, PetEggs,
        ArenaShop, SurvivalShop, Heroes, StarterPacks, FlashSales, StarterCostumes, HeroWeapons, EnhanceOffers,
        SpecialOffers, GroupedFlashSales, SelectableStarterPacks, StarterWeapons, FullSets, SkipAdPacks,
        .. LiveEvents.All.Values.SelectMany(liveEvent => liveEvent.Shops), .. Land.HeroLands.Select(land => land.Shop!),
    ];
}
