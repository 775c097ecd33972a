using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>
/// Sells packs, whatever they cost. What the store was paid for is handed out once for each transaction, and never refused.
/// Nobody stands behind the receipts of this server's store, so nothing is charged and every purchase is believed.
/// </summary>
public sealed class PurchaseFeature : Feature
{
    public PurchaseFeature()
    {
        foreach (var families in PurchaseFamily.All.SelectMany(Requests).Distinct().ToLookup(request => request.OpCode, request => request.Family))
            On(families.Key, request => Sell(request, families.Key, [.. families]));
    }

    protected internal override void Prepare(Account account) => account.Info.IsFreeUser = true;

    private static IEnumerable<(OpCode OpCode, PurchaseFamily Family)> Requests(PurchaseFamily family) =>
        Enum.GetValues<PurchaseRoad>().Select(family.RequestFor).OfType<OpCode>().Select(opCode => (opCode, family));

    private LogicCode Sell(Request request, OpCode opCode, PurchaseFamily[] families)
    {
        // Packs that the store sells are named in full, also when they are given away.
        var purchase = families.Any(family => family.Store == opCode) ? PurchaseParams.Read(request.Body) : null;
        var (id, buyer) = (purchase?.PackId ?? request.Body.GetId(families[0].Wire.Asked), Server.BuyerOf(request.Account));
        var packs = from family in families
                    from pack in purchase is { PackName.Length: > 0 } ? family.Packs.All(Server.Book) : family.Packs.Sold(buyer)
                    where pack.Id == id && family.RequestFor(pack.Road) == opCode && (purchase is null || purchase.PackName == pack.PackageNameIAP)
                    select (family, pack);
        return packs.FirstOrDefault() is ({ } sold, { } wanted) ? Sell(request, sold, wanted, purchase, buyer) : LogicCode.PURCHASE_PACK_NOT_FOUND;
    }

    private LogicCode Sell(Request request, PurchaseFamily family, PurchasePack pack, PurchaseParams? purchase, Buyer buyer)
    {
        var refusal = pack.Road == PurchaseRoad.Store ? Settle(request.Account, pack, purchase!) : Pay(request.Account, family, pack, buyer);
        if (refusal != LogicCode.SUCCESS) return refusal;

        var rewards = family.RewardsOf(pack, buyer);
        family.Book(pack, buyer);
        SubscriptionFeature.Begin(Server, request.Account, family, pack);
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, rewards));
        request.Answer.PutId(family.Wire.Told, pack.Id);
        if (purchase is null) return LogicCode.SUCCESS;
        request.Answer.PutString(pack.PackageNameIAP, isShortString: true);
        request.Answer.PutBool(purchase.IsTest);
        return LogicCode.SUCCESS;
    }

    private static LogicCode Settle(Account account, PurchasePack pack, PurchaseParams purchase)
    {
        if (!account.Get<Transactions>().Done.Add(purchase.TransactionId)) return LogicCode.PURCHASE_TRANSACTION_ALREADY_PROCESSED;
        var statistics = account.Get<PlayerStatistics>();
        (statistics.NumberPurchase, statistics.Revenue) = (statistics.NumberPurchase + 1, statistics.Revenue + pack.PriceValue);
        return LogicCode.SUCCESS;
    }

    private LogicCode Pay(Account account, PurchaseFamily family, PurchasePack pack, Buyer buyer)
    {
        if (family.Check(pack, buyer) is var refusal and not LogicCode.SUCCESS) return refusal;
        if (pack.Road == PurchaseRoad.Money && !Server.Treasury.TryPay(account, pack.Cost)) return LogicCode.NOT_ENOUGH_RESOURCES;
        if (pack.Road == PurchaseRoad.Video) Server.Treasury.CountAdvert(account);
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
