namespace Eightfold.Server.Tests;

/// <summary>Access to the floors of the tower, and their rewards.</summary>
public sealed class TowerTests : PlayerOnServer
{
    private const int Normal = (int)DifficultLevel.Normal, Hard = (int)DifficultLevel.Hard;

    public TowerTests() : base("2026-01-20") => Change(account =>
    {
        Gates.Open(Server, account);
        account.Info.Money[MoneyType.Stamina] = 500;
    });

    [Fact]
    public void FloorsAreClimbedOneByOneAndEachIsPaidOnce()
    {
        Assert.Equal([LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK, LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA],
            [Begin(2), Begin(0), Begin(1, difficulty: 7), Begin(1, hero: 6)]);
        // No battle is running.
        Assert.Equal([LogicCode.BATTLE_NOT_FOUND, LogicCode.BATTLE_NOT_FOUND], [End(OpCode.TOWER_WIN), End(OpCode.TOWER_LOSE)]);
        var stamina = Held(MoneyType.Stamina);

        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.BATTLE_NOT_FOUND], [Begin(1), End(OpCode.TOWER_LOSE), End(OpCode.TOWER_WIN)]);
        Assert.Equal((stamina - 5, 0), (Held(MoneyType.Stamina), Held(MoneyType.AwakenStone)));
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.BATTLE_NOT_FOUND, LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK],
            [Begin(1), End(OpCode.TOWER_WIN), End(OpCode.TOWER_WIN), Begin(1)]);
        Assert.True(Held(MoneyType.AwakenStone) > 0);
        // Each difficulty has its own progress.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK], [Begin(2), Begin(2, Hard)]);

        Change(account => account.Info.Money[MoneyType.Stamina] = 4);
        Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, Begin(2));
    }

    [Fact]
    public void AVideoPaysOnceMoreOnlyWhereItIsOfferedAndOnlyOnce()
    {
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA], [Begin(1), End(OpCode.TOWER_WIN), Double(1)]);
        Change(account => account.Get<PlayerTower>().SetCompletedFloor(4, Normal));
        var previousStones = Held(MoneyType.AwakenStone);
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA], [Begin(5), End(OpCode.TOWER_WIN), Double(4)]);
        var reward = Held(MoneyType.AwakenStone) - previousStones;
        Assert.Equal([LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA], [Double(5), Double(5)]);
        Assert.Equal(previousStones + 2 * reward, Held(MoneyType.AwakenStone));
    }

    /// <summary>The tower changes every month. A floor started before that is still rewarded, but doesn't count as progress in the new one.</summary>
    [Fact]
    public void WhoStillFightsWhenTheSeasonEndsIsPaidAndBeginsBelow()
    {
        Assert.Equal(LogicCode.SUCCESS, Begin(1));
        Change(account => account.Get<PlayerTower>().SetCompletedFloor(30, Normal));
        Assert.Equal(LogicCode.SUCCESS, Begin(31));
        Clock.Set("2026-02-01");
        var previousStones = Held(MoneyType.AwakenStone);
        Assert.Equal([LogicCode.SUCCESS, LogicCode.BATTLE_NOT_FOUND, LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK, LogicCode.SUCCESS],
            [End(OpCode.TOWER_WIN), End(OpCode.TOWER_WIN), Begin(32), Begin(1)]);
        Assert.True(Held(MoneyType.AwakenStone) > previousStones);
    }

    private long Held(MoneyType money)
    {
        var balance = 0L;
        Change(account => balance = account.Info.GetMoney(money));
        return balance;
    }

    private LogicCode Begin(int floor, int difficulty = Normal, int hero = 0) =>
        Ask(OpCode.TOWER_PLAY, new OutboundBuilder().PutJson(new TowerPlayMessage { FloorId = floor, Difficulty = difficulty, ListHero = [hero] }));

    private LogicCode End(OpCode opCode) => Ask(opCode, new OutboundBuilder().PutJson(new TowerEndMessage { EnemyKilled = { [0] = 7 } }).PutIntList([0]));

    private LogicCode Double(int floor) => Ask(OpCode.TOWER_WIN_ADS, new OutboundBuilder().PutInt(Normal).PutInt(floor).PutBool(false));
}
