using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Detection of other units and the ground, and effects of the surroundings.</summary>
public sealed class SensorTests : IDisposable
{
    private readonly GameWorld _world = new();
    private readonly PlayerController _hero;

    public SensorTests()
    {
        _hero = HeroBattle.Begin("####################").Hero;
        _world.StepUntil(() => _hero.State.IsControlled);
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void AHeroAimsAtTheNearestWhoLives()
    {
        var sensor = Feel<FindingNearestEnemy>(8, width: 30);
        sensor.OwnerCharacterController = _hero;
        var (near, far) = (Rival(6), Rival(12));
        _world.Step(5);
        Assert.Same(near, sensor.CalculateNearestEnemyLiving(_hero.Position2D));
        Assert.Equal(0, Garbage.Of(() => _world.Step(30)));
        near.SetDead(true);
        Assert.Same(far, sensor.CalculateNearestEnemyLiving(_hero.Position2D));
        far.SetDead(true);
        Assert.Null(sensor.CalculateNearestEnemyLiving(_hero.Position2D));
    }

    [Theory]
    [InlineData(Key.D, true)]
    [InlineData(Key.X, false)]
    public void AGraspCatchesThoseWhoWalkIn(Key key, bool isCaught)
    {
        var grasp = Feel<CharacterTrigger>(4, width: 0.5f);
        _world.Input.Hold(key);
        _world.Step(2);
        for (var frame = 0; frame < 60 && _hero.Transform.Position.X < 5; frame++) _world.Step();
        Assert.True(_hero.Transform.Position.X > 5);
        Assert.Equal(isCaught, grasp.IsTrigger);
    }

    /// <summary>The effect appears once per contact and is scaled with the enemy.</summary>
    [Fact]
    public void APartOfAnEnemyShowsWhereItTouchesAHero()
    {
        var enemy = World.Assets.Template("enemy/walker")!.Create(new Vector3(20, HeroBattle.Cell, 0), Quaternion.Identity);
        enemy.Transform.LocalScale = new Vector3(2);
        var part = new SceneObject("claw", enemy.Transform);
        part.Transform.Position = new Vector3(6, HeroBattle.Cell + 1, 0);
        part.Add<BoxCollider>(area => (area.IsTrigger, area.Size) = (true, new Vector2(0.5f, 2)));
        part.Add<EffectContactObjectCreator>(creator =>
            (creator.ContactEffect, creator.IsRootPosition) = (Template.FromText("<object name=\"mark\"><EnemyTrigger /></object>"), true));
        var marks = new List<EnemyTrigger>();
        _world.Input.Hold(Key.D);
        for (var frame = 0; frame < 120 && _hero.Transform.Position.X < 9; frame++) _world.Step();
        World.Scenes.FindAll(marks);
        var mark = Assert.Single(marks).Transform;
        Assert.Equal(2, mark.LocalScale.X);
        Assert.InRange(mark.Position.X, 4.5f, 6);
    }

    [Theory]
    [InlineData(TypeGround.Wind, 1, 2)]
    [InlineData(TypeGround.Wind, -1, 0.5f)]
    [InlineData(TypeGround.Wind, 0, 1)]
    [InlineData(TypeGround.Ice, 1, 1)]
    public void TheWindCarriesOrHinders(TypeGround ground, float wind, float share)
    {
        var still = MeasureSpeed();
        (ManagerMapBase.Instance.TypeGround, ManagerMapBase.Instance.MapSpeed) = (ground, wind);
        Assert.Equal(still * share, MeasureSpeed(), 0.01f);

        float MeasureSpeed()
        {
            _world.Press(Key.D, 10);
            var way = _hero.Movement.LastMoved.X;
            _world.Step(5);
            return way;
        }
    }

    /// <summary>Enemies can't emerge from platforms or above pits.</summary>
    [Fact]
    public void WhatComesOutOfTheGroundNeedsSome()
    {
        RandNumber.ResetRandom(1);
        var nest = Template.FromText("""
            <object name="nest">
              <SpawningRandomWallTrigger countEnemySpawn="40" />
              <object name="spawnRd_1" position="15 5" /><object name="spawnRd_2" position="35 5" />
            </object>
            """).Create().Get<SpawningRandomWallTrigger>()!;
        var places = nest.CreateRandomSpawnPoint();
        // The ground ends at x = 25.6.
        Assert.InRange(places.Count, 10, 30);
        Assert.All(places, place => Assert.Equal((true, true), (place.X is > 15 and < 25.6f, MathF.Abs(place.Y - HeroBattle.Cell) < 0.001f)));
    }

    /// <summary>The bell's last stroke stuns the hero for a moment, unless he is invulnerable.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void TheBellDazesWhoStandsBesideIt(bool isRevived)
    {
        if (isRevived) _hero.Statuses.Request(nameof(PlayerController.Revive), UnitStatus.Immortal);
        var ringer = HeroBattle.Bring(_hero, "bellringer", _hero.Transform.Position + new Vector3(1.5f, 0, 0));
        ringer.Statuses.Request("test", UnitStatus.Stunned);
        var toll = SmartPool.Instance.Spawn(World.Assets.Template("effects/enemy/bell_toll")!, ringer.Transform.Position, Quaternion.Identity);
        toll.Get<SkillObjectController>()!.CharacterController = ringer;
        _world.Step(10);
        Assert.Equal(!isRevived, _hero.IsStunned());
        _world.Step(60);
        Assert.False(_hero.IsStunned());
    }

    private static T Feel<T>(float x, float width) where T : SceneComponent, new()
    {
        var sensor = new SceneObject("sensor");
        sensor.Transform.Position = new Vector3(x, HeroBattle.Cell + 1, 0);
        sensor.Add<BoxCollider>(area => (area.IsTrigger, area.Size) = (true, new Vector2(width, 2)));
        return sensor.Add<T>();
    }

    private static PlayerController Rival(float x) => HeroBattle.Make(new Vector3(x, HeroBattle.Cell + UnitMovement.SkinWidth, 0), ai: new Idler());

    private sealed class Idler : IPlayerAIController
    {
        public float MoveInput => 0;

        public bool IsAttack => false;

        public bool IsJump => false;

        public SkillInput SkillInput => SkillInput.None;
    }
}
