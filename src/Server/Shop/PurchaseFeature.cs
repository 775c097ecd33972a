using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>
/// Sells packs, whatever they cost. What the store sold is handed out once for each transaction. Nobody stands behind the receipts
/// of this server's store, so they are paid with the pocket money that the account has here: beyond it, and beyond what there is of a pack, they are refused.
/// </summary>
public sealed class PurchaseFeature : Feature
{
    private const int LongestTransaction = 200;

    /// <summary>Each transaction is paid out once, whoever names it: they belong to nobody who could leave.</summary>
    private const string Paid = "transaction";
    private const int Receipts = 3;

    public PurchaseFeature()
    {
        foreach (var families in PurchaseFamily.All.SelectMany(Requests).Distinct().ToLookup(request => request.OpCode, request => request.Family))
            On(families.Key, request => Sell(request, families.Key, [.. families]));
        foreach (var family in PurchaseFamily.All)
            if (family.Filling is { } filling) On(filling.Request, request => Fill(request, family, filling));
    }

    protected internal override void Prepare(Account account) => account.Info.IsFreeUser = true;

    protected internal override void BeginDay(Account account) => account.Get<PlayerShop>().PocketMoney.Begin(account.Info.CreatedTime);

    private static IEnumerable<(OpCode OpCode, PurchaseFamily Family)> Requests(PurchaseFamily family) =>
        Enum.GetValues<PurchaseRoad>().Select(family.RequestFor).OfType<OpCode>().Select(opCode => (opCode, family));

    private LogicCode Sell(Request request, OpCode opCode, PurchaseFamily[] families)
    {
        // Packs that the store sells are named in full, also when they are given away.
        var purchase = families.Any(family => family.Store == opCode) ? PurchaseParams.Read(request.Body) : null;
        var (id, buyer) = (purchase?.PackId ?? request.Body.GetId(families[0].Wire.Asked), Server.BuyerOf(request.Account));
        // A refusal names it too.
        if (families[0].Wire.IsIdFirst) request.Answer.PutId(families[0].Wire.Told, id);
        var packs = from family in families
                    from pack in purchase is { PackName.Length: > 0 } ? family.Packs.All(Server.Book) : family.Packs.Sold(buyer)
                    where pack.Id == id && family.RequestFor(pack.Road) == opCode && (purchase is null || purchase.PackName == pack.PackageNameIAP)
                    select (family, pack);
        var outcome = packs.FirstOrDefault() is ({ } sold, { } wanted) ? Sell(request, sold, wanted, purchase, buyer) : LogicCode.PURCHASE_PACK_NOT_FOUND;
        if (purchase is null || outcome != LogicCode.SUCCESS && !families[0].IsKnown) return outcome;
        request.Answer.PutString(purchase.PackName, isShortString: true);
        request.Answer.PutBool(purchase.IsTest);
        return outcome;
    }

    private LogicCode Sell(Request request, PurchaseFamily family, PurchasePack pack, PurchaseParams? purchase, Buyer buyer)
    {
        var refusal = pack.Road == PurchaseRoad.Store ? Settle(buyer, family, pack, purchase!) : Pay(request.Account, family, pack, buyer);
        if (refusal != LogicCode.SUCCESS) return refusal;

        family.Filling?.Complete(pack, buyer);
        var rewards = family.RewardsOf(pack, buyer);
        if (pack.Road == PurchaseRoad.Store) ThankFor(request.Account);
        family.Book(pack, buyer);
        if (pack.Road == PurchaseRoad.Store)
        {
            Server.Count(request.Account, QuestType.BUY_PACK);
            WriteReceipt(request.Account, pack, rewards);
        }
        SubscriptionFeature.Begin(Server, request.Account, family, pack);
        var brought = Server.Rewards.Deliver(request.Account, rewards);
        if (!family.IsKnown) request.Answer.PutJson(brought);
        // A hero comes as he is.
        else if (pack.Rewards.Find(thing => thing.Type == TypeResources.Hero) is { } hero)
            request.Answer.PutJson(request.Account.Heroes.GetPlayerHero(hero.Id)!);
        if (!family.Wire.IsIdFirst) request.Answer.PutId(family.Wire.Told, pack.Id);
        return LogicCode.SUCCESS;
    }

