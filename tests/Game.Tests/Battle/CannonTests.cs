/*
 * Checks whom cannon fire hurts, how a rocket rain behaves across a pause, and whether a reused
 * bullet keeps old settings. A test builds its scene in the GameWorld, advances it step by step,
 * then reads health, objects or flags. xUnit creates the class anew for every case, so no world
 * carries over to the next one.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>The cannon of a hero, and the abandoned one, which fires once when a hero hits it.</summary>
public sealed class CannonTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>The shot doesn't hurt the hero.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void CannonFiresInHerosFacingDirection(bool facesLeft)
    {
        World.Assets.Template("effects/battle")!.Create();
        var hero = HeroBattle.Start(new string('#', 60), column: 30).Hero;
        _world.StepUntil(() => hero.State.IsControlled);
        hero.SetFacingLeft(facesLeft);
        // The position is read before the fight, so both enemies are placed 9 units from where the
        // hero started, one ahead and one behind, whichever way it faces.
        var (position, forward) = (hero.Transform.Position, new Vector3(facesLeft ? -1 : 1, 0, 0));
        var cannon = World.Assets.Template("campaign/props/cannon")!.Create(position + forward, Quaternion.Identity);
        var (enemyInFront, enemyBehind) = (SpawnEnemy(position + 9 * forward), SpawnEnemy(position - 9 * forward));
        _world.Press(Key.Z, 3);
        _world.StepUntil(() => !cannon.ActiveSelf);
        _world.Step(400);
        Assert.True(enemyInFront.Stats.Health.Fraction < 1);
        Assert.Equal((1f, 1f), (enemyBehind.Stats.Health.Fraction, hero.Stats.Health.Fraction));
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>Otherwise all remaining rockets would fall at once after the pause.</summary>
    [Fact]
    public void RocketRainPausesWithGame()
    {
        World.Assets.Template("effects/battle")!.Create();
        var (hero, rockets) = (HeroBattle.Start(new string('#', 60), column: 30).Hero, new List<Bullet>());
        var cannon = BattleFx.Instance.Play("effects/shots/cannon", hero.Position2D).Get<CannonController>()!;
        cannon.SetOwner(hero);
        cannon.SetDamage(new AttackerDamage());
        cannon.BeginRain();
        _world.Step(10);
        GameApp.PauseGame(hero.Object);
        _world.Step(30);
        World.Scenes.FindAll(rockets);
        // The rain had 10 steps before the pause and the world ran 30 more after it. A count above
        // 10 would mean that rockets kept coming during the pause.
        Assert.InRange(rockets.Count, 5, 10);
    }

    /// <summary>The mini-gun shares its pooled bullets with an ultimate skill that pierces enemies.</summary>
    [Fact]
    public void MiniGunDoesNotPierceEnemies()
    {
        World.Assets.Template("effects/battle")!.Create();
        var hero = HeroBattle.Start(new string('#', 60), column: 30).Hero;
        var cannon = BattleFx.Instance.Play("effects/shots/cannon", hero.Position2D).Get<CannonController>()!;
        cannon.SetOwner(hero);
        cannon.SetDamage(new AttackerDamage());
        var bullet = BattleFx.Instance.Play(cannon.BulletTemplate, hero.Position2D).Get<Bullet>()!;
        bullet.IsPiercing = true;
        SmartPool.Instance.Despawn(bullet.Object);
        cannon.StartMiniGun();
        // An active bullet shows that the mini-gun took this very object back from the pool.
        // Without that half, the piercing check could pass on a bullet still lying idle.
        Assert.Equal((true, false), (bullet.Object.IsActive, bullet.IsPiercing));
    }

    private static EnemyController SpawnEnemy(Vector3 position)
    {
        var enemy = World.Assets.Template("enemy/walker")!.Create(position, Quaternion.Identity).Get<EnemyController>()!;
        enemy.OnSpawn();
        enemy.SetAppearing(false);
        // Enough health to outlast the shots, yet a float still tells 9,999,999 from 10,000,000,
        // so even a loss of one point brings Fraction below 1.
        enemy.Stats.ReplaceMaxHealth(1e7f);
        enemy.Statuses.Request("test", UnitStatus.CCImmune | UnitStatus.Immovable);
        return enemy;
    }
}
