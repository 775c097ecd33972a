/*
 * Defines what arena and survival sell and joins it with the other families in All. That list is
 * built when first read and then kept, so the static fields it names are set by then, and later
 * changes to the events or lands don't reach it.
 */
namespace Eightfold;

/// <summary>What the modes sell, and with it all that is sold.</summary>
public sealed partial record PurchaseFamily
{
    public static readonly PurchaseFamily Arena = new(Loaders.ArenaShopData, Shop: OpCode.ARENA_SHOP_BUY, Video: OpCode.ARENA_SHOP_BUY)
    {
        Limits = [new(buyer => buyer.Account.Get<PlayerArena>().ShopHistory, pack => pack.Limit)], NeedsRoom = true, IsAskedAbout = true,
        VideoPlace = pack => $"arena_shop{pack.Id}", Wire = new ClaimWire(IdWidth.Int, IdWidth.Int, Switches: 1),
        Also = (buyer, pack) =>
        {
            // Counted in addition to the shop history, and only for this pack.
            if (pack.Id == PlayerArena.PackAds) buyer.Account.Get<PlayerArena>().AdsShopDaily++;
        },
    };
    /// <summary>
    /// Checks purchases against WeeklyLimit, where the arena uses Limit, and names no opcode for
    /// videos.
    /// </summary>
    public static readonly PurchaseFamily Survival = new(Loaders.SurvivalShopData, Shop: OpCode.SURVIVAL_SHOP_BUY)
    {
        Limits = [new(buyer => buyer.Account.Get<PlayerSurvival>().ShopHistory, pack => pack.WeeklyLimit)], NeedsRoom = true,
    };

    /// <summary>Those of the shop, then those of the events.</summary>
    public static IReadOnlyList<PurchaseFamily> All => field ??=
    [
        Currency, SkipTickets, FirstPurchase, Bundles, DailyBundles, SegmentPacks, WeeklyBundles, Cards, Lifetime, Growth, Costumes, HeroCoins, Pets, Nests,
        Arena, Survival, Heroes, StarterPacks, FlashSales, StarterSkins, HeroWeapons, DailyEnhance,
        SpecialOffers, FlashSales3, StarterPacks2, StarterWeapons, FullSets, DaysWithoutVideos,
        .. LiveEvents.All.Values.SelectMany(live => live.Shops), .. Land.OfHeroes.Select(land => land.Packs!),
    ];
}
