/*
 * Builds enemies whose attack is written as template text, casts it at the hero, and checks the
 * animations, hitboxes, projectiles, grabs and minions that result. SpawnEnemy puts the given
 * steps into skill slot 1 of a walker, and EnemyMover keeps its body moving without its AI, so
 * nothing but the cast skill decides what it does. A typical test spawns the enemy, casts slot 1,
 * waits for a state and then asserts. The hero and world come from the base class, and distances
 * count from the hero, in column 10. The map has ground in columns 0 to 19, a pit up to 23, and a
 * bridge from 24.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Attack steps and actions from templates, performed by an enemy.</summary>
public sealed class EnemyAttackStepTests : HeroTestBase
{
    /// <summary>
    /// The two later steps exclude each other, so the animation that plays shows whether the first
    /// has hit. From 1.5 units away it reaches the hero, from 6 it doesn't.
    /// </summary>
    private const string HitOrMissSteps = """
        <step animation="attack" interrupts="Hit"><MeleeHit center="1 1" size="2 2" /></step>
        <step animation="hit_a" hitCondition="Hit" /><step animation="hit_b" hitCondition="Miss" />
        """;

    /// <summary>The map has a pit and a bridge at its right end.</summary>
    public EnemyAttackStepTests() : base("#.............................\n#.............................\n####################....======", column: 10)
    {
    }

    /// <summary>A step can require that the previous one has hit or missed. A loop ends after its duration, or earlier by an interrupt.</summary>
    [Theory]
    [InlineData(1.5f, """<step animation="attack" /><step animation="hit_a" /><step animation="hit_b" chance="0" />""", "attack hit_a")]
    [InlineData(1.5f, HitOrMissSteps, "attack hit_a")]
    [InlineData(6, HitOrMissSteps, "attack hit_b")]
    [InlineData(6, """<step animation="run" loopSeconds="0.5" /><step animation="hit_a" />""", "run hit_a")]
    [InlineData(6, """
        <step animation="run" loopSeconds="5" interrupts="Wall"><AttackMovement forward="0 0.4, 5 0.4" /></step><step animation="hit_a" />
        """, "run hit_a")]
    public void AttackStepsFollowTheirConditions(float distance, string steps, string expected)
    {
        var enemy = SpawnEnemy(distance, steps);
        var playedAnimations = new List<string>();
        // The listener is added before the cast, or the first animation would be missed. Other
        // tracks, such as the one for movement, are left out.
        enemy.SkeletonAnimation.Started.Add(entry =>
        {
            if (entry.TrackIndex == UnitAnimator.SkillTrack) playedAnimations.Add(entry.Name);
        });
        enemy.Cast(enemy.GetSkill(1)!);
        Assert.True(enemy.State.IsUsingSkill);
        _world.Step(150);
        Assert.Equal(expected, string.Join(' ', playedAnimations));
        // After the last step, the skill must have ended by itself.
        Assert.Equal((false, null), (enemy.State.IsUsingSkill, enemy.CurrentSkill));
    }

    [Fact]
    public void InterruptionRemovesHitboxesAndHazards()
    {
        // The loop of 9 seconds keeps the attack running until the knockback. The hitboxes lie 9
        // units to either side, so they don't touch the hero, who is 1.5 units away.
        var enemy = SpawnEnemy(1.5f, """
            <step animation="attack" loopSeconds="9">
              <MeleeHit startEvent="" center="9 1" size="1 1" />
              <MeleeHit startEvent="" center="-9 1" size="1 1" isSimultaneous="true" />
              <Hazard effect="effects/common/shockwave" isAttached="true" />
            </step>
            """);
        enemy.Cast(enemy.GetSkill(1)!);
        _world.Step(5);
        // The objects are collected while they are active, so that the same ones can be checked
        // after the interruption.
        var hitboxes = new List<MeleeController>();
        enemy.Object.GetAllInChildren(hitboxes);
        // Comparing with a list also checks that there are exactly two hitboxes, the second one
        // beside the first instead of replacing it.
        Assert.Equal([true, true], hitboxes.Select(hitbox => hitbox.Object.Get<BoxCollider>()!.Enabled));
        var hazard = enemy.Object.GetInChildren<VisualEffect>()!.Object;
        enemy.HitReaction.KnockBack(HitWeight.Heavy, pushesLeft: false);
        _world.Step(2);
        Assert.False(hazard.IsActive);
        Assert.DoesNotContain(hitboxes, hitbox => hitbox.Object.IsActive);
        Assert.Null(enemy.CurrentSkill);
    }

    /// <summary>
    /// Shots fly straight ahead, at the target, or at the target's position when the attack began. Several projectiles
    /// spread around that direction.
    /// </summary>
    [Theory]
    [InlineData("Ahead", 1, new[] { 0f })]
    [InlineData("Target", 1, new[] { 90f })]
    [InlineData("TargetStart", 3, new[] { 25f, 45, 65 })]
    public void ShotsFollowTheirAimMode(string aimMode, int count, float[] expected)
    {
        // The hero is first 4 units to the right and 4 above, which is 45 degrees, and then
        // straight above, which is 90. "TargetStart" keeps the 45, and three projectiles with a
        // spread of 20 fly at 25, 45 and 65. "Ahead" ignores the hero and stays at 0.
        var enemy = SpawnEnemy(4, $"""
            <step animation="idle" loopSeconds="9">
              <Shot startEvent="now" projectileTemplate="effects/pet/fireball" skeletonPart="" aim="{aimMode}" projectileCount="{count}" spreadAngle="20" />
            </step>
            """);
        // SpawnEnemy turns the enemy to the left, but an angle of 0 points to the right.
        enemy.SetFacingLeft(false);
        _hero.SetPosition(enemy.Transform.Position + new Vector3(4, 4, 0));
        enemy.Cast(enemy.GetSkill(1)!);
        // He moves between the cast and the shot, which makes the difference between the two modes
        // that aim at him.
        _hero.SetPosition(enemy.Transform.Position + new Vector3(0, 20, 0));
        // The event is raised by hand, because the animation has none of this name. No frame
        // passes, so the bullets still have their first direction.
        enemy.CurrentSkill!.HandleEvent(enemy.SkeletonAnimation.CurrentEntry(UnitAnimator.SkillTrack)!, "now");
        var bullets = new List<Bullet>();
        World.Scenes.FindAll(bullets);
        // The result is sorted, so the order in which the scene returns the bullets doesn't
        // matter.
        Assert.Equal(expected, bullets.Select(bullet => MathF.Round(Degrees(bullet.GetMoveDirection()))).Order());

        static float Degrees(Vector3 direction) => MathF.Atan2(direction.Y, direction.X) * 180 / MathF.PI;
    }

    /// <summary>An arrow in the ground deals no damage, and disappears after some seconds.</summary>
    [Fact]
    public void ArrowSticksInGround()
    {
        var arrow = BattleFx.Instance.Play("effects/shots/arrow", _hero.Position2D + new Vector2(2, 1)).Get<Bullet>()!;
        arrow.Fly(_hero.Position2D + new Vector2(8, 0));
        // The arrow can no longer hit the hero once it is stuck.
        _world.StepUntil(() => !arrow.CanHit(_hero));
        var before = arrow.Transform.Position;
        Assert.InRange(before.Y - _hero.Position2D.Y, -0.6f, 0.6f);
        _world.Step(240);
        // It must neither move nor vanish for 240 frames, but be gone 90 frames later.
        Assert.Equal((true, before), (arrow.Object.IsActive, arrow.Transform.Position));
        _world.Step(90);
        Assert.False(arrow.Object.IsActive);
    }

    /// <summary>A mark shows where the fireball will land, and disappears with the impact.</summary>
    [Fact]
    public void FireballLandingPointIsMarked()
    {
        var fireball = BattleFx.Instance.Play("effects/enemy/burner_fireball", _hero.Position2D + new Vector2(2, 1)).Get<Bullet>()!;
        fireball.Fly(_hero.Position2D + new Vector2(8, 1));
        var effects = new List<VisualEffect>();
        World.Scenes.FindAll(effects);
        // Single also fails if there are several marks or none.
        var mark = effects.Single(effect => effect.Object.Name.StartsWith("landing_mark")).Transform;
        _world.StepUntil(() => !fireball.Object.IsActive);
        // The mark doesn't have to match exactly, since the fireball ends where it touches
        // something.
        Assert.Equal(mark.Position.X, fireball.Transform.Position.X, 0.3);
        Assert.False(mark.Object.IsActive);
    }

    /// <summary>The projectiles of elites are larger, and so are their impacts on obstacles.</summary>
    [Fact]
    public void EliteProjectileHasLargeImpact()
    {
        HeroBattle.SpawnEnemy(_hero, "flyer", _hero.Transform.Position + new Vector3(4, 3, 0), isElite: true);
        _world.StepUntil(() => World.Scenes.Find<Bullet>() is not null);
        var fire = World.Scenes.Find<Bullet>()!;
        // The shot is redirected straight down, so that it hits the ground instead of the hero.
        fire.Fly(fire.Transform.Position.AsVector2() - Vector2.UnitY);
        _world.StepUntil(() => !fire.Object.IsActive);
        var effects = new List<VisualEffect>();
        World.Scenes.FindAll(effects);
        Assert.Equal(1.5f, effects.Single(effect => effect.Object.Name.StartsWith("hit")).Transform.LocalScale.Y);
    }

    /// <summary>Before the attack's telegraph, normal hits interrupt it. Afterwards, only heavy ones do.</summary>
    [Theory]
    [InlineData(false, HitWeight.Light, false)]
    [InlineData(false, HitWeight.Normal, true)]
    [InlineData(true, HitWeight.Normal, false)]
    [InlineData(true, HitWeight.Heavy, true)]
    public void AttackCanBeInterruptedBeforeItsTelegraph(bool isAfterTelegraph, HitWeight weight, bool isInterrupted)
    {
        var enemy = SpawnEnemy(1.5f, """<step animation="attack"><MeleeHit center="1 1" size="2 2" /></step>""");
        enemy.Cast(enemy.GetSkill(1)!);
        // If the hit should come before the telegraph, the second condition is true at once, and
        // the attack is not yet committed.
        _world.StepUntil(() => enemy.CurrentSkill!.IsCommitted || !isAfterTelegraph);
        // The hitbox only carries the weight. The hit is passed to the receiver directly, without
        // a collision or a step, so nothing else can end the skill before the check.
        var hitbox = new SceneObject("blow").Add<DamageController>();
        hitbox.Weight = weight;
        enemy.HitReceiver.Receive(new AttackerDamage { DamageModifiers = [HeroBattle.CreateDamage(1)] }, hitbox);
        Assert.Equal(isInterrupted, enemy.CurrentSkill is null);
    }

    /// <summary>The hero is released at the end of the grab, or when the enemy dies.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void GrabbedHeroIsAlwaysReleased(bool dies)
    {
        var enemy = SpawnEnemy(1.5f, """
            <step animation="attack" interrupts="Hit"><MeleeHit center="1 1" size="2 2" /></step>
            <step animation="idle" loopSeconds="1" hitCondition="Hit"><Grab offset="0 1" throwVelocity="0.1 0.2" /></step>
            """);
        enemy.Cast(enemy.GetSkill(1)!);
        _world.StepUntil(_hero.IsStunned);
        _world.Step(20);
        // The grab's offset is "0 1", so the hero must hang one unit above the tip of the front
        // hand, which is the default part if none is named.
        var hand = enemy.SkeletonAnimation.Part("handFront")!.Tip;
        Assert.True(Vector2.Distance(hand + Vector2.UnitY, _hero.Position2D) < 0.2f);
        if (dies) enemy.OnDead(default);
        else _world.StepUntil(() => enemy.CurrentSkill is null);
        // No frame passes after OnDead, so the enemy's death itself must release him.
        Assert.False(_hero.EffectManager.HasEffect(EffectId.Grabbed));
        _world.Step(150);
        // The throw may stun him again, so he gets time to land and recover.
        Assert.Equal((false, true), (_hero.IsStunned(), _hero.State.IsGrounded));
    }

    /// <summary>A heavy hit by the enemy that holds the hero doesn't replace the throw at the end of the grab.</summary>
    [Fact]
    public void GrabbedHeroIsThrownOnlyByGrab()
    {
        var enemy = SpawnEnemy(1.5f, """
            <step animation="attack" interrupts="Hit"><MeleeHit center="1 1" size="2 2" /></step>
            <step animation="attack" hitCondition="Hit">
              <Grab endEvent="hit_off" skeletonPart="" offset="1 0" throwVelocity="0.3 0.2" /><MeleeHit center="1 1" size="4 4" weight="Heavy" />
            </step>
            """);
        enemy.Cast(enemy.GetSkill(1)!);
        _world.StepUntil(() => _hero.HitReaction.IsKnockedOffFeet);
        // The throw's 0.3 points forward, and the enemy faces left, so the hero flies with -0.3.
        // If the heavy hit had knocked him off his feet, the wait would have ended earlier, with
        // another velocity.
        Assert.Equal(-0.3f, _hero.Movement.Velocity.X, 0.01f);
    }

    /// <summary>The hit of the Executioner's grab has a status effect that would keep the hero in the air.</summary>
    [Fact]
    public void GrabDoesNotHoldHeroBehindBarrier()
    {
        var enemy = HeroBattle.SpawnEnemy(_hero, "executioner", _hero.Transform.Position + new Vector3(1.6f, 0, 0));
        // The barrier stands between the hero and the enemy, at 0.7 of the 1.6 units. The attack
        // still reaches him through it, and the wait below ends with the damage, so the missing
        // grab isn't due to a miss.
        Template.FromText("""<object name="barrier" layer="Ground"><BoxCollider size="0.2 16" /></object>""")
            .Create(_hero.Transform.Position + new Vector3(0.7f, 0, 0), Quaternion.Identity);
        enemy.SetFacingLeft(true);
        enemy.Cast(enemy.GetSkill(1)!);
        _world.StepUntil(() => _hero.Stats.Health.Fraction < 1);
        Assert.False(_hero.EffectManager.HasEffect(EffectId.Grabbed));
    }

    /// <summary>The hero must not be released above a pit, or below the bridge.</summary>
    [Theory]
    [InlineData(18.5f, 20.5f)]
    [InlineData(26, 27)]
    public void ReleasedHeroStandsOnGround(float column, float enemyColumn)
    {
        // The hero moves first, because SpawnEnemy places the enemy relative to him.
        _hero.SetPosition(_hero.Transform.Position with { X = column * HeroBattle.CellSize });
        var enemy = SpawnEnemy(1.2f, """
            <step animation="attack" interrupts="Hit"><MeleeHit center="1 1" size="2 2" /></step>
            <step animation="idle" loopSeconds="1" hitCondition="Hit"><Grab skeletonPart="" offset="1 -0.4" /></step>
            """);
        enemy.Cast(enemy.GetSkill(1)!);
        _world.StepUntil(() => _hero.EffectManager.HasEffect(EffectId.Grabbed));
        // The enemy carries the hero along. At column 20.5 it is above the pit, and at 27 on the
        // bridge, where the offset of -0.4 holds him below the surface.
        enemy.SetPosition(enemy.Transform.Position with { X = enemyColumn * HeroBattle.CellSize });
        _world.Step(40);
        enemy.OnDead(default);
        _world.Step(60);
        // Ground and bridge have the same height of one cell, so one value fits both cases.
        // Without a correction on release, he would have fallen below it during the 60 frames.
        Assert.Equal(HeroBattle.CellSize, _hero.Position2D.Y, 0.1f);
    }

    /// <summary>An enemy that would return above the pit stays where it has vanished.</summary>
    [Fact]
    public void VanishedEnemyReturnsOnGround()
    {
        var enemy = SpawnEnemy(9, """<step animation="attack"><Reappear /></step>""");
        enemy.Cast(enemy.GetSkill(1)!);
        _world.Step(60);
        // An enemy above the pit would have fallen below the ground's surface by now.
        Assert.Equal(HeroBattle.CellSize, enemy.Position2D.Y, 0.1f);
    }

    /// <summary>The attack itself passes through an arena's barrier.</summary>
    [Fact]
    public void GrabDoesNotMoveHeroThroughBarrier()
    {
        var enemy = SpawnEnemy(1.5f, """
            <step animation="attack"><MeleeHit center="1 1" size="2 2" /><Grab startEvent="hit" skeletonPart="" offset="0.5 0" /></step>
            """);
        var barrier = Template.FromText("""<object name="barrier" layer="Ground"><BoxCollider size="0.2 16" /></object>""")
            .Create(_hero.Transform.Position + new Vector3(0.7f, 0, 0), Quaternion.Identity);
        enemy.Cast(enemy.GetSkill(1)!);
        _world.StepUntil(() => enemy.CurrentSkill is null);
        // The hero started to the left of the barrier and has to be there still, although the
        // grab's offset would pull him to the enemy on the other side.
        Assert.InRange(_hero.Position2D.X, 0, barrier.Transform.Position.X);
    }

    /// <summary>The enemy moves in fixed steps, which are longer than a frame.</summary>
    [Fact]
    public void HeldHeroAndAttachedFlameMoveEvenlyWithEnemy()
    {
        var enemy = SpawnEnemy(1.2f, """
            <step animation="attack" interrupts="Hit"><MeleeHit center="1 1" size="2 2" /></step>
            <step animation="idle" loopSeconds="1" hitCondition="Hit">
              <AttackMovement forward="0 0.1, 1 0.1" /><Grab offset="0 -1" /><Hazard effect="effects/enemy/burner_flame" skeletonPart="head" isAttached="true" />
            </step>
            """);
        enemy.Cast(enemy.GetSkill(1)!);
        _world.StepUntil(() => _hero.EffectManager.HasEffect(EffectId.Grabbed));
        // Both followers get some frames to reach their places before the first offsets are taken.
        _world.Step(10);
        var flame = enemy.Object.GetInChildren<VisualEffect>()!.Transform;
        Transform[] followers = [_hero.Transform, flame];
        var offsets = GetOffsets();
        for (var frame = 0; frame < 12; frame++)
        {
            _world.Step();
            var previousOffsets = offsets;
            offsets = GetOffsets();
            // Each frame is compared with the one before. If a follower moved in other frames than
            // the enemy, its offset would jump by more than 0.02.
            Assert.All(offsets.Zip(previousOffsets), pair => Assert.Equal(pair.Second, pair.First, 0.02f));
        }

        // The drawn positions matter here, since they are what the player sees between two fixed
        // steps.
        float[] GetOffsets() => [.. followers.Select(follower => follower.DrawnPosition.X - enemy.Transform.DrawnPosition.X)];
    }

    /// <summary>Some enemies swing the hero from side to side.</summary>
    [Fact]
    public void CameraFollowsEnemyThatHoldsHero()
    {
        var enemy = SpawnEnemy(1.2f, """
            <step animation="attack" interrupts="Hit"><MeleeHit center="1 1" size="2 2" /></step>
            <step animation="idle" loopSeconds="1" hitCondition="Hit"><Grab skeletonPart="" offset="1.5 0" /></step>
            """);
        enemy.Cast(enemy.GetSkill(1)!);
        _world.StepUntil(() => _hero.EffectManager.HasEffect(EffectId.Grabbed));
        var target = HeroCameraTarget.GetOrCreate(_hero);
        // The camera target has to come to rest first, or its own movement would look like a
        // reaction to the turn.
        _world.Step(30);
        var (heroX, targetX) = (_hero.Position2D.X, target.Position.X);
        enemy.TurnRound();
        _world.Step(2);
        // The offset of 1.5 is mirrored when the enemy turns, so the hero moves from 1.5 units on
        // one side to 1.5 on the other, 3 in all. The camera target must not follow him.
        Assert.InRange(MathF.Abs(_hero.Position2D.X - heroX), 2.9f, 3.1f);
        Assert.Equal(targetX, target.Position.X, 0.01f);
    }

    /// <summary>An animation event ends the grab, while the attack animation continues.</summary>
    [Fact]
    public void GrabStartsAndEndsWithItsEvents()
    {
        var enemy = SpawnEnemy(1.5f, """<step animation="attack"><MeleeHit center="1 1" size="2 2" /><Grab startEvent="hit" endEvent="hitstop" /></step>""");
        enemy.Cast(enemy.GetSkill(1)!);
        _world.StepUntil(() => _hero.EffectManager.HasEffect(EffectId.Grabbed));
        // The first wait makes sure that the grab has begun. Otherwise this one would end at once.
        _world.StepUntil(() => !_hero.EffectManager.HasEffect(EffectId.Grabbed));
        Assert.NotNull(enemy.CurrentSkill);
    }

    [Fact]
    public void MinionsSpawnAtFreePositionsUpToLimit()
    {
        var enemy = SpawnEnemy(-3, """<step animation="idle" loopSeconds="1"><SummonMinions startEvent="" spawnOffsets="3 0; 5 0; -3 0" /></step>""");
        var minions = new List<EnemyController>();
        // Minions are counted by their signal, and the listener must be there before the first one
        // spawns.
        BattleSignals.EnemySpawned.Listen(enemy, minions.Add);
        // The action is called directly, without a cast. The two calls ask for 10 minions in all,
        // but the limit allows only 4.
        for (var i = 0; i < 2; i++) enemy.GetSkill(1)!.Steps[0].Actions.OfType<SummonMinions>().Single().SpawnMinions(enemy, EnemyIdEnum.Walker, level: 4,
            count: 5);
        Assert.Equal(2, minions.Count);
        // The remaining minions spawn one by one.
        _world.Step(6);
        Assert.Equal(3, minions.Count);
        _world.Step(60);
        Assert.Equal(4, minions.Count);
        // Column 0 is a wall, so a minion in a free position must be to the right of the first
        // cell.
        Assert.All(minions, minion => Assert.Equal((4, true, true), (minion.Level, minion.IsOptional, minion.Position2D.X > HeroBattle.CellSize)));
    }

    /// <summary>
    /// A negative distance places the enemy to the left of the hero. It faces left in either case,
    /// so tests that need the hero in front of it pass a positive one.
    /// </summary>
    private EnemyController SpawnEnemy(float distance, string steps)
    {
        var enemy = Template.FromText($"""<use template="enemy/walker"><EnemyController><EnemySkill slot="1">{steps}</EnemySkill></EnemyController></use>""")
            .Create(_hero.Transform.Position + new Vector3(distance, 0, 0), Quaternion.Identity).Get<EnemyController>()!;
        enemy.OnSpawn();
        // The enemy skips its appearance and starts with empty animation tracks, so that a test
        // can cast at once and sees only the attack's animations.
        enemy.SetAppearing(false);
        enemy.Animator.ClearTracks();
        enemy.SetFacingLeft(true);
        // The AI would normally choose the target, but it doesn't run here.
        enemy.Target = _hero;
        enemy.Object.Add<EnemyMover>(enemyMover => enemyMover.Enemy = enemy);
        _world.Step(2);
        return enemy;
    }

    /// <summary>Updates the enemy's movement, but not its AI.</summary>
    private sealed class EnemyMover : SceneComponent
    {
        public EnemyController Enemy { get; set; } = null!;

        /// <summary>
        /// This runs in the fixed steps, like the physics, and leaves out UpdateCharacter, in which
        /// an enemy decides where to go.
        /// </summary>
        protected override void OnFixedStep() => Enemy.FixedUpdateCharacter();
    }
}
