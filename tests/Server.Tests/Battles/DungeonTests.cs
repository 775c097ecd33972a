/*
 * Sends the requests of a daily dungeon to the server and compares result codes, tickets and
 * crystals with the expected ones. Change edits the account directly to reach a starting position,
 * while Begin, End, Skip and Watch go through the same operations as a client. Calls inside an
 * array run from left to right, and later ones rely on what earlier ones left behind, so
 * reordering them changes the expected codes.
 */
namespace Eightfold.Server.Tests;

/// <summary>Tickets and rewards of the daily dungeons.</summary>
public sealed class DungeonTests : PlayerOnServer
{
    private const int Mine = 1;

    /// <summary>
    /// Runs ahead of each test, as xUnit builds a new object per test. Without it, the tests would
    /// depend on which features a new account has.
    /// </summary>
    public DungeonTests() => Change(account => Gates.Open(Server, account));

    /// <summary>
    /// Fetches the data again at each read, so a test sees the balance after its latest request.
    /// </summary>
    private long Tickets => Data<PlayerBasicInfo>(PlayerDataType.BASIC_INFO).GetMoney(MoneyType.DungeonCrystalTicket);

    private long Crystals => Data<PlayerInventory>(PlayerDataType.INVENTORY).EnhanceCrystal.GetValueOrDefault(2);

    [Fact]
    public void OnlyAVictoryTakesATicketAndEachIsPaidOnce()
    {
        Assert.Equal(2, Tickets);
        // The locked difficulty is refused before any battle exists. The lost battle is over
        // afterwards, yet both tickets remain.
        Assert.Equal([LogicCode.INVALID_INPUT_DATA, LogicCode.SUCCESS, LogicCode.SUCCESS], [Begin(difficulty: 2), Begin(), End(isWin: false)]);
        Assert.Equal(2, Tickets);
        // A report for difficulty 2 doesn't match the battle at difficulty 1. It must not end that
        // battle, or the last report would fail.
        Assert.Equal([LogicCode.BATTLE_NOT_FOUND, LogicCode.SUCCESS, LogicCode.BATTLE_NOT_FOUND, LogicCode.SUCCESS],
            [End(), Begin(), End(difficulty: 2), End()]);
        // One victory: 2 - 1 tickets and 5 crystals.
        Assert.Equal((1, 5), (Tickets, Crystals));
        Assert.Equal([LogicCode.BATTLE_NOT_FOUND, LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.NOT_ENOUGH_RESOURCES],
            [End(), Begin(difficulty: 2), End(difficulty: 2), Begin()]);
        // The victory at difficulty 2 adds no crystals under key 2, so the count stays at 5.
        Assert.Equal(5, Crystals);
    }

    /// <summary>Skipping costs a skip ticket and a dungeon ticket.</summary>
    [Fact]
    public void WhatIsBeatenCanBeSkippedForTwoTicketsAndVideosBringTwoMore()
    {
        Change(account => account.Get<PlayerDailyDungeon>().UnlockedDifficulty[Mine] = 2);
        // Two dungeon tickets are there, but no skip ticket yet.
        Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Skip());
        Change(account => Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)MoneyType.SkipTicket, 3)));
        Assert.Equal([LogicCode.INVALID_INPUT_DATA, LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.NOT_ENOUGH_RESOURCES],
            [Skip(difficulty: 2), Skip(), Skip(), Skip()]);
        // Two successful skips took both dungeon tickets and gave 2 * 5 crystals. The refused ones
        // changed neither number.
        Assert.Equal((0, 10), (Tickets, Crystals));
        // Two videos raise the balance from 0 to 2, and the third is refused.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA], [Watch(), Watch(), Watch()]);
        Assert.Equal(2, Tickets);
    }

    /// <summary>One ticket pays for one reward. If it is spent during the battle, the victory earns nothing.</summary>
    [Fact]
    public void WhoSpendsTheTicketMeanwhileWinsNothing()
    {
        Assert.Equal(2, Tickets);
        Change(account =>
        {
            account.Get<PlayerDailyDungeon>().UnlockedDifficulty[Mine] = 2;
            account.Info.Money[MoneyType.DungeonCrystalTicket] = 1;
            Server.Treasury.Give(account, new Resource(TypeResources.Money, (int)MoneyType.SkipTicket, 1));
        });
        // The ticket is charged at the end of a battle, not at its start. When Skip has used it
        // up, End succeeds without a reward.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.SUCCESS], [Begin(), Skip(), End()]);
        Assert.Equal((0, 5), (Tickets, Crystals));
    }

    /// <summary>An interrupted battle costs nothing. A victory after midnight costs a ticket of the new day.</summary>
    [Fact]
    public void NeitherACrashNorMidnightTakesATicketTwice()
    {
        // Starting again after an interruption is allowed and discards the earlier battle, so only
        // one of the two reports is paid.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.BATTLE_NOT_FOUND], [Begin(), Begin(), End(), End()]);
        Assert.Equal((1, 5), (Tickets, Crystals));
        Assert.Equal(LogicCode.SUCCESS, Begin());
        // Moves the running battle past midnight. It stays valid, while the tickets are refilled
        // to 2.
        Clock.Pass(TimeSpan.FromHours(13));
        Assert.Equal(LogicCode.SUCCESS, End());
        Assert.Equal((1, 10), (Tickets, Crystals));
    }

    /// <summary>The tickets are added to those that the player already has.</summary>
    [Fact]
    public void WhoHasTicketsToSkipGetsMore()
    {
        // Sets the VIP level and the existing tickets together, before the day changes. Replacing
        // the tickets instead of adding 2 would lose the 10.
        Change(account => (account.Info.VipLevel, account.Info.Money[MoneyType.SkipTicket]) = (5, 10));
        Clock.Pass(TimeSpan.FromHours(13));
        Assert.Equal(12, Data<PlayerBasicInfo>(PlayerDataType.BASIC_INFO).GetMoney(MoneyType.SkipTicket));
    }

    private LogicCode Begin(int difficulty = 1) =>
        Ask<BattleLogicCodeInBound>(OpCode.DAILY_DUNGEON_PLAY, new OutboundBuilder().PutByte(Mine).PutByte(difficulty)).LogicCode;

    private LogicCode End(bool isWin = true, int difficulty = 1) => Ask<LogicCodeInBound>(OpCode.DAILY_DUNGEON_COMPLETE, new OutboundBuilder().PutJson(
        new CompleteDungeonMessage { DungeonId = Mine, Difficulty = difficulty, IsWin = isWin ? 1 : 0, ListHeroUse = [0] })).LogicCode;

    /// <summary>
    /// This request takes the numbers as integers and adds a list of heroes, whereas Begin sends
    /// bytes.
    /// </summary>
    private LogicCode Skip(int difficulty = 1) =>
        Ask<LogicCodeInBound>(OpCode.SKIP_DUNGEON, new OutboundBuilder().PutInt(Mine).PutInt(difficulty).PutIntList([0])).LogicCode;

    private LogicCode Watch() => Ask<LogicCodeInBound>(OpCode.DAILY_DUNGEON_WATCH_ADS_TICKET, new OutboundBuilder().PutByte(Mine).PutBool(false)).LogicCode;
}
