/*
 * Offers that run for a limited time are tested on the server, without the game's screens. A test
 * either moves an offer's start into the past or sets the clock to another day. BuyWithMoney sends
 * the request for a paid pack and returns the server's code, and ChangeAccount then shows what the
 * account has received. The table of offers lets one test cover families that each store their
 * start in a different place.
 */
namespace Eightfold.Server.Tests;

/// <summary>Limited-time offers: their start, their end, and the delivery of paid packs.</summary>
public sealed class LimitedOfferTests : ServerTestBase
{
    private const int BossStageId = 110110;

    /// <summary>Starts each offer for an account, at the given time in seconds.</summary>
    private static readonly Dictionary<string, (PackFamily Family, Action<Account, long> Start)> Offers = new()
    {
        ["special offer"] = (PackFamily.SpecialOffers, (account, now) => account.Get<PlayerSpecialOffer>().OpeningTimes[1] = now),
        ["sale of one"] = (PackFamily.FlashSales, (account, now) => account.Get<PlayerFlashSale>().StartTimes[1] = now),
        ["sale of three"] = (PackFamily.GroupedFlashSales, (account, now) => account.Get<PlayerFlashSale3>().Begin(1, [], now)),
        ["first packs"] = (PackFamily.StarterPacks, (account, now) => account.Get<PlayerStarterPack>().StartTime = now),
        ["second packs"] = (PackFamily.SelectableStarterPacks, (account, now) => account.Get<PlayerStarterPack2>().StartTime = now),
        ["first weapon"] = (PackFamily.StarterWeapons, (account, now) => account.Get<PlayerStarterWeapon>().OfferStartTime = now),
        ["costume"] = (PackFamily.StarterCostumes, (account, now) => account.Get<PlayerStarterPackSkin>().Begin(0, now)),
        ["weapon"] = (PackFamily.HeroWeapons, (account, now) => account.Get<PlayerHeroWeaponOffer>().Begin(0, now)),
        ["for the smith"] = (PackFamily.EnhanceOffers, (account, now) => account.Get<PlayerDailyEnhanceOffer>().StartTime = now),
    };

    /// <summary>
    /// Part of the transaction name, and raised by each purchase, so that each counts as a new
    /// payment. Lowering it by one repeats the last transaction.
    /// </summary>
    private int _nextTransactionId;

    /// <summary>
    /// One million cents, so that the balance doesn't limit the purchases in these tests.
    /// </summary>
    public LimitedOfferTests() => ChangeAccount(account => account.Get<PlayerShop>().PocketMoney.BalanceCents = 1_000_000);

    /// <summary>
    /// Test cases carry just the name, and the test looks up the family and the start action by it.
    /// </summary>
    public static TheoryData<string> OfferNames => [.. Offers.Keys];

    /// <summary>An offer is available until its last second. A paid pack is delivered even after that, but only once.</summary>
    [Theory]
    [MemberData(nameof(OfferNames))]
    public void PaidPackIsDeliveredOnceAfterOfferEnds(string name)
    {
        var (family, start) = Offers[name];
        PurchasePack pack = null!;
        ChangeAccount(account =>
        {
            start(account, Server.Now);
            // The offer has to run at this moment, because the pack is picked from those on sale.
            // One paid through the store is needed for the purchases below.
            pack = family.Packs.OnSale(Server.ContextOf(account)).First(candidate => candidate.PaymentMethod == PaymentMethod.Store);
            // With a duration of 3600 seconds, an offer that began 3599 seconds ago is still on
            // sale, and one that began 3600 seconds ago is not.
            start(account, Server.Now - pack.Duration + 1);
            Assert.Contains(pack, family.Packs.OnSale(Server.ContextOf(account)));
            start(account, Server.Now - pack.Duration);
            Assert.DoesNotContain(pack, family.Packs.OnSale(Server.ContextOf(account)));
        });
        // The offer was left in its expired state above, so this payment arrives too late for the
        // sale but is still honoured.
        Assert.Equal(LogicCode.SUCCESS, BuyWithMoney(family, pack));
        // Makes the next purchase use the same transaction name again, as if the store reported
        // one payment twice.
        _nextTransactionId--;
        Assert.Equal(LogicCode.PURCHASE_TRANSACTION_ALREADY_PROCESSED, BuyWithMoney(family, pack));
        ChangeAccount(account =>
        {
            // Points equal to those of one pack prove that the repeated transaction added nothing.
            Assert.Equal(pack.VipPoints, account.Info.GetMoney(MoneyType.VipPoint));
            Assert.Equal(0, family.RemainingPurchasesOf(pack, Server.ContextOf(account)));
        });
        // This is a new transaction, so the refusal comes from the pack's limit and not from the
        // repeated name.
        Assert.Equal(LogicCode.PURCHASE_PACK_SOLD_OUT, BuyWithMoney(family, pack));
    }

