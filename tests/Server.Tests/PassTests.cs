/*
 * Tests passes by changing the account directly on the server and then sending the same requests
 * as a client, whose result codes show what was granted or refused. Each test first starts its
 * pass with StartForDeveloper or prepares the account, because the helpers that read the pass need
 * a run in the calendar. Collection expressions evaluate their elements from left to right, so a
 * list of calls inside an assertion is also the order of the requests.
 */
namespace Eightfold.Server.Tests;

/// <summary>Levels of event passes, and their rewards.</summary>
public sealed class PassTests : ServerTestBase
{
    /// <summary>
    /// Levels gained in the first test, and the range in which claimed levels are looked up.
    /// </summary>
    private const int LevelCount = 10;

    /// <summary>
    /// The filter guarantees the leveling and the bulk claim that the theory uses. The theory also
    /// needs a first shop with a store request and a pack on sale that adds no levels.
    /// </summary>
    public static TheoryData<GameEventType> PassEvents { get; } =
        [.. LiveEvents.All.Values.Where(liveEvent => liveEvent is { Leveling: not null, BulkClaims.Length: > 0 }).Select(liveEvent => liveEvent.Type)];

    /// <summary>
    /// One large gain of experience raises the pass by several levels. If the player buys the pass later, the premium
    /// rewards of all these levels can be claimed once.
    /// </summary>
    [Theory]
    [MemberData(nameof(PassEvents))]
    public void PremiumRewardsOfAllLevelsAreClaimedOnce(GameEventType type)
    {
        var liveEvent = LiveEvents.All[type];
        ChangeAccount(account =>
        {
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, liveEvent, day: 0);
            var context = ContextOf(liveEvent, account);
            // Sums the steps from level 0 to 1 up to level 9 to 10. The 7 points given on top must
            // remain as experience within level 10.
            var requiredExperience = Enumerable.Range(0, LevelCount).Sum(level => liveEvent.Leveling!.ExpToNext(level, context));
            Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)liveEvent.Leveling!.ExpCurrency, requiredExperience + 7));
            Assert.Equal((LevelCount, 7), (PassOf(liveEvent, account).Level, PassOf(liveEvent, account).Exp));
        });
        // A pass without free rewards has nothing to claim before the purchase, so even its first
        // claim is refused.
        var hasFreeRewards = liveEvent.Claims.OfType<PassClaim>().Any(claim => !claim.IsPremium);
        Assert.Equal([hasFreeRewards ? LogicCode.SUCCESS : LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA], [ClaimAll(), ClaimAll()]);

        PurchasePack pack = null!;
        // A pack that also adds levels would raise the pass above level 10, and the check that
        // level 11 is unclaimed could fail.
        ChangeAccount(account => pack = liveEvent.Shops[0].Packs.OnSale(Server.ContextOf(account)).First(pack => pack.AddedPassLevels == 0));
        var purchase = new PurchasingOutbound(new PurchaseParams(0, pack.Id, pack.StoreProductId, "paid", 0, "", IsTest: true));
        Assert.Equal(LogicCode.SUCCESS, Ask(liveEvent.Shops[0].StoreRequest!.Value, purchase));
        // The purchase makes the premium rewards of the levels already reached claimable, so one
        // claim succeeds again and the next finds nothing.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA], [ClaimAll(), ClaimAll()]);
        ChangeAccount(account =>
        {
            var pass = PassOf(liveEvent, account);
            Assert.All(Enumerable.Range(1, LevelCount), level => Assert.True(pass.IsClaimed(level, isPremium: true)));
            Assert.False(pass.IsClaimed(LevelCount + 1, isPremium: true));
        });

        LogicCode ClaimAll() => Ask(liveEvent.BulkClaims[0].OpCode);
    }

    /// <summary>The levels can be claimed in any order, each once. After the end of the season, the server refuses claims.</summary>
    [Fact]
    public void LevelsCanBeClaimedUntilTheSeasonEnds()
    {
        var liveEvent = LiveEvents.BattlePass;
        ChangeAccount(account =>
        {
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, liveEvent, day: 0);
            Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)liveEvent.Leveling!.ExpCurrency, 1000));
        });
        // Level 5 comes before level 2 to show that order doesn't matter. The second claim of
        // level 5 is refused.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA], [Claim(5), Claim(2), Claim(5)]);
        ChangeAccount(account =>
            Assert.Equal([2, 5], Enumerable.Range(1, LevelCount).Where(level => PassOf(liveEvent, account).IsClaimed(level, isPremium: false))));
        // Moves the server exactly to the end time, which already counts as over. Level 3 was
        // reached but not claimed, so only the end of the season explains the refusal.
        Server.SkipTime((int)(Server.DeveloperEvents[liveEvent.Type].EndTime - Server.Now));
        Assert.Equal(LogicCode.EVENT_OVER, Claim(3));

        LogicCode Claim(int level) => Ask(OpCode.EVENT_BATTLE_PASS_LEVEL_CLAIM, new OutboundBuilder().PutInt(level).PutByte(1));
    }

    /// <summary>The request contains the target level. Levels above the last one aren't sold.</summary>
    [Fact]
    public void LevelsAreSoldUpToTheLastOne()
    {
        var liveEvent = LiveEvents.BattlePass;
        ChangeAccount(account =>
        {
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, liveEvent, day: 0);
            // A level costs 60 gems. These 1799 gems are one short of 30 levels (1800), but pay
            // for 29 (1740) and leave 59, one too few for the last level.
            account.Info.Money[MoneyType.Gem] = 60 * 29 + 59;
        });
        Assert.Equal(
            [LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA, LogicCode.NOT_ENOUGH_RESOURCES, LogicCode.SUCCESS, LogicCode.NOT_ENOUGH_RESOURCES],
            [Buy(0), Buy(31), Buy(30), Buy(29), Buy(30)]);
        ChangeAccount(account => Assert.Equal((29, 59L), (PassOf(liveEvent, account).Level, account.Info.GetMoney(MoneyType.Gem))));

        LogicCode Buy(int level) => Ask(liveEvent.Leveling!.BuyRequest!.Value, new OutboundBuilder().PutInt(level));
    }

    /// <summary>The weapon was enhanced before the hero wore it.</summary>
    [Fact]
    public void EquippingAnEnhancedWeaponCompletesTheQuest()
    {
        const int uid = 99, quest = 5;
        ChangeAccount(account =>
        {
            Server.Feature<LiveEventFeature>().StartForDeveloper(account, LiveEvents.DeraZududedPass, day: 0);
            account.Heroes.AddNewHero(PlayerHeroes.DeraZududedId, Server.RuleBook);
            var weapon = Server.GetTable(AssetPaths.Equipment).All.First(item => item.CanBeWornBy(PlayerHeroes.DeraZududedId, EquipmentType.Weapon));
            // The piece enters the bag at level 20 without an enhancement request, so the quest
            // can only be completed by the equip request below.
            account.Bag.Equipments.Add(new EquipmentPiece { UId = uid, Id = weapon.Id, Level = 20 });
        });
        Assert.Equal(LogicCode.SUCCESS,
            Ask(OpCode.HERO_ITEM_EQUIP, new OutboundBuilder().PutByte(PlayerHeroes.DeraZududedId).PutByte(1).PutByte((int)EquipmentType.Weapon).PutInt(uid)));
        Assert.Equal(QuestState.Done, FetchData<PlayerDeraZududedPass>(PlayerDataType.DERA_ZUDUDED_PASS).Quests.QuestProgress[quest].State);
    }

    /// <summary>The hero can be owned before the pass begins, after a stage of the campaign.</summary>
    [Fact]
    public void LevelsReachedBeforeThePassCompleteItsQuests()
    {
        ChangeAccount(account =>
        {
            // Level and skill are set directly and no pass is started here, so the quests must be
            // completed from the state of the account when the pass data is fetched.
            var hero = account.Heroes.AddNewHero(PlayerHeroes.DeraZududedId, Server.RuleBook);
            (hero.Level, hero.LevelsBySkill[1]) = (20, 20);
            // Takes the stage from the condition of the hero's purchase pack, so the test follows
            // the table if that stage changes.
            Server.CountAction(account, QuestType.CAMPAIGN_PASS_STAGE,
                target: Server.GetTable(AssetPaths.HeroPacks).GetPurchasePack(hero.HeroId)!.Condition.ConditionValue);
        });
        Assert.Equal([1, 4], FetchData<PlayerDeraZududedPass>(PlayerDataType.DERA_ZUDUDED_PASS).Quests.QuestProgress.GetIds(QuestState.Done));
    }

    /// <summary>
    /// The event must have a run for this account, so start it before calling this.
    /// </summary>
    private EventContext ContextOf(LiveEvent liveEvent, Account account) =>
        new(EventCalendar.Of(Server, account).GetRun(liveEvent.Type)!, Server.Now, Server.Content);

    /// <summary>
    /// The cast fails for events whose record isn't a pass.
    /// </summary>
    private static IPass PassOf(LiveEvent liveEvent, Account account) => (IPass)account.Get(liveEvent.Type, liveEvent.CreateRecord);
}
