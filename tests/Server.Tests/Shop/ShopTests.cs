/*
 * Tests the server's side of purchases: prices, limits, pocket money, piggy banks, subscription
 * cards and delivery of gear. Tests prepare the account with ChangeAccount, move time with Clock
 * and send the purchase through Buy. Buy returns the server's code and leaves the rewards in
 * _lastReward, which is therefore only valid until the next purchase. Time starts on 1 July 2026,
 * and several expected amounts are counted from that day.
 */
namespace Eightfold.Server.Tests;

public sealed class ShopTests : ServerTestBase
{
    private const int AdBreadPackId = 11;
    private const int SoupPackId = 12;

    private static readonly PaymentMethod[] PaymentMethods = Enum.GetValues<PaymentMethod>();

    /// <summary>
    /// Makes each store purchase a new transaction. Lowering it by one makes the next Buy repeat
    /// the previous transaction.
    /// </summary>
    private int _nextTransactionId;

    /// <summary>Rewards of the last purchase.</summary>
    private FullReward _lastReward = new();

    /// <summary>
    /// A million cents, or 10,000 dollars, keeps store purchases from failing for lack of pocket
    /// money. Tests about pocket money itself replace this balance with a new PocketMoney.
    /// </summary>
    public ShopTests() : base("2026-07-01") => ChangeAccount(account => account.Get<PlayerShop>().PocketMoney.BalanceCents = 1_000_000);

    public static TheoryData<int> FamilyIndexes => [.. Enumerable.Range(0, PackFamily.All.Count)];

