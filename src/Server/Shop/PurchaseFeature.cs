/*
 * Handles the requests to buy packs: finds the requested pack, takes the payment, grants the
 * rewards and writes the answer. The constructor registers one handler per op code, plus handlers
 * that save a player's choice of contents ahead of a purchase. A purchase passes through two Sell
 * methods: the first reads the request and looks up the pack, the second charges through
 * ProcessTransaction or Pay and hands out rewards only if that succeeds. Parts of the body are
 * read, and parts of the answer written, in a fixed order that belongs to the message format.
 */
using Newtonsoft.Json;

namespace Eightfold.Server;

/// <summary>
/// Sells packs, by any payment method. Each store transaction is fulfilled once. This server's own store charges no
/// real money, so its purchases are paid from a virtual budget that each account has. Purchases beyond the budget, or
/// beyond the limit of a pack, are refused.
/// </summary>
public sealed class PurchaseFeature : Feature
{
    private const int MaxTransactionIdLength = 200;

    /// <summary>
    /// Kind of unique key for transactions. The keys belong to a shared account, so that a transaction can't be used
    /// again after the buyer's account is deleted.
    /// </summary>
    private const string TransactionKeyKind = "transaction";
    private const int TransactionAccountNumber = 3;

    public PurchaseFeature()
    {
        // Families can share an op code, so requests are grouped and each code gets a single
        // handler that knows all its families. Distinct drops the repeats that arise when a family
        // uses one code for several payment methods.
        foreach (var families in PackFamily.All.SelectMany(GetRequests).Distinct().ToLookup(request => request.OpCode, request => request.Family))
            On(families.Key, request => Sell(request, families.Key, [.. families]));
        foreach (var family in PackFamily.All)
            if (family.Selection is { } selection) On(selection.Request, request => SaveSelection(request, family, selection));
    }

    protected internal override void InitializeAccount(Account account) => account.Info.IsFreeUser = true;

    protected internal override void BeginDay(Account account) => account.Get<PlayerShop>().PocketMoney.Begin(account.Info.CreatedTime);

    /// <summary>
    /// OfType drops the null results, so payment methods without a request in this family are
    /// skipped.
    /// </summary>
    private static IEnumerable<(OpCode OpCode, PackFamily Family)> GetRequests(PackFamily family) =>
        Enum.GetValues<PaymentMethod>().Select(family.RequestFor).OfType<OpCode>().Select(opCode => (opCode, family));

    private LogicCode Sell(Request request, OpCode opCode, PackFamily[] families)
    {
        // Requests for store packs contain all purchase details, even if the pack is free.
        var purchase = families.Any(family => family.StoreRequest == opCode) ? PurchaseParams.Read(request.Body) : null;
        // The format of the first family is used for reading and answering, so families that share
        // an op code must agree on it.
        var (id, player) = (purchase?.PackId ?? request.Body.GetId(families[0].MessageFormat.RequestIdWidth), Server.ContextOf(request.Account));
        // The id is sent even if the request is refused.
        if (families[0].MessageFormat.IsIdBeforeRewards) request.Answer.PutId(families[0].MessageFormat.ResponseIdWidth, id);
        // A request that names a store product is matched against all packs, so it can still be
        // completed when the pack is no longer on sale. Other requests find only packs on sale.
        // The product name must match too, so an id of 7 with the name of another pack finds
        // nothing.
        var packs = from family in families
                    from pack in purchase is { PackName.Length: > 0 } ? family.Packs.All(Server.RuleBook) : family.Packs.OnSale(player)
                    where pack.Id == id && family.RequestFor(pack.PaymentMethod) == opCode && (purchase is null || purchase.PackName == pack.StoreProductId)
                    select (family, pack);
        // Without a match, FirstOrDefault returns a tuple of nulls, which fails the pattern and
        // leads to the refusal.
        var code = packs.FirstOrDefault() is ({ } soldFamily, { } requestedPack) ? Sell(request, soldFamily, requestedPack, purchase, player)
            : LogicCode.PURCHASE_PACK_NOT_FOUND;
        // The store details below end each successful store answer. After a refusal they are sent
        // only for families with a short response.
        if (purchase is null || code != LogicCode.SUCCESS && !families[0].HasShortStoreResponse) return code;
        request.Answer.PutString(purchase.PackName, isShortString: true);
        request.Answer.PutBool(purchase.IsTest);
        return code;
    }

    /// <summary>
    /// Charges first, so a refusal leaves before anything is granted. The selection is completed
    /// before the rewards are determined, and these are determined before the purchase is recorded.
    /// </summary>
    private LogicCode Sell(Request request, PackFamily family, PurchasePack pack, PurchaseParams? purchase, PlayerContext player)
    {
        // Purchase is not null here as long as RequestFor returns the family's StoreRequest for
        // store payment, since the caller reads the details for exactly that op code.
        var code = pack.PaymentMethod == PaymentMethod.Store ? ProcessTransaction(player, family, pack, purchase!) : Pay(request.Account, family, pack, player);
        if (code != LogicCode.SUCCESS) return code;

        family.Selection?.Complete(pack, player);
        var rewards = family.RewardsOf(pack, player);
        if (pack.PaymentMethod == PaymentMethod.Store) MailFirstPurchaseGift(request.Account);
        family.RecordPurchase(pack, player);
        if (pack.PaymentMethod == PaymentMethod.Store)
        {
            Server.CountAction(request.Account, QuestType.BUY_PACK);
            MailReceipt(request.Account, pack, rewards);
        }
        SubscriptionFeature.MailFirstGifts(Server, request.Account, family, pack);
        var granted = Server.Rewards.Grant(request.Account, rewards);
        // The short response contains no rewards unless the pack has a hero. The hero is looked up
        // after the grant, so that the record exists and is current.
        if (!family.HasShortStoreResponse) request.Answer.PutJson(granted);
        // For a hero, the answer contains the hero's whole record.
        else if (pack.Rewards.Find(reward => reward.Type == ResourceType.Hero) is { } hero)
            request.Answer.PutJson(request.Account.Heroes.GetPlayerHero(hero.Id)!);
        // The other formats already got their id in the calling method, even for refusals.
        if (!family.MessageFormat.IsIdBeforeRewards) request.Answer.PutId(family.MessageFormat.ResponseIdWidth, pack.Id);
        return LogicCode.SUCCESS;
    }