    /// <summary>The first purchase brings something along, however small it is.</summary>
    private void ThankFor(Account account)
    {
        if (account.Get<PlayerSpecialOffer>().IsClaimFirstPurchase) return;
        var gift = Server.Rules(Loaders.FirstPurchaseData).Packs[0];
        Server.Mails.Send(account, new PlayerMail
        {
            Subject = gift.PackName, Content = gift.Description, SenderName = "Eightfold",
            ResourcesRewards = gift.Rewards.ConvertAll(thing => Reward.Of(thing)),
        });
    }

    private void WriteReceipt(Account account, PurchasePack pack, List<Resource> rewards) => Server.Mails.File(account, new PlayerMail
    {
        Subject = pack.PackName.Length > 0 ? pack.PackName : "mail_purchase", Content = "mail_purchase_content", SenderName = "Eightfold",
        SenderType = PlayerMail.Formatted,
        ContentMetadata = [UtilityGame.PriceInDollars(pack.PriceValue)], ResourcesRewards = rewards.ConvertAll(thing => Reward.Of(thing)),
    });

    /// <summary>The player puts something into a pack before he buys it.</summary>
    private LogicCode Fill(Request request, PurchaseFamily family, PackFilling filling)
    {
        var (id, numbers, buyer) = (request.Body.GetInt(), request.Body.GetIntList(), Server.BuyerOf(request.Account));
        if (family.Packs.Sold(buyer).FirstOrDefault(pack => pack.Id == id) is not { } pack) return LogicCode.PURCHASE_PACK_NOT_FOUND;
        if (!PackFilling.IsPossible(pack, numbers, buyer)) return LogicCode.INVALID_INPUT_DATA;
        filling.Chosen(buyer)[id] = numbers;
        return LogicCode.SUCCESS;
    }

    private LogicCode Settle(Buyer buyer, PurchaseFamily family, PurchasePack pack, PurchaseParams purchase)
    {
        if (purchase.TransactionId.Length > LongestTransaction) return LogicCode.INVALID_INPUT_DATA;
        if (Server.Accounts.Store.Find(Paid, purchase.TransactionId) is not null || buyer.Account.Get<Transactions>().Done.Contains(purchase.TransactionId))
            return LogicCode.PURCHASE_TRANSACTION_ALREADY_PROCESSED;
        if (family.LeftOf(pack, buyer) == 0 || !pack.IsFor(buyer.Info.IsFreeUser)) return LogicCode.PURCHASE_PACK_SOLD_OUT;
        if (!buyer.Shop.PocketMoney.IsEnough(pack.PriceValue, buyer.Rules.Now)) return LogicCode.NOT_ENOUGH_RESOURCES;
        Server.Accounts.Mark(Paid, purchase.TransactionId, Server.Accounts.Shared(Receipts));
        var statistics = buyer.Account.Get<PlayerStatistics>();
        (statistics.NumberPurchase, statistics.Revenue) = (statistics.NumberPurchase + 1, statistics.Revenue + pack.PriceValue);
        return LogicCode.SUCCESS;
    }

    private LogicCode Pay(Account account, PurchaseFamily family, PurchasePack pack, Buyer buyer)
    {
        if (family.Check(pack, buyer) is var refusal and not LogicCode.SUCCESS) return refusal;
        if (family.Filling?.IsMissing(pack, buyer) == true) return LogicCode.INVALID_INPUT_DATA;
        if (pack.Road == PurchaseRoad.Money && !Server.Treasury.TryPay(account, pack.Costs)) return LogicCode.NOT_ENOUGH_RESOURCES;
        if (pack.Road == PurchaseRoad.Video) Server.Treasury.CountAdvert(account);
        return LogicCode.SUCCESS;
    }

    /// <summary>What this account had been given its goods for when each still kept that by itself.</summary>
    [StoredAs("Transactions")]
    private sealed class Transactions
    {
        [JsonProperty("0")]
        public HashSet<string> Done { get; set; } = [];
    }
}
