namespace Eightfold.Server.Tests;

/// <summary>Levels of event passes, and their rewards.</summary>
public sealed class PassTests : PlayerOnServer
{
    private const int Levels = 10;

    public static TheoryData<GameEventType> All { get; } =
        [.. LiveEvents.All.Values.Where(live => live is { Leveling: not null, BulkClaims.Length: > 0 }).Select(live => live.Type)];

    /// <summary>
    /// One large gain of experience raises the pass by several levels. If the player buys the pass later, the premium
    /// rewards of all these levels can be claimed once.
    /// </summary>
    [Theory]
    [MemberData(nameof(All))]
    public void TheSecondLineIsPaidForAllLevelsOnce(GameEventType type)
    {
        var live = LiveEvents.All[type];
        Change(account =>
        {
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, live, day: 0);
            var now = MomentOf(live, account);
            var needed = Enumerable.Range(0, Levels).Sum(level => live.Leveling!.ExpToNext(level, now));
            Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)live.Leveling!.Experience, needed + 7));
            Assert.Equal((Levels, 7), (PassOf(live, account).Level, PassOf(live, account).Exp));
        });
        var isFree = live.Claims.OfType<PassClaim>().Any(claim => !claim.IsPremium);
        Assert.Equal([isFree ? LogicCode.SUCCESS : LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA], [ClaimAll(), ClaimAll()]);

        PurchasePack pack = null!;
        Change(account => pack = live.Shops[0].Packs.OnSale(Server.ContextOf(account)).First(pack => pack.Levels == 0));
        var paid = new PurchasingOutbound(new PurchaseParams(0, pack.Id, pack.StoreProductId, "paid", 0, "", IsTest: true));
        Assert.Equal(LogicCode.SUCCESS, Ask(live.Shops[0].StoreRequest!.Value, paid));
        Assert.Equal([LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA], [ClaimAll(), ClaimAll()]);
        Change(account =>
        {
            var pass = PassOf(live, account);
            Assert.All(Enumerable.Range(1, Levels), level => Assert.True(pass.IsClaimed(level, isPremium: true)));
            Assert.False(pass.IsClaimed(Levels + 1, isPremium: true));
        });

        LogicCode ClaimAll() => Ask(live.BulkClaims[0].OpCode);
    }

    /// <summary>The levels can be claimed in any order, each once. After the end of the season, the server refuses claims.</summary>
    [Fact]
    public void LevelsAreClaimedOneByOneUntilTheSeasonEnds()
    {
        var live = LiveEvents.BattlePass;
        Change(account =>
        {
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, live, day: 0);
            Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)live.Leveling!.Experience, 1000));
        });
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA], [Claim(5), Claim(2), Claim(5)]);
        Change(account => Assert.Equal([2, 5], Enumerable.Range(1, Levels).Where(level => PassOf(live, account).IsClaimed(level, isPremium: false))));
        Server.SkipTime((int)(Server.DeveloperEvents[live.Type].EndTime - Server.Now));
        Assert.Equal(LogicCode.EVENT_OVER, Claim(3));

        LogicCode Claim(int level) => Ask(OpCode.EVENT_BATTLE_PASS_LEVEL_CLAIM, new OutboundBuilder().PutInt(level).PutByte(1));
    }

    /// <summary>The request contains the target level. Levels above the last one aren't sold.</summary>
    [Fact]
    public void LevelsAreSoldUpToTheLast()
    {
        var live = LiveEvents.BattlePass;
        Change(account =>
        {
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, live, day: 0);
            account.Info.Money[MoneyType.Gem] = 60 * 29 + 59;
        });
        Assert.Equal(
            [LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA, LogicCode.NOT_ENOUGH_RESOURCES, LogicCode.SUCCESS, LogicCode.NOT_ENOUGH_RESOURCES],
            [Buy(0), Buy(31), Buy(30), Buy(29), Buy(30)]);
        Change(account => Assert.Equal((29, 59L), (PassOf(live, account).Level, account.Info.GetMoney(MoneyType.Gem))));

        LogicCode Buy(int level) => Ask(live.Leveling!.BuyRequest!.Value, new OutboundBuilder().PutInt(level));
    }

    /// <summary>The weapon was enhanced before the hero wore it.</summary>
    [Fact]
    public void HerWeaponCountsAsSheGetsIt()
    {
        const int uid = 99, quest = 5;
        Change(account =>
        {
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.DeraZududedPass, day: 0);
            account.Heroes.AddNewHero(DeraZududedFeature.HeroId, Server.RuleBook);
            var weapon = Server.GetTable(Loaders.ItemCollection).All.First(item => item.CanBeWornBy(DeraZududedFeature.HeroId, EquipmentType.Weapon));
            account.Bag.Equipments.Add(new PlayerEquipment { UId = uid, Id = weapon.Id, Level = 20 });
        });
        Assert.Equal(LogicCode.SUCCESS,
            Ask(OpCode.HERO_ITEM_EQUIP, new OutboundBuilder().PutByte(DeraZududedFeature.HeroId).PutByte(1).PutByte((int)EquipmentType.Weapon).PutInt(uid)));
        Assert.Equal(QuestState.Done, Data<PlayerDeraZududedPass>(PlayerDataType.DERA_ZUDUDED_PASS).Quests.QuestProgress[quest].State);
    }

    private EventContext MomentOf(LiveEvent live, Account account) =>
        new(EventCalendar.Of(Server, account).GetEventTime(live.Type)!, Server.Now, Server.Content);

    private static IPass PassOf(LiveEvent live, Account account) => (IPass)account.Get(live.Type, live.CreateRecord);
}
