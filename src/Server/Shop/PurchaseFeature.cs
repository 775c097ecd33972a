using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>
/// Hands out what was bought for real money, once for each transaction. Nobody stands behind the receipts of this server's
/// store, so nothing is charged and every purchase is believed.
/// </summary>
public sealed class PurchaseFeature : Feature
{
    public PurchaseFeature()
    {
        foreach (var family in PurchaseFamily.All) On(family.Request, request => Purchase(request, family));
        On(OpCode.SHOP_BUY_CURRENCY_BY_MONEY, request => Buy(request, isForAdvert: false));
        On(OpCode.SHOP_WATCH_ADS, request => Buy(request, isForAdvert: true));
    }

    private LogicCode Purchase(Request request, PurchaseFamily family)
    {
        var purchase = PurchaseParams.Read(request.Body);
        if (Server.Rules(family.Packs).GetPurchasePack(purchase.PackId) is not { PackageNameIAP.Length: > 0 } pack
            || pack.PackageNameIAP != purchase.PackName) return LogicCode.PURCHASE_PACK_NOT_FOUND;
        if (!request.Account.Get<Transactions>().Done.Add(purchase.TransactionId)) return LogicCode.PURCHASE_TRANSACTION_ALREADY_PROCESSED;

        var shop = request.Account.Get<PlayerShop>();
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, family.RewardsOf(pack, shop)));
        family.Book(shop, pack);
        var statistics = request.Account.Get<PlayerStatistics>();
        (statistics.NumberPurchase, statistics.Revenue) = (statistics.NumberPurchase + 1, statistics.Revenue + pack.PriceValue);
        request.Answer.PutInt(pack.Id);
        request.Answer.PutString(pack.PackageNameIAP, isShortString: true);
        request.Answer.PutBool(purchase.IsTest);
        return LogicCode.SUCCESS;
    }

    /// <summary>What costs money of the game, a video or nothing; so often a day.</summary>
    private LogicCode Buy(Request request, bool isForAdvert)
    {
        var (id, shop) = (request.Body.GetInt(), request.Account.Get<PlayerShop>());
        var pack = Server.Rules(Loaders.ShopCurrencyData).GetPurchasePack(id)
            ?? Server.Rules(Loaders.ShopSkipTicketData).GetPurchasePack(id);
        if (pack is not { PackageNameIAP.Length: 0 } || pack.IsForAdvert != isForAdvert) return LogicCode.PURCHASE_PACK_NOT_FOUND;
        if (pack.Limit > 0 && shop.CurrencyDailyBought.Of(id) >= pack.Limit) return LogicCode.PURCHASE_PACK_SOLD_OUT;
        if (!isForAdvert && !Server.Treasury.TryPay(request.Account, pack.Cost)) return LogicCode.NOT_ENOUGH_RESOURCES;
        shop.CurrencyDailyBought.Change(id, 1);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, pack.GetRewards()));
        if (isForAdvert) Server.Treasury.CountAdvert(request.Account);
        request.Answer.PutInt(id);
        return LogicCode.SUCCESS;
    }

    /// <summary>What this account has been given its goods for.</summary>
    [StoredAs("Transactions")]
    private sealed class Transactions
    {
        [JsonProperty("0")]
        public HashSet<string> Done { get; set; } = [];
    }
}