    /// <summary>Mails the gift for the first purchase, regardless of its price.</summary>
    private void MailFirstPurchaseGift(Account account)
    {
        if (account.Get<PlayerSpecialOffer>().IsFirstPurchaseGiftSent) return;
        var gift = Server.GetTable(AssetPaths.FirstPurchaseData).Packs[0];
        Server.Mails.Send(account, new PlayerMail
        {
            SubjectKey = gift.NameKey, ContentKey = gift.DescriptionKey, SenderName = "Eightfold",
            ResourceRewards = gift.Rewards.ConvertAll(reward => MailAttachment.Of(reward)),
        });
    }

    private void MailReceipt(Account account, PurchasePack pack, List<Resource> rewards) => Server.Mails.AddReceipt(account, new PlayerMail
    {
        SubjectKey = pack.NameKey.Length > 0 ? pack.NameKey : "mail_purchase", ContentKey = "mail_purchase_content", SenderName = "Eightfold",
        SenderType = PlayerMail.FormattedSenderType,
        ContentArguments = [UtilityGame.FormatDollars(pack.DollarPrice)], ResourceRewards = rewards.ConvertAll(reward => MailAttachment.Of(reward)),
    });

    /// <summary>Stores the contents that the player has chosen for a pack, before the purchase.</summary>
    private LogicCode SaveSelection(Request request, PackFamily family, PackSelection selection)
    {
        // The tuple is evaluated from left to right, so the pack id is read from the body before
        // the positions.
        var (id, selectedPositions, player) = (request.Body.GetInt(), request.Body.GetIntList(), Server.ContextOf(request.Account));
        if (family.Packs.OnSale(player).FirstOrDefault(pack => pack.Id == id) is not { } pack) return LogicCode.PURCHASE_PACK_NOT_FOUND;
        if (!PackSelection.IsValid(pack, selectedPositions, player)) return LogicCode.INVALID_INPUT_DATA;
        // Replaces an earlier choice for the same pack.
        selection.GetSelectedPositions(player)[id] = selectedPositions;
        return LogicCode.SUCCESS;
    }

    /// <summary>
    /// Changes nothing until all checks have passed, so a refused transaction id stays unused and
    /// can be sent again.
    /// </summary>
    private LogicCode ProcessTransaction(PlayerContext player, PackFamily family, PurchasePack pack, PurchaseParams purchase)
    {
        if (purchase.TransactionId.Length > MaxTransactionIdLength) return LogicCode.INVALID_INPUT_DATA;
        if (Server.Accounts.Store.FindByKey(TransactionKeyKind, purchase.TransactionId) is not null
            || player.Account.Get<Transactions>().ProcessedIds.Contains(purchase.TransactionId))
            return LogicCode.PURCHASE_TRANSACTION_ALREADY_PROCESSED;
        if (family.RemainingPurchasesOf(pack, player) == 0 || !pack.IsFor(player.Info.IsFreeUser)) return LogicCode.PURCHASE_PACK_SOLD_OUT;
        if (!player.Shop.PocketMoney.CanAfford(pack.DollarPrice, player.Rules.Now)) return LogicCode.NOT_ENOUGH_RESOURCES;
        // The id is taken before the rewards are granted, so a repeated request is refused by the
        // check above.
        Server.Accounts.SetKey(TransactionKeyKind, purchase.TransactionId, Server.Accounts.GetShared(TransactionAccountNumber));
        var statistics = player.Account.Get<PlayerStatistics>();
        statistics.PurchaseCount++;
        statistics.AddRevenue(pack.DollarPrice);
        return LogicCode.SUCCESS;
    }

    /// <summary>
    /// Takes the payment last, so that an unavailable pack or an incomplete selection costs
    /// nothing. Methods other than game currency and ads pass without a charge.
    /// </summary>
    private LogicCode Pay(Account account, PackFamily family, PurchasePack pack, PlayerContext player)
    {
        if (family.CheckAvailability(pack, player) is var code and not LogicCode.SUCCESS) return code;
        if (family.Selection?.IsIncomplete(pack, player) == true) return LogicCode.INVALID_INPUT_DATA;
        if (pack.PaymentMethod == PaymentMethod.GameCurrency && !Server.Treasury.TryPay(account, pack.Costs)) return LogicCode.NOT_ENOUGH_RESOURCES;
        if (pack.PaymentMethod == PaymentMethod.Ad) Server.Treasury.CountAd(account);
        return LogicCode.SUCCESS;
    }

    /// <summary>Old transactions of the account, from before transactions were stored for all accounts together.</summary>
    [StoredAs("Transactions")]
    private sealed class Transactions
    {
        /// <summary>
        /// Only read, since new ids are stored as shared keys. The property name is part of the
        /// stored data, so changing it would lose the old ids.
        /// </summary>
        [JsonProperty("0")]
        public HashSet<string> ProcessedIds { get; set; } = [];
    }
}
