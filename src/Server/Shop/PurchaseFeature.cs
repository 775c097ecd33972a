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
    }

    private LogicCode Purchase(Request request, PurchaseFamily family)
    {
        var purchase = PurchaseParams.Read(request.Body);
        if (Server.Rules<PurchaseData>(family.Packs.Path).GetPurchasePack(purchase.PackId) is not { PackageNameIAP.Length: > 0 } pack
            || pack.PackageNameIAP != purchase.PackName) return LogicCode.PURCHASE_PACK_NOT_FOUND;
        if (!request.Account.Get<Transactions>().Done.Add(purchase.TransactionId)) return LogicCode.PURCHASE_TRANSACTION_ALREADY_PROCESSED;

        var shop = request.Account.Get<PlayerShop>();
        request.Answer.PutJson(Server.Rewards.Grant(request.Account, family.RewardsOf(pack, shop)));
        family.Book(shop, pack);
        request.Answer.PutInt(pack.Id);
        request.Answer.PutString(pack.PackageNameIAP, isShortString: true);
        request.Answer.PutBool(purchase.IsTest);
        return LogicCode.SUCCESS;
    }

    /// <summary>What this account has been given its goods for.</summary>
    private sealed class Transactions
    {
        [JsonProperty("0")]
        public HashSet<string> Done { get; set; } = [];
    }
}
