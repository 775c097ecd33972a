/*
 * Plays, completes and skips one daily dungeon through server requests, and checks which of them
 * cost tickets or earn crystals. The constructor prepares the account, ChangeAccount sets up
 * special cases directly, and the private helpers turn a request into its result code. The tests
 * list several calls in one array. C# evaluates them from left to right, so their order in the
 * array is the order of the requests, and a call depends on the state that the earlier ones left.
 */
namespace Eightfold.Server.Tests;

/// <summary>Tickets and rewards of the daily dungeons.</summary>
public sealed class DailyDungeonTests : ServerTestBase
{
    private const int MineDungeonId = 1;

    /// <summary>
    /// xUnit creates a new instance for each test, so this runs before each of them.
    /// </summary>
    public DailyDungeonTests() => ChangeAccount(account => FeatureUnlocker.UnlockAll(Server, account));

    private long TicketBalance => FetchData<PlayerBasicInfo>(PlayerDataType.BASIC_INFO).GetMoney(MoneyType.DungeonCrystalTicket);

    /// <summary>
    /// A missing key counts as 0, so an account without these crystals can be compared too.
    /// </summary>
    private long CrystalCount => FetchData<PlayerInventory>(PlayerDataType.INVENTORY).EnhanceCrystals.GetValueOrDefault(2);

    [Fact]
    public void OnlyVictoriesCostTicketsAndEachIsRewardedOnce()
    {
        Assert.Equal(2, TicketBalance);
        // Difficulty 2 is still locked. The defeat ends the battle without taking a ticket.
        Assert.Equal([LogicCode.INVALID_INPUT_DATA, LogicCode.SUCCESS, LogicCode.SUCCESS],
            [StartBattle(difficulty: 2), StartBattle(), CompleteBattle(isWin: false)]);
        Assert.Equal(2, TicketBalance);
        // The first report finds no battle, because the defeat ended it. The report with the wrong
        // difficulty is refused but leaves the battle running, so the last one still succeeds.
        Assert.Equal([LogicCode.BATTLE_NOT_FOUND, LogicCode.SUCCESS, LogicCode.BATTLE_NOT_FOUND, LogicCode.SUCCESS],
            [CompleteBattle(), StartBattle(), CompleteBattle(difficulty: 2), CompleteBattle()]);
        Assert.Equal((1, 5), (TicketBalance, CrystalCount));
        // The victory at difficulty 1 has unlocked difficulty 2. Winning there takes the last
        // ticket, so the next start is refused.
        Assert.Equal([LogicCode.BATTLE_NOT_FOUND, LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.NOT_ENOUGH_RESOURCES],
            [CompleteBattle(), StartBattle(difficulty: 2), CompleteBattle(difficulty: 2), StartBattle()]);
        Assert.Equal(5, CrystalCount);
    }

    /// <summary>Skipping costs a skip ticket and a dungeon ticket.</summary>
    [Fact]
    public void BeatenDungeonCanBeSkippedAndAdsGiveTwoTickets()
    {
        // With 2 unlocked, only difficulty 1 counts as beaten, which is why skipping difficulty 2
        // is refused below.
        ChangeAccount(account => account.Get<PlayerDailyDungeon>().UnlockedDifficulties[MineDungeonId] = 2);
        Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Skip());
        ChangeAccount(account => Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.SkipTicket, 3)));
        // Three skip tickets meet two dungeon tickets, so the last skip fails for want of a
        // dungeon ticket. Two skips at 5 crystals make 10.
        Assert.Equal([LogicCode.INVALID_INPUT_DATA, LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.NOT_ENOUGH_RESOURCES],
            [Skip(difficulty: 2), Skip(), Skip(), Skip()]);
        Assert.Equal((0, 10), (TicketBalance, CrystalCount));
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA], [WatchAdForTicket(), WatchAdForTicket(), WatchAdForTicket()]);
        Assert.Equal(2, TicketBalance);
    }

    /// <summary>One ticket pays for one reward. If it is spent during the battle, the victory earns nothing.</summary>
    [Fact]
    public void TicketSpentDuringBattleIsNotRewardedTwice()
    {
        Assert.Equal(2, TicketBalance);
        ChangeAccount(account =>
        {
            account.Get<PlayerDailyDungeon>().UnlockedDifficulties[MineDungeonId] = 2;
            // Leaves a single ticket for which the skip and the running battle compete.
            account.Info.Money[MoneyType.DungeonCrystalTicket] = 1;
            Server.Treasury.Give(account, new Resource(ResourceType.Money, (int)MoneyType.SkipTicket, 1));
        });
        // Starting reserves no ticket, so the skip can take it. The victory is still accepted, but
        // the 5 crystals come from the skip alone.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.SUCCESS], [StartBattle(), Skip(), CompleteBattle()]);
        Assert.Equal((0, 5), (TicketBalance, CrystalCount));
    }

    /// <summary>An interrupted battle costs nothing. A victory after midnight costs a ticket of the new day.</summary>
    [Fact]
    public void CrashOrMidnightCostsNoExtraTicket()
    {
        // The second start replaces the first battle, so one completion succeeds and the next
        // finds nothing.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.BATTLE_NOT_FOUND],
            [StartBattle(), StartBattle(), CompleteBattle(), CompleteBattle()]);
        Assert.Equal((1, 5), (TicketBalance, CrystalCount));
        Assert.Equal(LogicCode.SUCCESS, StartBattle());
        Clock.Advance(TimeSpan.FromHours(13));
        Assert.Equal(LogicCode.SUCCESS, CompleteBattle());
        // The new day brings the balance back to 2 and the victory takes 1. Charging the old day's
        // ticket would leave 2 here.
        Assert.Equal((1, 10), (TicketBalance, CrystalCount));
    }

    /// <summary>The tickets are added to those that the player already has.</summary>
    [Fact]
    public void VipLevelAddsSkipTicketsDaily()
    {
        ChangeAccount(account => (account.Info.VipLevel, account.Info.Money[MoneyType.SkipTicket]) = (5, 10));
        Clock.Advance(TimeSpan.FromHours(13));
        // 10 tickets from before plus 2 for VIP level 5.
        Assert.Equal(12, FetchData<PlayerBasicInfo>(PlayerDataType.BASIC_INFO).GetMoney(MoneyType.SkipTicket));
    }

    private LogicCode StartBattle(int difficulty = 1) =>
        Ask<BattleLogicCodeInBound>(OpCode.DAILY_DUNGEON_PLAY, new OutboundBuilder().PutByte(MineDungeonId).PutByte(difficulty)).LogicCode;

    /// <summary>
    /// The difficulty is a parameter so that a test can report another one than it started.
    /// </summary>
    private LogicCode CompleteBattle(bool isWin = true, int difficulty = 1) =>
        Ask<LogicCodeInBound>(OpCode.DAILY_DUNGEON_COMPLETE, new OutboundBuilder().PutJson(
        new DungeonResultMessage { DungeonId = MineDungeonId, Difficulty = difficulty, IsWin = isWin ? 1 : 0, HeroIds = [0] })).LogicCode;

    private LogicCode Skip(int difficulty = 1) =>
        Ask<LogicCodeInBound>(OpCode.SKIP_DUNGEON, new OutboundBuilder().PutInt(MineDungeonId).PutInt(difficulty).PutIntList([0])).LogicCode;

    private LogicCode WatchAdForTicket() =>
        Ask<LogicCodeInBound>(OpCode.DAILY_DUNGEON_WATCH_ADS_TICKET, new OutboundBuilder().PutByte(MineDungeonId).PutBool(false)).LogicCode;
}
