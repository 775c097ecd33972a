/*
 * Opens chests for two requests, pays out rewards for accumulated draws and stores the wish list
 * that influences the draws. Both opening requests pass through Open, which checks, takes the
 * payment, draws, grants and writes the granted items to the answer; the callers then append their
 * own fields. The draw points in PlayerShop link the steps: Open adds to them for premium chests,
 * Draw reads them to decide on the first weapon, and ClaimDrawRewards turns them into rewards.
 */
using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>Opens chests, with the drop rates that players are shown, and grants additional rewards for the number of chests opened.</summary>
public sealed class ChestFeature : Feature
{
    /// <summary>Draw weight that is high enough to make a result practically certain.</summary>
    private const float CertainWeight = 1_000_000;

    public ChestFeature()
    {
        On(OpCode.CHEST_GACHA_OPEN, OpenShopChest);
        On(OpCode.EVENT_LUNAR_NEW_YEAR_GACHA_OPEN, OpenEventChest);
        On(OpCode.CHEST_GACHA_ACCUMULATION_CLAIM, ClaimDrawRewards);
        On(OpCode.WISH_LIST_WEAPON_GACHA, SetWishList);
    }

    /// <summary>Limits the waiting time for free chests, in case they were opened while the clock was ahead.</summary>
    protected internal override void BeginDay(Account account)
    {
        // A stored time can only move closer. With an interval of 100 seconds, a time 500 seconds
        // ahead becomes 100 seconds ahead, while one 40 seconds ahead stays; chests without an
        // entry are skipped.
        var nextFreeTimes = account.Get<PlayerShop>().NextFreeDrawTimes;
        foreach (var chest in Server.GetTable(AssetPaths.ShopChests).Chests)
            if (nextFreeTimes.TryGetValue(chest.Id, out var nextFreeTime))
                nextFreeTimes[chest.Id] = Math.Min(nextFreeTime, Server.Now + chest.FreeDrawInterval);
    }

    private LogicCode OpenShopChest(Request request)
    {
        var (id, isSingle, isPaidByAd) = (request.Body.GetByte(), request.Body.GetBool(), request.Body.GetBool());
        var code = Open(request, id, isSingle, isPaidByAd);
        if (code == LogicCode.SUCCESS) request.Answer.PutBool(isPaidByAd);
        return code;
    }

    /// <summary>Opens the chest of the lunar new year event.</summary>
    private LogicCode OpenEventChest(Request request)
    {
        // The flag comes before the id here, the reverse of OpenShopChest, and the answer keeps
        // that order after the granted items.
        var (isSingle, id) = (request.Body.GetBool(), request.Body.GetByte());
        if (Server.Feature<LiveEventFeature>().FindProgress(request.Account, LiveEvents.LunarNewYearExchange).Progress is null) return LogicCode.EVENT_OVER;
        // Restricts this request to chests of the event; an unknown id gives null, which fails the
        // comparison too.
        var isEventChest = Server.GetTable(AssetPaths.ShopChests).GetChest(id)?.Event == GameEventType.EVENT_LUNAR_NEW_YEAR_GACHA;
        var code = isEventChest ? Open(request, id, isSingle, isPaidByAd: false) : LogicCode.SHOP_GACHA_NOT_FOUND;
        if (code != LogicCode.SUCCESS) return code;
        request.Answer.PutBool(isSingle);
        request.Answer.PutByte(id);
        return code;
    }

    private LogicCode Open(Request request, int id, bool isSingle, bool isPaidByAd)
    {
        if (Server.GetTable(AssetPaths.ShopChests).GetChest(id) is not { } chest) return LogicCode.SHOP_GACHA_NOT_FOUND;
        var (account, player) = (request.Account, Server.ContextOf(request.Account));
        if (chest.SecondsLeft(player) == 0) return LogicCode.SHOP_GACHA_NOT_FOUND;
        if (player.IsBagFull) return LogicCode.ITEM_FULL_SLOT;
        // Must stay the last check, since TryPay already takes the price or uses up the free draw.
        // An ad pays for a single draw only, and then TryPay isn't called.
        if (isPaidByAd ? !isSingle || !chest.IsForAd(player) : !TryPay(account, player, chest, isSingle)) return LogicCode.NOT_ENOUGH_RESOURCES;
        if (isPaidByAd)
        {
            chest.RecordFreeDraw(player);
            Server.Treasury.CountAd(account);
        }

        var count = isSingle ? 1 : ShopChest.MultiDrawCount;
        // Has to run before AddDraws below, because Draw looks for zero draw points to recognise a
        // first draw.
        var granted = Server.Rewards.Grant(account, Draw(account, chest, count));
        Server.Feature<LiveEventFeature>().AddToArmoury(account, granted.Equipment);
        request.Answer.PutJson(granted);
        if (chest.IsPremium) player.Shop.AddDraws(id, count, Server.GetTable(AssetPaths.ChestDrawRewards).FindTrack(id));
        if (!chest.CountsAsChest) return LogicCode.SUCCESS;
        Server.CountAction(account, QuestType.OPEN_GACHA, count);
        Server.CountAction(account, chest.IsPremium ? QuestType.OPEN_GACHA_PREMIUM : QuestType.OPEN_GACHA_BASIC, count);
        return LogicCode.SUCCESS;
    }