    /// <summary>These packs are for players with hardly any purchases. Ad-free days don't count as one, but the first of these packs does.</summary>
    [Fact]
    public void BeginnerCanBuyOneFirstPurchasePack()
    {
        var packs = Server.GetTable(AssetPaths.ShopFirstPurchaseData).Packs;
        Assert.Equal(LogicCode.SUCCESS, BuyWithMoney(PackFamily.SkipAdPacks, Server.GetTable(AssetPaths.SkipAdPackData).Packs[0]));
        // The purchases run in the order of the indices. The first pack succeeds, its repetition
        // is refused, and so is the other pack, which was never bought.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.PURCHASE_PACK_SOLD_OUT, LogicCode.PURCHASE_PACK_SOLD_OUT],
            new[] { 0, 0, 1 }.Select(index => BuyWithMoney(PackFamily.FirstPurchase, packs[index])));
    }

    /// <summary>A weapon is only offered if it would have won the battle, and not within a week after the last weapon offer.</summary>
    [Theory]
    [InlineData(3, 0, true)]
    [InlineData(95, 0, false)]
    [InlineData(0, 0, false)]
    [InlineData(3, 6, false)]
    [InlineData(3, 8, true)]
    public void WeaponIsOfferedAfterNarrowDefeat(int bossHealth, int daysSince, bool isOffered)
    {
        ChangeAccount(account =>
        {
            var offer = account.Get<PlayerHeroWeaponOffer>();
            // Zero days stand for no earlier offer. An offer from 6 days ago still blocks a new
            // one, and one from 8 days ago doesn't. For the case of 6 days to pass, the earlier
            // offer must also have ended by then.
            if (daysSince > 0) offer.StartTimes[0] = Server.Now - daysSince * TimeHelper.SecondsInDay;
            // With 3 percent of the boss's health left, a better weapon could have won. With 95
            // percent it couldn't, and with 0 there was nothing left to win.
            Server.Feature<OfferFeature>().OfferWeapon(account,
                new BattleResultMessage { StageId = BossStageId, HeroIds = [0], Statistics = new() { BossHealthPercent = bossHealth } });
            Assert.Equal(isOffered, PackFamily.HeroWeapons.IsOffered(Server.ContextOf(account)));
        });
    }

    /// <summary>Of each group, the player can buy one pack, and get one for an ad.</summary>
    [Fact]
    public void FlashSaleEndsAfterPurchaseAndAdPack()
    {
        var family = PackFamily.GroupedFlashSales;
        var group = Server.GetTable(AssetPaths.FlashSale3Data).Packs.FindAll(pack => pack.GroupId == 1);
        ChangeAccount(account => account.Get<PlayerFlashSale3>().Begin(1, group, Server.Now));
        Assert.Equal(LogicCode.SUCCESS, BuyWithMoney(family, group[1]));
        // Buying the second pack also uses up the third, while the first, which is the one for an
        // ad, stays available. The -1 would reveal a pack without a limit, which must not pass for
        // a sold-out one.
        ChangeAccount(account => Assert.Equal([1, 0, 0], group.ConvertAll(pack => family.RemainingPurchasesOf(pack, Server.ContextOf(account)) ?? -1)));
        // The request follows from the pack's payment method, so the same helper also gets the
        // pack for an ad.
        Assert.Equal(LogicCode.SUCCESS, BuyWithMoney(family, group[0]));
        Assert.Equal(LogicCode.PURCHASE_PACK_SOLD_OUT, BuyWithMoney(family, group[0]));
        ChangeAccount(account => Assert.False(family.IsOffered(Server.ContextOf(account))));
    }

    /// <summary>The player may have owned the costume before the hero.</summary>
    [Fact]
    public void OwnedCostumeIsNotOffered() => ChangeAccount(account =>
    {
        var (family, player) = (PackFamily.StarterCostumes, Server.ContextOf(account));
        account.Get<PlayerStarterPackSkin>().Begin(0, Server.Now);
        Assert.True(family.IsOffered(player));
        // Single also requires that the offer consists of one pack. Its first reward is the
        // costume.
        account.Bag.Costumes.Add(family.Packs.OnSale(player).Single().Rewards[0].Id);
        // The offer's time isn't over yet, so owning the costume is what ends it.
        Assert.False(family.IsOffered(player));
    });

    /// <summary>The purchase makes the player a paying customer, to whom the pack isn't offered any more.</summary>
    [Fact]
    public void FreeUserPackIsSoldOnce()
    {
        var pack = PackFamily.SegmentPacks.Packs.All(Server.RuleBook).First(pack => pack.Segment == CustomerSegment.FreeUser);
        Assert.Equal(LogicCode.SUCCESS, BuyWithMoney(PackFamily.SegmentPacks, pack));
        // On a later day, the refusal shows that the pack isn't restocked daily.
        Clock.Set("2026-07-15");
        Assert.Equal(LogicCode.PURCHASE_PACK_SOLD_OUT, BuyWithMoney(PackFamily.SegmentPacks, pack));
    }

    /// <summary>Each selectable weapon comes with its own rune.</summary>
    [Fact]
    public void SelectedWeaponComesWithItsRune()
    {
        var pack = Server.GetTable(AssetPaths.StarterPack2Data).Packs.Find(pack => pack.SelectableItems.Count > 0)!;
        // Stores the selection directly in the account. Positions count from 1, so 3 stands for
        // SelectableItems[2].
        ChangeAccount(account =>
            (account.Get<PlayerStarterPack2>().StartTime, account.Get<PlayerStarterPack2>().SelectedPositions[pack.Id]) = (Server.Now, [3]));
        Assert.Equal(LogicCode.SUCCESS, BuyWithMoney(PackFamily.SelectableStarterPacks, pack));
        ChangeAccount(account =>
        {
            Assert.Contains(account.Bag.Equipments, piece => piece.Id == pack.SelectableItems[2].Id);
            // The bonus is looked up by the same numbers, 1 to 3. The player must get the rune of
            // choice 3 and neither of the others.
            Assert.Equal([0, 0, 1], Enumerable.Range(1, 3).Select(choice => account.Bag.GetCount(ResourceType.Rune, pack.SelectionBonus[choice].Single().Id)));
        });
    }

    /// <summary>The day of purchase counts as the first. The days of two packs add up.</summary>
    [Fact]
    public void AdFreeDaysAddUpAndExpire()
    {
        var weekPack = Server.GetTable(AssetPaths.SkipAdPackData).Packs[0];
        // Two packs of 7 days cover 14 days, from July 8 to July 21. On the first day 13 are left,
        // on the last day 0, and that day is still free of ads.
        for (var i = 0; i < 2; i++) Assert.Equal(LogicCode.SUCCESS, BuyWithMoney(PackFamily.SkipAdPacks, weekPack));
        foreach (var (day, daysLeft, isAdFree) in ((string, int, bool)[])[("2026-07-08", 13, true), ("2026-07-21", 0, true), ("2026-07-22", 0, false)])
        {
            Clock.Set(day);
            var offer = FetchData<PlayerSkipAdOffer>(PlayerDataType.SKIP_AD);
            // The day is part of both tuples so that a failure shows which day it belongs to.
            Assert.Equal((day, daysLeft, isAdFree), (day, offer.TotalRemainingDays, offer.SkipsAdsToday));
        }
    }

    /// <summary>
    /// The first purchase starts one tree, enough VIP points the other. Each adds a reward per day, even if the player
    /// doesn't log in.
    /// </summary>
    [Fact]
    public void RewardTreesGrowAfterPurchases()
    {
        PlayerEventStarterAccumulation trees = null!;
        ChangeAccount(account => Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.StarterAccumulation, day: 0));
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Claim(0));
        // The pack must give some points but fewer than 150, so that the purchase starts the first
        // tree and leaves the second one closed.
        Assert.Equal(LogicCode.SUCCESS, BuyWithMoney(PackFamily.Currency,
            Server.GetTable(AssetPaths.ShopCurrencyData).Packs.Find(pack => pack is { PaymentMethod: PaymentMethod.Store, VipPoints: > 0 and < 150 })!));
        // The claims run in this order. Step 0 can be claimed once, step 1 needs another day, and
        // step 3 belongs to the tree for VIP points.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA],
            [Claim(0), Claim(0), Claim(1), Claim(3)]);
        // Two days later, the first tree has three days of growth, so steps 1 and 2 are both ready
        // although nothing happened in between.
        Clock.Set("2026-07-10");
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS], [Claim(1), Claim(2)]);
        // These points open the second tree, whose first reward is step 3. Step 4 has to wait for
        // the next day.
        ChangeAccount(account => Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.VipPoint, 150)));
        Assert.Equal([LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA], [Claim(3), Claim(4)]);
        ChangeAccount(account =>
            trees = (PlayerEventStarterAccumulation)Server.Feature<LiveEventFeature>().FindProgress(account, LiveEvents.StarterAccumulation).Progress!);
        // One purchase, three days of the first tree, and one day of the second, which began
        // today.
        Assert.Equal((1, 3, 1), (trees.PurchaseCount, trees.PurchaseTreeDays, trees.VipTreeDays));

        // Steps are numbered across both trees: of those used here, 0 to 2 belong to the
        // purchases, 3 and 4 to the VIP points.
        LogicCode Claim(int step) => Ask(OpCode.EVENT_STARTER_ACCUMULATION_CLAIM, new OutboundBuilder().PutInt(step));
    }

    /// <summary>
    /// Doesn't check whether the pack is on sale, so tests can also pay for expired or sold-out
    /// packs. The family must have a request for the pack's payment method, or taking its value
    /// throws.
    /// </summary>
    private LogicCode BuyWithMoney(PackFamily family, PurchasePack pack) => Ask<FullRewardInbound>(
        family.RequestFor(pack.PaymentMethod)!.Value,
        new PurchasingOutbound(new PurchaseParams(0, pack.Id, pack.StoreProductId, $"paid {_nextTransactionId++}", 0, "", IsTest: true))).LogicCode;
}
