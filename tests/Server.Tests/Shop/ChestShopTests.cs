/*
 * Checks what chest draws cost, when they are free or refused, and what they give, by sending
 * requests to a test server. Open and Claim build a request and pass it to the Draw that takes an
 * operation code, which keeps the rewards in _lastReward and returns the result code. The next
 * request overwrites those rewards, so they must be checked right after their own. ChangeAccount
 * serves both to prepare the account and to read it for assertions. Cooldowns and daily limits
 * follow Clock, which the tests move themselves.
 */
namespace Eightfold.Server.Tests;

public sealed class ChestShopTests : ServerTestBase
{
    /// <summary>
    /// These ids are sent in requests and are also the keys of NextFreeDrawTimes and DrawPoints in
    /// the player's shop.
    /// </summary>
    private const int GoldenWeaponChest = 2;
    private const int BronzeChest = 3;
    private const int GoldenChest = 4;

    /// <summary>Rewards of the last request.</summary>
    private FullReward _lastReward = new();

    /// <summary>On this day, the weapon chest of the hero Ruziro is available.</summary>
    public ChestShopTests() : base("2026-01-13") { }

    [Fact]
    public void DrawIsFreeThenCostsKeyThenGems()
    {
        ChangeAccount(account => (account.Info.Money[MoneyType.KeyBasic], account.Info.Money[MoneyType.Gem]) = (11, 60));
        // The balances are those left after the draw. The first draw leaves all 11 keys, so it was
        // free, and the second takes one.
        foreach (var (keys, gems) in ((long, long)[])[(11, 60), (10, 60)]) Draw(BronzeChest, keys, gems);
        // Ten draws use up the 10 keys and leave the gems alone. From here on, single draws cost
        // 30 gems each: 60, 30, 0, and then the chest refuses.
        Draw(BronzeChest, keys: 0, gems: 60, isSingle: false);
        Draw(BronzeChest, keys: 0, gems: 30);
        Draw(BronzeChest, keys: 0, gems: 0);
        Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Open(BronzeChest));
    }

    /// <summary>Keys are used first, and never combined with gems. Ten draws at once don't use the free draw.</summary>
    [Theory]
    [InlineData(true, true, 5, 100, 5, 100)]
    [InlineData(true, false, 1, 100, 0, 100)]
    [InlineData(true, false, 0, 30, 0, 0)]
    [InlineData(true, false, 0, 29, 0, 29, false)]
    [InlineData(false, true, 10, 270, 0, 270)]
    [InlineData(false, true, 9, 270, 9, 0)]
    [InlineData(false, true, 9, 269, 9, 269, false)]
    [InlineData(false, false, 0, 270, 0, 0)]
    public void DrawsArePaidWithKeysOrGems(bool isSingle, bool hasFreeDraw, long keys, long gems, long expectedKeys, long expectedGems, bool isDrawn = true)
    {
        ChangeAccount(account =>
        {
            (account.Info.Money[MoneyType.KeyBasic], account.Info.Money[MoneyType.Gem]) = (keys, gems);
            // A next free draw at the end of time never comes, so the draw has to be paid.
            if (!hasFreeDraw) account.Get<PlayerShop>().NextFreeDrawTimes[BronzeChest] = long.MaxValue;
        });
        Assert.Equal(isDrawn ? LogicCode.SUCCESS : LogicCode.NOT_ENOUGH_RESOURCES, Open(BronzeChest, isSingle));
        // A refused draw must give nothing, not just report an error.
        Assert.Equal(!isDrawn ? 0 : isSingle ? 1 : 10, _lastReward.Equipment.Count);
        ChangeAccount(account =>
        {
            // Nine keys are too few for ten draws, so 270 gems pay for them all and the 9 keys
            // stay. With 269 gems, neither is enough and both balances stay as they were.
            Assert.Equal((expectedKeys, expectedGems), (account.Info.GetMoney(MoneyType.KeyBasic), account.Info.GetMoney(MoneyType.Gem)));
            // Zero, or no entry, means that the free draw is still there. A single draw uses it
            // and sets a time, while ten at once leave it, whether they are paid or refused.
            Assert.Equal(hasFreeDraw && !isSingle, account.Get<PlayerShop>().NextFreeDrawTimes.GetValueOrDefault(BronzeChest) == 0);
        });
    }

    /// <summary>Between ads there is a cooldown. The limit resets every day.</summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(4, 2)]
    [InlineData(10, 3)]
    public void AdVipLevelLimitsDailyAdDraws(int adVipLevel, int adDraws)
    {
        // The second day repeats the same counts on the same account, which works only if the
        // limit starts again.
        foreach (var day in (string[])["2026-01-13", "2026-01-14"])
        {
            Clock.Set(day);
            ChangeAccount(account => account.Info.VipIaaLevel = adVipLevel);
            for (var i = 0; i < adDraws; i++)
            {
                Assert.Equal(LogicCode.SUCCESS, Open(GoldenChest, isForAd: true));
                // Asked again at the same moment, the chest refuses because of the cooldown. Ten
                // minutes later it has passed.
                Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Open(GoldenChest, isForAd: true));
                Clock.Advance(TimeSpan.FromMinutes(10));
            }
            // The clock has just moved past the cooldown, so this refusal can come only from the
            // daily limit. Both cases return the same code.
            Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Open(GoldenChest, isForAd: true));
        }
    }

    /// <summary>A cooldown that began years ahead doesn't last for years.</summary>
    [Fact]
    public void CorrectedClockKeepsFreeDraws()
    {
        // Without keys, a draw that isn't free can't be paid with them, so success shows that the
        // free draw was available.
        ChangeAccount(account => account.Info.Money[MoneyType.KeyBasic] = 0);
        foreach (var day in (string[])["2030-01-13", "2026-01-13", "2026-01-14", "2026-01-15"])
        {
            Clock.Set(day);
            // The draw in 2030 starts a cooldown, and going back to 2026 finds it still running.
            // One day later the draw is free again, and so it is on the day after.
            Assert.Equal(day == "2026-01-13" ? LogicCode.NOT_ENOUGH_RESOURCES : LogicCode.SUCCESS, Open(BronzeChest));
        }
    }

    [Fact]
    public void FullBagRefusesDrawWithoutCost()
    {
        ChangeAccount(account =>
        {
            // Enough keys for ten draws, so the refusal is due to the bag and not to the price.
            account.Info.Money[MoneyType.KeyPremium] = 10;
            // Fills exactly the free slots, with ids from 5000 upwards: three free slots get 5000,
            // 5001 and 5002.
            account.Bag.Equipments.AddRange(Enumerable.Range(0, account.Bag.FreeSlots(Server.RuleBook))
                .Select(piece => new EquipmentPiece { UId = 5000 + piece, Id = 2001 }));
        });
        Assert.Equal(LogicCode.ITEM_FULL_SLOT, Open(GoldenChest, isSingle: false));
        ChangeAccount(account => Assert.Equal(10, account.Info.GetMoney(MoneyType.KeyPremium)));
    }

    [Fact]
    public void DrawMilestonesAreRewardedOnceAndRestart()
    {
        // With 195 points, a claim is refused at first and accepted once the VIP level is 10. The
        // ten keys set along with it are for the draws further down.
        ChangeAccount(account => account.Get<PlayerShop>().DrawPoints[GoldenChest] = 195);
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Claim());
        ChangeAccount(account => (account.Info.VipLevel, account.Info.Money[MoneyType.KeyPremium]) = (10, 10));
        Assert.Equal(LogicCode.SUCCESS, Claim());
        // The milestones before the last one give 1 and 5 golden keys.
        Assert.Equal(6, _lastReward.Resources.Single(reward => reward.Type == ResourceType.Money).Value);
        // The points are still 195, but the milestones they reach have been rewarded already.
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Claim());
        // Ten draws add 10 points, from 195 to 205, which reaches the last milestone. Its reward
        // is one piece of equipment and no resources.
        Assert.Equal(LogicCode.SUCCESS, Open(GoldenChest, isSingle: false));
        Assert.Equal(LogicCode.SUCCESS, Claim());
        Assert.Equal((1, 0), (_lastReward.Equipment.Count, _lastReward.Resources.Count));
        // The claim takes 200 points off and keeps the 5 beyond them. The count starts over from
        // there, so the next claim finds no milestone reached.
        ChangeAccount(account => Assert.Equal(5, account.Get<PlayerShop>().DrawPoints[GoldenChest]));
        Assert.Equal(LogicCode.INVALID_INPUT_DATA, Claim());
    }

    [Fact]
    public void OnlyCurrentHeroChestOpensAndGivesHerosWeapons()
    {
        var (ruziroChest, zezozirChest) = (7, 8);
        // Exactly the price of ten draws from a hero chest, two keys each. Had the refused chest
        // taken any, the second request would fail.
        ChangeAccount(account => account.Info.Money[MoneyType.KeyPremium] = 20);
        Assert.Equal(LogicCode.SHOP_GACHA_NOT_FOUND, Open(zezozirChest, isSingle: false));
        Assert.Equal(LogicCode.SUCCESS, Open(ruziroChest, isSingle: false));
        // All ten pieces must be for hero 3, not just some of them.
        Assert.Equal(10, _lastReward.Equipment.Count(piece => Server.GetTable(AssetPaths.Equipment)[piece.Id]!.RequiredHeroId == 3));
        ChangeAccount(account => Assert.Equal(0, account.Info.GetMoney(MoneyType.KeyPremium)));
    }

    [Fact]
    public void FirstGoldenWeaponIsForHeroOnWishList()
    {
        var wishList = new List<int> { 0, 1, 2 };
        // What a chest gives is drawn at random, so one matching weapon could be luck. Twelve in a
        // row hardly could.
        for (var i = 0; i < 12; i++)
        {
            ChangeAccount(account =>
            {
                // Resetting the points to 0 makes each round a first draw again, and the key pays
                // for it.
                account.Info.Money[MoneyType.KeyPremium] = 1;
                (account.Get<PlayerShop>().WishListHeroes, account.Get<PlayerShop>().DrawPoints[GoldenWeaponChest]) = (wishList, 0);
            });
            Assert.Equal(LogicCode.SUCCESS, Open(GoldenWeaponChest));
            Assert.Contains(Server.GetTable(AssetPaths.Equipment)[_lastReward.Equipment[0].Id]!.RequiredHeroId, wishList);
        }
    }

    /// <summary>The rockets of the lunar new year fair are drawn like chests, but an event that rewards bronze chests doesn't count them.</summary>
    [Fact]
    public void OnlyChestsCountAsChests()
    {
        const int rockets = 10;
        ChangeAccount(account =>
        {
            foreach (var liveEvent in (LiveEvent[])[LiveEvents.LunarNewYearExchange, LiveEvents.BronzeChests])
                Server.Feature<LiveEventFeature>().StartForDeveloper(account, liveEvent, day: 0);
            (account.Info.Money[MoneyType.LunarLuckyMoney], account.Info.Money[MoneyType.KeyBasic]) = (10, 10);
        });
        // The requests are sent in the order of the list, rockets first. The rocket request has
        // its flag before the id, unlike the one for chests.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS],
            [Draw(OpCode.EVENT_LUNAR_NEW_YEAR_GACHA_OPEN, new OutboundBuilder().PutBool(false).PutByte(rockets)), Open(BronzeChest, isSingle: false)]);
        // Had the rockets counted as well, the total would be higher than one multiple draw.
        ChangeAccount(account => Assert.Equal(ShopChest.MultiDrawCount,
            ((PlayerEventMilestones)Server.Feature<LiveEventFeature>().FindProgress(account, LiveEvents.BronzeChests).Progress!).Total));
    }

    /// <summary>
    /// Expects the draw to succeed and takes the balances that should remain afterwards, not the
    /// price.
    /// </summary>
    private void Draw(int chest, long keys, long gems, bool isSingle = true)
    {
        Assert.Equal(LogicCode.SUCCESS, Open(chest, isSingle));
        Assert.Equal(isSingle ? 1 : 10, _lastReward.Equipment.Count);
        ChangeAccount(account => Assert.Equal((keys, gems), (account.Info.GetMoney(MoneyType.KeyBasic), account.Info.GetMoney(MoneyType.Gem))));
    }

    /// <summary>
    /// The order and types of the fields are part of the request: the chest as a byte, then three
    /// flags. Changing them here alone would make the server read other values.
    /// </summary>
    private LogicCode Open(int chest, bool isSingle = true, bool isForAd = false) =>
        Draw(OpCode.CHEST_GACHA_OPEN, new OutboundBuilder().PutByte(chest).PutBool(isSingle).PutBool(isForAd).PutBool(false));

    private LogicCode Claim() => Draw(OpCode.CHEST_GACHA_ACCUMULATION_CLAIM, new OutboundBuilder().PutInt(GoldenChest));

    /// <summary>
    /// The rewards are stored for refused requests too, so those of an earlier success are never
    /// mistaken for them.
    /// </summary>
    private LogicCode Draw(OpCode opCode, Outbound request)
    {
        var response = Ask<FullRewardInbound>(opCode, request);
        _lastReward = response.FullReward;
        return response.LogicCode;
    }
}