    private IEnumerable<Resource> Draw(Account account, ShopChest chest, int count)
    {
        var isRateUp = EventCalendar.Of(Server, account).GetActiveRun(GameEventType.EVENT_GACHA_RATE_UP, Server.Now) is not null;
        var lootTable = Server.Rewards.GetLootTable(account, isRateUp ? chest.EventLootTableId : chest.LootTableId);
        var (shop, equipment) = (account.Get<PlayerShop>(), Server.GetTable(AssetPaths.Equipment));
        var weight = chest.CreateWeightFunction(shop.WishListHeroes, equipment);
        // The first premium draw is a weapon for a hero on the player's wish list. So is the next one after the last
        // reward for draws was claimed, unless points are left over.
        var firstWeight = chest.IsPremium && shop.DrawPoints.GetValueOrDefault(chest.Id) == 0
            ? chest.CreateWeightFunction(shop.WishListHeroes, equipment, CertainWeight)
            : weight;
        // ToList makes the random draws happen once, here; a lazy sequence would draw again each
        // time it is enumerated.
        return Enumerable.Range(0, count).Select(draw => lootTable.Draw(Server.Random, draw == 0 ? firstWeight : weight)).ToList();
    }

    private bool TryPay(Account account, PlayerContext player, ShopChest chest, bool isSingle)
    {
        // Any stops at the first price that TryPay accepts, so the order of the prices decides
        // what is spent, and at most one is paid. Multiple draws are never free.
        if (!isSingle || !chest.IsFree(player)) return chest.GetAlternativePrices(isSingle).Any(cost => Server.Treasury.TryPay(account, cost));
        chest.RecordFreeDraw(player);
        return true;
    }

    private LogicCode ClaimDrawRewards(Request request)
    {
        var (id, shop, claims) = (request.Body.GetInt(), request.Account.Get<PlayerShop>(), request.Account.Get<ChestClaims>());
        if (Server.GetTable(AssetPaths.ChestDrawRewards).FindTrack(id) is not { } track
            || !DrawRewardTrack.IsOpenTo(Server.ContextOf(request.Account)))
            return LogicCode.INVALID_INPUT_DATA;
        var earned = track.GetRewards(claims.ClaimedCounts.GetValueOrDefault(id), shop.DrawPoints.GetValueOrDefault(id));
        if (earned.Count == 0) return LogicCode.INVALID_INPUT_DATA;
        // The rewards were computed from the old points and claimed count, so both are updated
        // only now. The points are read again after this call, so that the stored count matches
        // whatever it leaves over.
        shop.MarkDrawRewardsClaimed(id, track.MaxMilestone);
        claims.ClaimedCounts[id] = shop.DrawPoints.GetValueOrDefault(id);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, earned));
        request.Answer.PutInt(id);
        return LogicCode.SUCCESS;
    }

    private LogicCode SetWishList(Request request)
    {
        var (heroIds, size) = (request.Body.GetIntList(), Server.GetTable(AssetPaths.WishListSizeData).MaxHeroes);
        // Needs exactly the configured number of different heroes. With a size of 3, the lists [1,
        // 2] and [1, 2, 2] are refused, as is an id equal to PlayableCount.
        if (heroIds.Count != size || heroIds.Distinct().Count() != size || heroIds.Exists(heroId => heroId is < 0 or >= PlayerHeroes.PlayableCount))
            return LogicCode.INVALID_INPUT_DATA;
        request.Account.Get<PlayerShop>().WishListHeroes = heroIds;
        return LogicCode.SUCCESS;
    }

    [StoredAs("ChestClaims")]
    private sealed class ChestClaims
    {
        /// <summary>Number of opened chests up to which the rewards were claimed, by chest type.</summary>
        [JsonProperty("0")]
        public Dictionary<int, int> ClaimedCounts { get; set; } = [];
    }
}