    /// <summary>Each pack is sold only by its own payment method, at its price, and up to its limit.</summary>
    [Theory]
    [MemberData(nameof(FamilyIndexes))]
    public void EveryPackIsSoldAtItsPriceAndLimit(int index)
    {
        var family = PackFamily.All[index];
        var packs = family.Packs.All(Server.RuleBook).ToList();
        // Without this, a family whose table is empty would pass without testing anything.
        Assert.NotEmpty(packs);
        foreach (var pack in packs)
        {
            var (isSold, isInStock) = (false, false);
            ChangeAccount(account =>
            {
                // Starts the timed offers for this pack now, so that OnSale doesn't leave it out
                // merely because its sale was never opened. The results are carried out of the
                // change in the two variables above.
                account.Get<PlayerFlashSale>().StartTimes[pack.Id] = account.Get<PlayerSpecialOffer>().OpeningTimes[pack.Id] = Server.Now;
                isSold = family.Packs.OnSale(Server.ContextOf(account)).Contains(pack);
                // Store packs count as in stock even when they aren't on sale, since they are
                // still delivered. A remaining count of null means no limit, and null != 0 is
                // true, so such packs are in stock.
                isInStock = (isSold || pack.PaymentMethod == PaymentMethod.Store) && family.RemainingPurchasesOf(pack, Server.ContextOf(account)) != 0;
            });
            // Packs paid in the store are delivered even after their event. Others are refused then, and sold-out packs always are.
            if (!isSold || !isInStock)
            {
                var code = Buy(family, pack, pack.PaymentMethod);
                Assert.Empty(Complaints);
                // A gem pack after its event gives PURCHASE_PACK_NOT_FOUND, a store pack after its
                // event gives SUCCESS while purchases remain, and a pack with none remaining gives
                // PURCHASE_PACK_SOLD_OUT.
                Assert.Equal(!isSold && pack.PaymentMethod != PaymentMethod.Store ? LogicCode.PURCHASE_PACK_NOT_FOUND
                    : isInStock ? LogicCode.SUCCESS
                    : LogicCode.PURCHASE_PACK_SOLD_OUT, code);
                continue;
            }
            ChangeAccount(account =>
            {
                // Matches the account to the pack's customer segment: only packs for PayUser are
                // bought by a paying account.
                account.Info.IsFreeUser = pack.Segment != CustomerSegment.PayUser;
                // Twenty times the price is more than the three purchases at most made below, and
                // lets the check at the end compute what must be left.
                foreach (var cost in pack.Costs) account.Info.Money[cost.MoneyType] = cost.Value * 20;
            });
            // Methods the family has no request for are skipped, and so are those sharing the
            // pack's own request, because the server couldn't tell them apart.
            foreach (var paymentMethod in PaymentMethods)
                if (family.RequestFor(paymentMethod) is { } otherRequest && otherRequest != family.RequestFor(pack.PaymentMethod))
                    Assert.Equal(LogicCode.PURCHASE_PACK_NOT_FOUND, Buy(family, pack, paymentMethod));
            if (pack.PaymentMethod == PaymentMethod.NotForSale) continue;

            var purchaseCount = 0;
            // Starts with null so that at least one purchase is made, then stops when none remain
            // or after three, which keeps unlimited packs from looping forever. A pack with a
            // limit of 2 is bought twice and refused once.
            for (int? remaining = null; remaining != 0 && purchaseCount < 3; purchaseCount++)
            {
                var expectedMoney = 0L;
                ChangeAccount(account =>
                {
                    // In families where the player chooses the content, the choice must be
                    // complete before the rewards are computed and the pack is bought.
                    family.Selection?.Complete(pack, Server.ContextOf(account));
                    // Computed before each purchase, not once, because rewards can depend on
                    // earlier ones: the first purchase of a gem pack gives double.
                    expectedMoney = SumMoney(family.RewardsOf(pack, Server.ContextOf(account)));
                });
                Assert.Equal(LogicCode.SUCCESS, Buy(family, pack, pack.PaymentMethod));
                Assert.Equal(expectedMoney, SumMoney(_lastReward.Resources));
                // A pack that has to wait for its next time counts as having none remaining, even
                // if its limit isn't reached.
                ChangeAccount(account =>
                    remaining = family.AvailableAgainAt(pack, Server.ContextOf(account)) is null ? family.RemainingPurchasesOf(pack, Server.ContextOf(account))
                        : 0);
                // The refused attempt isn't counted in purchaseCount. Packs with a FreeInterval
                // answer with the code for ads, the others with the general one.
                if (remaining == 0)
                    Assert.Equal(pack.FreeInterval > 0 ? LogicCode.WATCH_ADS_PACK_SOLD_OUT : LogicCode.PURCHASE_PACK_SOLD_OUT,
                        Buy(family, pack, pack.PaymentMethod));
            }
            // After three purchases, 17 of the 20 prices must be left, which also shows that
            // refused attempts cost nothing.
            if (pack.PaymentMethod == PaymentMethod.GameCurrency)
                ChangeAccount(account =>
                    Assert.All(pack.Costs, cost => Assert.Equal(cost.Value * (20 - purchaseCount), account.Info.GetMoney(cost.MoneyType))));
        }

        // Only money is compared, so other rewards in the pack don't affect the result.
        static long SumMoney(List<Resource> rewards) => rewards.Where(reward => reward.Type == ResourceType.Money).Sum(reward => reward.Value);
    }

