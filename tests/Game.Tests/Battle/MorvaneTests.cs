/*
 * Tests how a boss aims at a hero who changes sides during a skill. Each test spawns him at the
 * hero's position in a room with walls on both sides, waits for a certain moment of the skill and
 * then moves the hero. The world and the hero come from the base class.
 */
using System.Numerics;

namespace Eightfold.Tests;

public sealed class MorvaneTests() : HeroTestBase(string.Join('\n', [.. Enumerable.Repeat("#..................#", 8), new string('#', 20)]), column: 9)
{
    private readonly List<Bullet> _souls = [];

    /// <summary>The souls hover above him before they fly at the hero, who may have run past him meanwhile. They don't outlive him.</summary>
    [Theory]
    [InlineData(3, false)]
    [InlineData(-3, false)]
    [InlineData(3, true)]
    public void SoulsFlyAtHeroOnEitherSide(float distanceAhead, bool dies)
    {
        var (boss, hitCount) = (SpawnBoss(), 0);
        BattleSignals.HeroHit.Listen(_hero, _ => hitCount++);
        boss.Cast(boss.GetSkill(3)!);
        _world.StepUntil(() => CountSouls() > 0);
        // A positive distance is ahead of the boss and a negative one behind him, whichever way he
        // faces.
        _hero.SetPosition(boss.Transform.Position + new Vector3(distanceAhead * boss.Movement.FacingDirection, 0, 0));
        if (dies) boss.OnDead(default);
        _world.Step(50);
        // With a living boss, the hero must be hit while some souls still exist. With a dead one,
        // no soul may remain or have hit.
        Assert.Equal((!dies, dies), (hitCount > 0, CountSouls() == 0));
    }

    [Fact]
    public void TurnsToHeroWhoPassesHimWhileHeEmerges()
    {
        var boss = SpawnBoss();
        boss.Cast(boss.GetSkill(1)!);
        _world.StepUntil(() => boss.CurrentSkill!.Runner.Step.Animation == "emerge");
        var wasFacingLeft = boss.State.IsFacingLeft;
        _hero.SetPosition(boss.Transform.Position - new Vector3(3 * boss.Movement.FacingDirection, 0, 0));
        _world.StepUntil(() => boss.CurrentSkill!.Runner.Step.Animation == "fan");
        Assert.Equal(!wasFacingLeft, boss.State.IsFacingLeft);
    }

    private EnemyController SpawnBoss()
    {
        var boss = SmartPool.Instance.Spawn<EnemyController>(EnemyIdEnum.Boss3.Template(), _hero.Transform.Position, Quaternion.Identity);
        boss.SetStatLevel(1);
        boss.OnSpawn();
        boss.SkipEntrance();
        boss.Target = _hero;
        return boss;
    }

    /// <summary>
    /// Counts each bullet in the scenes. The list is reused, so it is cleared first.
    /// </summary>
    private int CountSouls()
    {
        _souls.Clear();
        World.Scenes.FindAll(_souls);
        return _souls.Count;
    }
}
