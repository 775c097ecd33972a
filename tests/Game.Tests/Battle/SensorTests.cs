/*
 * Places sensors, enemies and effects around a hero on a flat ground of 20 cells and checks what
 * they detect or do to him. The constructor waits until he can be controlled, so that tests can
 * press keys at once. CreateSensor and SpawnOpponent place things at the height of the ground.
 * Contacts are found while the world steps, so tests make some steps before they look at them.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Detection of other units and the ground, and effects of the surroundings.</summary>
public sealed class SensorTests : IDisposable
{
    private readonly GameWorld _world = new();
    private readonly PlayerController _hero;

    public SensorTests()
    {
        _hero = HeroBattle.Start("####################").Hero;
        _world.StepUntil(() => _hero.State.IsControlled);
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void HeroTargetsNearestLivingEnemy()
    {
        // Covers x from -7 to 23, so both opponents are inside and only distance and death decide.
        var sensor = CreateSensor<NearbyOpponents>(8, width: 30);
        sensor.Owner = _hero;
        var (near, far) = (SpawnOpponent(6), SpawnOpponent(12));
        _world.Step(5);
        Assert.Same(near, sensor.FindNearest(_hero.Position2D));
        Assert.Equal(0, Garbage.Measure(() => _world.Step(30)));
        near.SetDead(true);
        // No step follows SetDead, so the search itself has to leave out the dead, who still touch
        // the sensor.
        Assert.Same(far, sensor.FindNearest(_hero.Position2D));
        far.SetDead(true);
        Assert.Null(sensor.FindNearest(_hero.Position2D));
    }

    [Theory]
    [InlineData(Key.D, true)]
    [InlineData(Key.X, false)]
    public void GrabAreaCatchesWalkingButNotDashingHero(Key key, bool isCaught)
    {
        // The area is narrow, from 3.75 to 4.25, and the hero has to cross it completely.
        var grabArea = CreateSensor<GrabDetector>(4, width: 0.5f);
        _world.Input.Hold(key);
        _world.Step(2);
        for (var frame = 0; frame < 60 && _hero.Transform.Position.X < 5; frame++) _world.Step();
        // Without this, a hero who never reached the area would pass as one who wasn't caught.
        Assert.True(_hero.Transform.Position.X > 5);
        Assert.Equal(isCaught, grabArea.HasDetectedHero);
    }

    /// <summary>The effect appears once per contact and is scaled with the enemy.</summary>
    [Fact]
    public void ContactEffectAppearsWhereEnemyTouchesHero()
    {
        var enemy = World.Assets.Template("enemy/walker")!.Create(new Vector3(20, HeroBattle.CellSize, 0), Quaternion.Identity);
        enemy.Transform.LocalScale = new Vector3(2);
        var claw = new SceneObject("claw", enemy.Transform);
        // The enemy itself stands far away at 20. Only its claw is in the hero's way, and the
        // scale of 2 makes it one unit wide.
        claw.Transform.Position = new Vector3(6, HeroBattle.CellSize + 1, 0);
        claw.Add<BoxCollider>(collider => (collider.IsTrigger, collider.Size) = (true, new Vector2(0.5f, 2)));
        claw.Add<ContactEffectSpawner>(creator =>
            (creator.ContactEffect, creator.SpawnsAtFeet) = (Template.FromText("<object name=\"mark\"><OpponentDetector /></object>"), true));
        var contactEffects = new List<OpponentDetector>();
        _world.Input.Hold(Key.D);
        for (var frame = 0; frame < 120 && _hero.Transform.Position.X < 9; frame++) _world.Step();
        World.Scenes.FindAll(contactEffects);
        // The contact lasts for many steps while the hero walks through, but it may create only
        // one effect.
        var contactEffect = Assert.Single(contactEffects).Transform;
        Assert.Equal(2, contactEffect.LocalScale.X);
        Assert.InRange(contactEffect.Position.X, 4.5f, 6);

        // The enemy is reused after it has disappeared during a contact.
        _world.Input.Release(Key.D);
        _hero.SetPosition(_hero.Transform.Position with { X = 6 });
        _world.Step(2);
        // Deactivated while the hero still touches the claw, so the end of the contact isn't seen
        // as a movement. The spawner must forget it nevertheless.
        enemy.ActiveSelf = false;
        _world.Step();
        enemy.ActiveSelf = true;
        _world.Step(2);
        contactEffects.Clear();
        World.Scenes.FindAll(contactEffects);
        // One effect from walking through, one from the return to x = 6 and one after the
        // reactivation. Earlier ones stay in the scene.
        Assert.Equal(3, contactEffects.Count);
    }

    [Theory]
    [InlineData(GroundType.Wind, 1, 2)]
    [InlineData(GroundType.Wind, -1, 0.5f)]
    [InlineData(GroundType.Wind, 0, 1)]
    [InlineData(GroundType.Ice, 1, 1)]
    public void WindChangesRunningSpeed(GroundType ground, float wind, float speedFactor)
    {
        // Measured before the wind is set, as the basis for the factors. The hero runs to the
        // right: a wind of 1 doubles his speed, -1 halves it, and on ice the wind has no effect.
        var speedWithoutWind = MeasureSpeed();
        (BattleMapBase.Instance.GroundType, BattleMapBase.Instance.CurrentWindSpeed) = (ground, wind);
        Assert.Equal(speedWithoutWind * speedFactor, MeasureSpeed(), 0.01f);

        float MeasureSpeed()
        {
            _world.Press(Key.D, 10);
            var speed = _hero.Movement.LastMovement.X;
            // Lets the hero slow down, so that the second measurement starts like the first.
            _world.Step(5);
            return speed;
        }
    }

    /// <summary>Enemies can't emerge from platforms or above pits.</summary>
    [Fact]
    public void BurrowedEnemiesSpawnOnlyOnSolidGround()
    {
        RandNumber.ResetRandom(1);
        var spawner = Template.FromText("""
            <object name="nest">
              <RandomGroundPositions positionCount="40" />
              <object name="rangeStart" position="15 5" /><object name="rangeEnd" position="35 5" />
            </object>
            """).Create().Get<RandomGroundPositions>()!;
        var positions = spawner.ChoosePositions();
        // The ground ends at x = 25.6.
        Assert.InRange(positions.Count, 10, 30);
        Assert.All(positions, position => Assert.Equal((true, true), (position.X is > 15 and < 25.6f, MathF.Abs(position.Y - HeroBattle.CellSize) < 0.001f)));
    }

    /// <summary>The bell's last stroke stuns the hero for a moment, unless he is invulnerable.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void BellStunsNearbyHero(bool isRevived)
    {
        // Requests the status under the name that a revival uses, without having to kill the hero
        // first.
        if (isRevived) _hero.Statuses.Request(nameof(PlayerController.Revive), UnitStatus.HitImmune);
        var ringer = HeroBattle.SpawnEnemy(_hero, "bellringer", _hero.Transform.Position + new Vector3(1.5f, 0, 0));
        // Keeps the ringer from acting, so that only the toll spawned here can stun the hero.
        ringer.Statuses.Request("test", UnitStatus.Stunned);
        var bellToll = SmartPool.Instance.Spawn(World.Assets.Template("effects/enemy/bell_toll")!, ringer.Transform.Position, Quaternion.Identity);
        bellToll.Get<SkillObject>()!.Unit = ringer;
        _world.Step(10);
        Assert.Equal(!isRevived, _hero.IsStunned());
        _world.Step(60);
        Assert.False(_hero.IsStunned());
    }

    private static T CreateSensor<T>(float x, float width) where T : SceneComponent, new()
    {
        var sensor = new SceneObject("sensor");
        // The box is 2 units high and its centre is 1 above the ground, so it stands exactly on
        // it.
        sensor.Transform.Position = new Vector3(x, HeroBattle.CellSize + 1, 0);
        sensor.Add<BoxCollider>(collider => (collider.IsTrigger, collider.Size) = (true, new Vector2(width, 2)));
        return sensor.Add<T>();
    }

    private static PlayerController SpawnOpponent(float x) =>
        HeroBattle.SpawnHero(new Vector3(x, HeroBattle.CellSize + UnitMovement.SkinWidth, 0), ai: new IdleAI());

    /// <summary>
    /// Never moves or attacks, so opponents stay at the distance where a test has placed them.
    /// </summary>
    private sealed class IdleAI : IHeroInputSource
    {
        public float MoveInput => 0;

        public bool IsAttackRequested => false;

        public bool IsJumpRequested => false;

        public SkillInput SkillInput => SkillInput.None;
    }
}
