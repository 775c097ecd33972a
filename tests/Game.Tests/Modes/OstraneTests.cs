using System.Numerics;

namespace Eightfold.Tests;

/// <summary>The boss Ostrane, who rides through the arena on his horse.</summary>
public sealed class OstraneTests : IDisposable
{
    private readonly GameWorld _world = new();

    private static ManagerModeBase Battle => ManagerModeBase.Instance!;

    private static (float Left, float Right) VisibleRange => World.Painter.MainCamera!.View is var view ? (view.Min.X, view.Max.X) : default;

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// Ostrane turns outside the view, where he is invulnerable, and stops inside the arena again. Near the end of the
    /// map, he turns where there is no more ground.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(6)]
    public void BossRidesOutOfViewAndBack(float offsetFromMiddle)
    {
        var boss = StartRide(offsetFromMiddle);
        var (minLeftOffset, maxRightOffset) = (float.MaxValue, float.MinValue);
        while (boss.CurrentSkill is not null)
        {
            _world.Step();
            // The ride hasn't started yet, or is over.
            if (!boss.Statuses.Has(UnitStatus.Weightless)) continue;
            var (left, right) = VisibleRange;
            (minLeftOffset, maxRightOffset) = (Math.Min(minLeftOffset, boss.Position2D.X - left), Math.Max(maxRightOffset, boss.Position2D.X - right));
            var distanceOutside = Math.Max(left - boss.Position2D.X, boss.Position2D.X - right);
            if (distanceOutside is < 1 or > 2) Assert.Equal(distanceOutside < 1, boss.CanLoseHealth);
        }
        Assert.True(minLeftOffset is < -4.3f and > -5 || maxRightOffset is > 4.3f and < 5, $"{minLeftOffset} {maxRightOffset}");
        var arena = Battle.Arenas[^1].Arena;
        Assert.InRange(boss.Position2D.X, arena.Left, arena.Right);
        Assert.True(boss.CanLoseHealth);
        _world.Step(30);
        Assert.True(boss.State.IsGrounded);
    }

    /// <summary>The pause menu zooms in on the hero, but Ostrane still turns outside the whole view.</summary>
    [Fact]
    public void BossDoesNotTurnDuringPause()
    {
        var boss = StartRide();
        _world.StepUntil(() => boss.Position2D.X < VisibleRange.Left - 3 || boss.Position2D.X > VisibleRange.Right + 3);
        var isFacingLeft = boss.State.IsFacingLeft;
        Battle.PauseGame();
        _world.Step(30);
        Assert.Equal((true, isFacingLeft), (GameApp.IsPaused, boss.State.IsFacingLeft));
    }

    /// <summary>As an elite enemy, Ostrane is invulnerable, and leaves the battle after one ride. This doesn't count as a kill.</summary>
    [Fact]
    public void EliteRidesThroughOnce()
    {
        StartBattle();
        var (leaveCount, killCount) = (0, 0);
        BattleSignals.EnemyLeft.Listen(Battle, _ => leaveCount++);
        BattleSignals.EnemyKilled.Listen(Battle, _ => killCount++);
        var elite = SmartPool.Instance.Spawn<EnemyController>(EnemyIdEnum.Ostrane.Template(), FindGroundPosition(Battle.Arenas[^1].Arena), Quaternion.Identity);
        elite.SetStatLevel(1, isElite: true);
        elite.OnSpawn();
        BattleSignals.EnemySpawned.Post(elite);
        while (leaveCount == 0)
        {
            Assert.False(elite.CanLoseHealth || elite.IsBoss);
            _world.Step();
        }
        _world.Step(200);
        Assert.Equal((1, 0, true), (leaveCount, killCount, elite.State.IsDead));
        Assert.Empty(_world.LoggedProblems);
    }

    private EnemyController StartRide(float offsetFromMiddle = 0)
    {
        StartBattle();
        Battle.PlayerTeam.CurrentHero.SetPosition(FindGroundPosition(Battle.Arenas[^1].Arena) + new Vector3(offsetFromMiddle, 0, 0));
        _world.StepUntil(() => Battle.Enemies.Any(enemy => enemy.IsBoss && !enemy.IsAppearing && !enemy.IsStunned()));
        var boss = Battle.Enemies.Single(enemy => enemy.IsBoss);
        boss.Cast(boss.GetSkill(1)!);
        return boss;
    }

    private void StartBattle()
    {
        StageLauncher.StartStage(110208, [0, 1], startsAtLastArena: true);
        _world.StepUntil(() => ManagerModeBase.Instance is { IsFightInactive: false });
        foreach (var hero in Battle.PlayerTeam.Heroes) hero.Statuses.Request("test", UnitStatus.HitImmune);
    }

    private static Vector3 FindGroundPosition(MapArena arena) => new(Battle.Map.GroundAt(arena.Middle) + new Vector2(0, UnitMovement.SkinWidth), 0);
}
