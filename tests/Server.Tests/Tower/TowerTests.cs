/*
 * Plays the tower through server requests and checks the returned codes and the account's
 * balances. StartFloor, CompleteFloor and DoubleRewardForAd each send one message, while
 * ChangeAccount reads or edits the account directly between them. The calls inside a bracketed
 * list run from left to right, so their order is the order of play. A started floor carries over
 * to later requests until its result is reported.
 */
namespace Eightfold.Server.Tests;

/// <summary>Access to the floors of the tower, and their rewards.</summary>
public sealed class TowerTests : ServerTestBase
{
    private const int Normal = (int)DifficultyLevel.Normal, Hard = (int)DifficultyLevel.Hard;

    public TowerTests() : base("2026-01-20") => ChangeAccount(account =>
    {
        FeatureUnlocker.UnlockAll(Server, account);
        account.Info.Money[MoneyType.Stamina] = 500;
    });

    [Fact]
    public void FloorsUnlockInOrderAndAreRewardedOnce()
    {
        // Floor 2 is locked until floor 1 is won; the other three starts fail because of the
        // floor, difficulty or hero number.
        Assert.Equal([LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK, LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA, LogicCode.INVALID_INPUT_DATA],
            [StartFloor(2), StartFloor(0), StartFloor(1, difficulty: 7), StartFloor(1, hero: 6)]);
        // No battle is running.
        Assert.Equal([LogicCode.BATTLE_NOT_FOUND, LogicCode.BATTLE_NOT_FOUND], [CompleteFloor(OpCode.TOWER_WIN), CompleteFloor(OpCode.TOWER_LOSE)]);
        var stamina = GetBalance(MoneyType.Stamina);

        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.BATTLE_NOT_FOUND],
            [StartFloor(1), CompleteFloor(OpCode.TOWER_LOSE), CompleteFloor(OpCode.TOWER_WIN)]);
        // The lost attempt still costs its 5 stamina and pays no stones, so any stones found after
        // the next win come from that win.
        Assert.Equal((stamina - 5, 0), (GetBalance(MoneyType.Stamina), GetBalance(MoneyType.AwakenStone)));
        // A loss leaves floor 1 open for another try. A win closes it: the repeated report finds
        // no battle, and floor 1 can't be started again.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.BATTLE_NOT_FOUND, LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK],
            [StartFloor(1), CompleteFloor(OpCode.TOWER_WIN), CompleteFloor(OpCode.TOWER_WIN), StartFloor(1)]);
        Assert.True(GetBalance(MoneyType.AwakenStone) > 0);
        // Each difficulty has its own progress.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK], [StartFloor(2), StartFloor(2, Hard)]);

        // One less than the price of 5. Floor 2 was started but not won, so it is still the next
        // floor and only the stamina is missing.
        ChangeAccount(account => account.Info.Money[MoneyType.Stamina] = 4);
        Assert.Equal(LogicCode.NOT_ENOUGH_RESOURCES, StartFloor(2));
    }

    [Fact]
    public void AdDoublesRewardOnceWhereOffered()
    {
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA],
            [StartFloor(1), CompleteFloor(OpCode.TOWER_WIN), DoubleRewardForAd(1)]);
        ChangeAccount(account => account.Get<PlayerTower>().SetCompletedFloor(4, Normal));
        var previousStones = GetBalance(MoneyType.AwakenStone);
        // Floor 5 was just won, yet asking for floor 4 is rejected and must not use up the offer
        // for floor 5.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA],
            [StartFloor(5), CompleteFloor(OpCode.TOWER_WIN), DoubleRewardForAd(4)]);
        var reward = GetBalance(MoneyType.AwakenStone) - previousStones;
        Assert.Equal([LogicCode.SUCCESS, LogicCode.INVALID_INPUT_DATA], [DoubleRewardForAd(5), DoubleRewardForAd(5)]);
        // With a reward of r, the win and one ad give 2r; a second payout would make it 3r.
        Assert.Equal(previousStones + 2 * reward, GetBalance(MoneyType.AwakenStone));
    }

    /// <summary>The tower changes every month. A floor started before that is still rewarded, but doesn't count as progress in the new one.</summary>
    [Fact]
    public void FloorOfPastSeasonIsRewardedWithoutProgress()
    {
        Assert.Equal(LogicCode.SUCCESS, StartFloor(1));
        ChangeAccount(account => account.Get<PlayerTower>().SetCompletedFloor(30, Normal));
        Assert.Equal(LogicCode.SUCCESS, StartFloor(31));
        Clock.Set("2026-02-01");
        var previousStones = GetBalance(MoneyType.AwakenStone);
        // The win on floor 31 is paid once, but floor 32 stays locked and floor 1 is open again.
        Assert.Equal([LogicCode.SUCCESS, LogicCode.BATTLE_NOT_FOUND, LogicCode.CAMPAIGN_STAGE_NOT_UNLOCK, LogicCode.SUCCESS],
            [CompleteFloor(OpCode.TOWER_WIN), CompleteFloor(OpCode.TOWER_WIN), StartFloor(32), StartFloor(1)]);
        Assert.True(GetBalance(MoneyType.AwakenStone) > previousStones);
    }

    private long GetBalance(MoneyType money)
    {
        var balance = 0L;
        // The callback must have run before ChangeAccount returns, otherwise the balance would
        // still be 0.
        ChangeAccount(account => balance = account.Info.GetMoney(money));
        return balance;
    }

    private LogicCode StartFloor(int floor, int difficulty = Normal, int hero = 0) =>
        Ask(OpCode.TOWER_PLAY, new OutboundBuilder().PutJson(new TowerPlayMessage { FloorId = floor, Difficulty = difficulty, HeroIds = [hero] }));

    private LogicCode CompleteFloor(OpCode opCode) =>
        Ask(opCode, new OutboundBuilder().PutJson(new TowerResultMessage { KillsByEnemy = { [0] = 7 } }).PutIntList([0]));

    private LogicCode DoubleRewardForAd(int floor) => Ask(OpCode.TOWER_WIN_ADS, new OutboundBuilder().PutInt(Normal).PutInt(floor).PutBool(false));
}