    [Fact]
    public void UnaffordablePackIsNotDelivered()
    {
        ChangeAccount(account => account.Info.Money[MoneyType.Gem] = 39);
        var soup = Server.GetTable(AssetPaths.ShopCurrencyData).GetPurchasePack(SoupPackId)!;
        Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Buy(PackFamily.Currency, soup, PaymentMethod.GameCurrency));
        // A refusal must leave no trace: the gems are untouched, and no purchase is counted
        // towards today's limit.
        ChangeAccount(account =>
            Assert.Equal((39, 0), (account.Info.GetMoney(MoneyType.Gem), account.Get<PlayerShop>().CurrencyPackPurchasesToday.GetValueOrDefault(SoupPackId))));
    }

    /// <summary>July 1st is a Wednesday. Unspent pocket money is kept until it pays for the most expensive pack.</summary>
    [Fact]
    public void PocketMoneyArrivesOnMondays()
    {
        var packs = Server.GetTable(AssetPaths.ShopCurrencyData).Packs;
        var (mediumPack, mostExpensivePack) = (packs.Find(pack => pack.DollarPrice == 9.99f)!, packs.MaxBy(pack => pack.DollarPrice)!);
        // Replaces the large balance from the constructor, so that only the regular pocket money
        // is available.
        ChangeAccount(account => account.Get<PlayerShop>().PocketMoney = new PocketMoney());
        Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Buy(PackFamily.Currency, mostExpensivePack, PaymentMethod.Store));
        Assert.Equal(LogicCode.SUCCESS, Buy(PackFamily.Currency, mediumPack, PaymentMethod.Store));
        // A Sunday, so nothing new has arrived since Wednesday. The next day is a Monday, and its
        // money pays for exactly one medium pack.
        Clock.Set("2026-07-05");
        Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Buy(PackFamily.Currency, mediumPack, PaymentMethod.Store));
        Clock.Set("2026-07-06");
        Assert.Equal(LogicCode.SUCCESS, Buy(PackFamily.Currency, mediumPack, PaymentMethod.Store));
        Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Buy(PackFamily.Currency, mediumPack, PaymentMethod.Store));
        // A year of Mondays would pay for far more than one pack if the balance grew without
        // limit. It pays for the most expensive one, and what is left doesn't even cover the
        // medium one.
        Clock.Set("2027-07-06");
        Assert.Equal(LogicCode.SUCCESS, Buy(PackFamily.Currency, mostExpensivePack, PaymentMethod.Store));
        Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Buy(PackFamily.Currency, mediumPack, PaymentMethod.Store));
    }

    [Fact]
    public void UnspentPocketMoneyAccumulates()
    {
        ChangeAccount(account => account.Get<PlayerShop>().PocketMoney = new PocketMoney());
        Clock.Set("2026-07-20");
        // One amount is there at the start, and the Mondays 6, 13 and 20 July add three more.
        Assert.Equal(4 * PocketMoney.WeeklyCents, FetchData<PlayerShop>(PlayerDataType.SHOP).PocketMoney.BalanceAt(Server.Now));
    }

    [Fact]
    public void ChestWeekPacksAreRestockedDaily()
    {
        var family = LiveEvents.WeeklyBundle.Shop!;
        // On each day the free pack is sold once and then refused. The success on the second day
        // is what proves the restocking.
        foreach (var day in (string[])["2026-07-06", "2026-07-07"])
        {
            Clock.Set(day);
            // Assigned inside the change below, which the compiler can't follow, hence the null!
            // at the start.
            PurchasePack free = null!;
            ChangeAccount(account => free = family.Packs.OnSale(Server.ContextOf(account)).First(pack => pack.PaymentMethod == PaymentMethod.Free));
            Assert.Equal(LogicCode.SUCCESS, Buy(family, free, PaymentMethod.Free));
            Assert.Equal(LogicCode.PURCHASE_PACK_SOLD_OUT, Buy(family, free, PaymentMethod.Free));
        }
    }

    [Fact]
    public void SkipTicketWithoutPriceCostsAd()
    {
        var ticket = Server.GetTable(AssetPaths.ShopSkipTicketData).Packs.Find(pack => pack.DollarPrice == 0)!;
        // A dollar price of 0 doesn't make the pack free: the request for free packs is refused,
        // and only the one for an ad delivers it.
        Assert.NotEqual(LogicCode.SUCCESS, Buy(PackFamily.SkipTickets, ticket, PaymentMethod.Free));
        Assert.Equal(LogicCode.SUCCESS, Buy(PackFamily.SkipTickets, ticket, PaymentMethod.Ad));
    }

    [Fact]
    public void WatchingAdsGivesAdVipPoints()
    {
        var bread = Server.GetTable(AssetPaths.ShopCurrencyData).GetPurchasePack(AdBreadPackId)!;
        for (var i = 0; i < 3; i++) Assert.Equal(LogicCode.SUCCESS, Buy(PackFamily.Currency, bread, PaymentMethod.Ad));
        ChangeAccount(account => Assert.Equal(3, account.Info.GetMoney(MoneyType.VipIaaPoint)));
    }

    /// <summary>Victories fill the piggy bank up to its capacity, and buying it pays out the content. Then the next, larger one begins.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(500)]
    public void PiggyBankPaysOutItsContent(int victories)
    {
        var bank = PiggyBank.Gem;
        // The day is begun before the banks are used.
        ChangeAccount(account => Server.BeginDay(account));
        foreach (var pack in bank.Shop.Packs.All(Server.RuleBook))
        {
            var saved = 0;
            ChangeAccount(account =>
            {
                var player = Server.ContextOf(account);
                // Winning the stage named in the pack's condition is what makes this pack the next
                // one. The packs are visited in table order, which must be the order in which the
                // banks follow each other.
                account.Get<PlayerCampaign>().RecordVictory(pack.Condition.ConditionValue, questMask: 1);
                Assert.Same(pack, bank.NextPack(player));
                for (var i = 0; i < victories; i++) PiggyBank.AddVictory(player, pack.Condition.ConditionValue);
                saved = bank.RecordOf(player).Savings;
                // One victory saves something but doesn't fill the bank. 500 victories must stop
                // exactly at the capacity and not go beyond it.
                Assert.Equal((victories > 1, true), (saved == PiggyBank.CapacityOf(pack), saved > 0));
            });
            Assert.Equal(LogicCode.SUCCESS, Buy(bank.Shop, pack, PaymentMethod.Store));
            Assert.Equal(saved, _lastReward.Resources[0].Value);
        }
        // After the largest bank there is no next pack, and the last purchase has emptied the
        // savings.
        ChangeAccount(account => Assert.Equal((null, 0), (bank.NextPack(Server.ContextOf(account)), bank.RecordOf(Server.ContextOf(account)).Savings)));
    }

    [Fact]
    public void EnhancementOfferRequiresItsStage()
    {
        Clock.Set("2026-07-07");
        ChangeAccount(account => Server.BeginDay(account));
        ChangeAccount(account => Assert.False(PackFamily.EnhanceOffers.IsOffered(Server.ContextOf(account))));
        Clock.Set("2026-07-14");
        ChangeAccount(account =>
        {
            // The victory is recorded before the day begins, and the offer must be there right
            // after BeginDay. On the first date the day was begun without that victory, so there
            // was no offer.
            account.Get<PlayerCampaign>().RecordVictory(Server.GetTable(AssetPaths.DailyEnhanceData).Packs[0].Condition.ConditionValue, questMask: 1);
            Server.BeginDay(account);
            Assert.True(PackFamily.EnhanceOffers.IsOffered(Server.ContextOf(account)));
        });
    }

    /// <summary>If the game was killed before notifying the store, it repeats the request with the same transaction.</summary>
    [Fact]
    public void TransactionIsDeliveredOnce()
    {
        var gems = Server.GetTable(AssetPaths.ShopCurrencyData).Packs[0];
        Assert.Equal(LogicCode.SUCCESS, Buy(PackFamily.Currency, gems, PaymentMethod.Store));
        // The requests carry "paid 0", "paid 0" and then "paid 1", because Buy counts up again
        // after the repeat.
        _nextTransactionId--;
        Assert.Equal(LogicCode.PURCHASE_TRANSACTION_ALREADY_PROCESSED, Buy(PackFamily.Currency, gems, PaymentMethod.Store));
        // The first purchase of this pack gives twice the amount, the second doesn't.
        Assert.Equal(LogicCode.SUCCESS, Buy(PackFamily.Currency, gems, PaymentMethod.Store));
        // Double for the first purchase, nothing for the repeat and once for the last make 3. A
        // repeat that was delivered would raise the sum.
        ChangeAccount(account => Assert.Equal(gems.Rewards[0].Value * 3, account.Info.GetMoney(MoneyType.Gem)));
    }

    /// <summary>
    /// Without enough room in the bag, gear isn't sold. If the store was paid anyway, all of it is delivered, and the
    /// rest comes by mail.
    /// </summary>
    [Fact]
    public void PaidGearIsNeverDismantled()
    {
        var (gearSet, freeSlots) = (Server.GetTable(AssetPaths.FullSetOfferData).Packs[0], 4);
        // The value of such a reward is the number of pieces it gives, so the sum is the room the
        // whole set needs.
        var pieceCount = (int)gearSet.Rewards.Where(item => item.Type is ResourceType.Equipment or ResourceType.RandomItem).Sum(item => item.Value);
        Assert.True(pieceCount > freeSlots);
        ChangeAccount(account =>
        {
            var capacity = account.Bag.Capacity(Server.RuleBook);
            // Tests both sides of the limit: exactly enough room is accepted, and one piece more
            // in the bag is refused.
            FillBag(account, capacity - pieceCount);
            Assert.Equal(LogicCode.SUCCESS, PackFamily.FullSets.CheckAvailability(gearSet, Server.ContextOf(account)));
            FillBag(account, capacity - pieceCount + 1);
            Assert.Equal(LogicCode.ITEM_FULL_SLOT, PackFamily.FullSets.CheckAvailability(gearSet, Server.ContextOf(account)));
            // Measured from MaxPieces, not from the capacity used above. A paid set may fill the
            // bag up to this higher limit, so exactly four pieces still fit and the rest must
            // arrive by mail.
            FillBag(account, BagCapacity.MaxPieces - freeSlots);
        });
        Assert.Equal(LogicCode.SUCCESS, Buy(PackFamily.FullSets, gearSet, PaymentMethod.Store));
        Assert.Equal(freeSlots, _lastReward.Equipment.Count);
        ChangeAccount(account => Assert.Equal(pieceCount - freeSlots, account.Get<PlayerMailbox>().GeneralMails.Sum(mail => mail.EquipmentRewards.Count)));

        static void FillBag(Account account, int count) =>
            account.Bag.Equipments = [.. Enumerable.Range(1, count).Select(uid => new EquipmentPiece { UId = uid, Id = 2003 })];
    }

    /// <summary>Rewards arrive with the purchase and on each following day, even if the player doesn't log in.</summary>
    [Fact]
    public void SubscriptionCardPaysEveryDay()
    {
        var card = Server.GetTable(AssetPaths.ShopPremiumCard).Packs[0];
        Assert.Equal(LogicCode.SUCCESS, Buy(PackFamily.SubscriptionCards, card, PaymentMethod.Store));
        Clock.Set("2026-07-04");
        Assert.Equal(LogicCode.SUCCESS, Buy(PackFamily.SubscriptionCards, card, PaymentMethod.Store));
        ChangeAccount(account =>
        {
            // The card's mails are recognized by their subject, and the first daily reward by its
            // id, so other mail and other rewards don't count.
            var dailyRewards = account.Get<PlayerMailbox>().GeneralMails
                .Where(mail => mail.SubjectKey == card.NameKey)
                .SelectMany(mail => mail.ResourceRewards)
                .Where(reward => reward.Id == card.DailyRewards[0].Id);
            // Rewards for the two days of purchase, and for three more days.
            Assert.Equal(5 * card.DailyRewards[0].Value, dailyRewards.Sum(reward => reward.Amount));
            // Both purchases add their Duration, which is in seconds, and the four days from 1 to
            // 4 July are used up. Two cards of 30 days would leave 60 - 4 = 56.
            Assert.Equal(2 * card.Duration / TimeHelper.SecondsInDay - 4, account.Get<PlayerShop>().RemainingSubscriptionDays[card.Id]);
        });
    }

    /// <summary>The event lasts seven days. Rewards of missed days arrive at the next login.</summary>
    [Fact]
    public void EasterCardPaysForEachEventDay()
    {
        var card = Server.GetTable(AssetPaths.EventEasterPremiumCard).Collections[0].Content.Packs[0];
        // Starts the event on the current day, 1 July, so its seven days end on 7 July.
        ChangeAccount(account => Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.EasterCard, day: 0));
        Assert.Equal(LogicCode.SUCCESS, Buy(LiveEvents.EasterCard.Shop!, card, PaymentMethod.Store));
        // One reward has been mailed by 2 July and six by 12 July, long after the event. The count
        // is the same a day later, so missed days are made up once and nothing is paid beyond the
        // end.
        foreach (var (day, rewardCount) in ((string, int)[])[("2026-07-02", 1), ("2026-07-12", 6), ("2026-07-13", 6)])
        {
            Clock.Set(day);
            ChangeAccount(account =>
            {
                Server.BeginDay(account);
                var mailed = account.Get<PlayerMailbox>().GeneralMails.Where(mail => mail.SubjectKey == card.NameKey).SelectMany(mail => mail.ResourceRewards);
                Assert.Equal((day, rewardCount * card.DailyRewards[0].Value), (day, mailed.Sum(reward => reward.Amount)));
            });
        }
    }

    /// <summary>The card lasts 30 days, from July 1st.</summary>
    [Fact]
    public void CrownCardRemovesAdsWhileItLasts()
    {
        Assert.Equal(LogicCode.SUCCESS,
            Buy(PackFamily.SubscriptionCards, Server.GetTable(AssetPaths.ShopPremiumCard).Packs.Find(card => card.SkipsAds)!, PaymentMethod.Store));
        // Counting 1 July as the first day, 30 July is the 30th and still free of ads, while 31
        // July no longer is.
        foreach (var (day, isAdFree) in ((string, bool)[])[("2026-07-02", true), ("2026-07-30", true), ("2026-07-31", false)])
        {
            Clock.Set(day);
            Assert.Equal(isAdFree, FetchData<PlayerShop>(PlayerDataType.SHOP).SkipsAds);
        }
    }

    private LogicCode Buy(PackFamily family, PurchasePack pack, PaymentMethod paymentMethod)
    {
        // The family must have a request for this method, otherwise Value throws. Callers that try
        // other methods check RequestFor first.
        var opCode = family.RequestFor(paymentMethod)!.Value;
        // Store purchases name the product and a transaction, which the server uses to recognize
        // repeats. Other requests carry only the pack's id and a flag.
        Outbound request = opCode == family.StoreRequest
            ? new PurchasingOutbound(new PurchaseParams(0, pack.Id, pack.StoreProductId, $"paid {_nextTransactionId++}", 0, "", IsTest: true))
            : new OutboundBuilder().PutInt(pack.Id).PutBool(false);
        // For these families the reward is worked out from the account: with 100 points before and
        // 160 after, _lastReward holds 60. The points must be read before the request is sent.
        if (family.HasShortStoreResponse)
        {
            // The response doesn't contain the VIP points, so they are read from the account.
            var previousPoints = GetVipPoints();
            var code = Ask(opCode, request);
            _lastReward = new() { Resources = [new Resource(ResourceType.Money, (int)MoneyType.VipPoint, GetVipPoints() - previousPoints)] };
            return code;
        }
        var response = Ask<FullRewardInbound>(opCode, request);
        _lastReward = response.FullReward;
        return response.LogicCode;

        long GetVipPoints() => FetchData<PlayerBasicInfo>(PlayerDataType.BASIC_INFO).GetMoney(MoneyType.VipPoint);
    }
}
