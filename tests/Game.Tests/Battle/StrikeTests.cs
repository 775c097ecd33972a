/*
 * Runs enemy attacks written as XML steps against a hero on a small map, and checks which
 * animations play, where shots fly, what interrupts an attack and where a grabbed hero ends up.
 * Tests of steps and grabs build an enemy with Make, which puts the steps into skill slot 1, then
 * cast that skill and advance the world by a number of steps or until a condition holds. Make adds
 * a Driver that moves the enemy without its AI, so an attack begins only when a test casts it. Two
 * tests launch projectiles directly, without an enemy.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Attack steps and actions from templates, performed by an enemy.</summary>
public sealed class StrikeTests : HeroFight
{
    /// <summary>The map has a pit and a bridge at its right end.</summary>
    public StrikeTests() : base("#.............................\n#.............................\n####################....======", column: 10)
    {
    }

    /// <summary>A step can require that the previous one has hit or missed. A loop ends after its duration, or earlier by an interrupt.</summary>
    [Theory]
    [InlineData(1.5f, """<step animation="attack" /><step animation="hit_a" /><step animation="hit_b" chance="0" />""", "attack hit_a")]
    [InlineData(1.5f, """<step animation="attack" interrupts="Hit"><MeleeHit center="1 1" size="2 2" /></step><step animation="hit_a" hitCondition="Hit" /><step animation="hit_b" hitCondition="Miss" />""", "attack hit_a")]
    [InlineData(6, """<step animation="attack" interrupts="Hit"><MeleeHit center="1 1" size="2 2" /></step><step animation="hit_a" hitCondition="Hit" /><step animation="hit_b" hitCondition="Miss" />""", "attack hit_b")]
    [InlineData(6, """<step animation="run" loopSeconds="0.5" /><step animation="hit_a" />""", "run hit_a")]
    [InlineData(6, """<step animation="run" loopSeconds="5" interrupts="Wall"><AttackMovement x="0 0.4, 5 0.4" /></step><step animation="hit_a" />""", "run hit_a")]
    public void StepsFlowOnFromEachOther(float distance, string steps, string expected)
    {
        var enemy = Make(distance, steps);
        var played = new List<string>();
        enemy.SkeletonAnimation.Started.Add(entry =>
        {
            // Other tracks may play animations of their own, which don't belong to the attack's
            // steps.
            if (entry.Track == SpineController.SkillTrack) played.Add(entry.Name);
        });
        enemy.Cast(enemy.GetSkill(1)!);
        Assert.True(enemy.State.IsSkill);
        _world.Step(150);
        Assert.Equal(expected, string.Join(' ', played));
        Assert.Equal((false, null), (enemy.State.IsSkill, enemy.CurrentSkill));
    }

    [Fact]
    public void AnInterruptionEndsAllThatBelongsToAStrike()
    {
        // Both blades are 9 units away from the enemy, so they don't touch the hero. The long loop
        // keeps the step running until the knock-back.
        var enemy = Make(1.5f, """
            <step animation="attack" loopSeconds="9">
              <MeleeHit startEvent="" center="9 1" size="1 1" /><MeleeHit startEvent="" center="-9 1" size="1 1" isSimultaneous="true" /><Hazard effect="effects/common/shockwave" isAttached="true" />
            </step>
            """);
        enemy.Cast(enemy.GetSkill(1)!);
        _world.Step(5);
        var blades = new List<MeleeController>();
        enemy.Object.GetAllInChildren(blades);
        // Both colliders must be active at this point, or the checks after the interruption would
        // prove nothing.
        Assert.Equal([true, true], blades.Select(blade => blade.Object.Get<BoxCollider>()!.Enabled));
        // The effect is looked up while the strike is running, so that the same object can be
        // checked once it has ended.
        var flame = enemy.Object.GetInChildren<Effect>()!.Object;
        enemy.HitReaction.KnockBack(HitWeight.Heavy, isLeft: false);
        _world.Step(2);
        Assert.False(flame.IsActive);
        Assert.DoesNotContain(blades, blade => blade.Object.IsActive);
        Assert.Null(enemy.CurrentSkill);
    }

    /// <summary>
    /// Shots fly straight ahead, at the target, or at the target's position when the attack began. Several projectiles
    /// spread around that direction.
    /// </summary>
    [Theory]
    [InlineData("Ahead", 1, new[] { 0f })]
    [InlineData("Target", 1, new[] { 90f })]
    [InlineData("Mark", 3, new[] { -20f, 0, 20 })]
    public void ShotsFlyWhereTheyAreAimed(string aims, int count, float[] expected)
    {
        var enemy = Make(
            4,
            $"""<step animation="idle" loopSeconds="9"><Shot startEvent="now" bullet="effects/pet/fireball" skeletonPart="" aim="{aims}" count="{count}" spreadAngle="20" /></step>""");
        enemy.SetPlayerFlip(false);
        _hero.SetPosition(enemy.Transform.Position + new Vector3(4, 0, 0));
        enemy.Cast(enemy.GetSkill(1)!);
        // The hero moves between the cast and the shot, which is what tells "Target" from "Mark".
        _hero.SetPosition(enemy.Transform.Position + new Vector3(0, 20, 0));
        // The event is raised by hand, so the shot falls exactly after the hero's move and not
        // when an animation reaches it.
        enemy.CurrentSkill!.HandleEvent(enemy.SkeletonAnimation.Current(SpineController.SkillTrack)!, "now");
        var bullets = new List<Bullet>();
        World.Scenes.FindAll(bullets);
        // Sorting makes the result independent of the order in which the scene returns the
        // bullets.
        Assert.Equal(expected, bullets.Select(bullet => MathF.Round(Degrees(bullet.GetMoveDirection()))).Order());

        static float Degrees(Vector3 way) => MathF.Atan2(way.Y, way.X) * 180 / MathF.PI;
    }

    /// <summary>An arrow in the ground deals no damage, and disappears after some seconds.</summary>
    [Fact]
    public void AnArrowSticksInTheGround()
    {
        var arrow = BattleFx.Instance.Play("effects/shots/arrow", _hero.Position2D + new Vector2(2, 1)).Get<Bullet>()!;
        arrow.Fly(_hero.Position2D + new Vector2(8, 0));
        // The arrow flies away from the hero, so it loses its ability to hit by landing and not by
        // striking him.
        _world.StepUntil(() => !arrow.CanHit(_hero));
        var before = arrow.Transform.Position;
        Assert.InRange(before.Y - _hero.Position2D.Y, -0.6f, 0.6f);
        _world.Step(240);
        // The position is a struct, so `before` keeps the landing point. The arrow must lie there
        // unmoved for 240 steps and be gone after 330.
        Assert.Equal((true, before), (arrow.Object.IsActive, arrow.Transform.Position));
        _world.Step(90);
        Assert.False(arrow.Object.IsActive);
    }

    /// <summary>A mark shows where the fireball will land, and disappears with the impact.</summary>
    [Fact]
    public void ACoalShowsWhereItComesDown()
    {
        var coal = BattleFx.Instance.Play("effects/enemy/burner_fireball", _hero.Position2D + new Vector2(2, 1)).Get<Bullet>()!;
        coal.Fly(_hero.Position2D + new Vector2(8, 1));
        var effects = new List<Effect>();
        World.Scenes.FindAll(effects);
        // The mark must exist as soon as the fireball flies, before any step. Single fails if
        // there is none or more than one.
        var mark = effects.Single(effect => effect.Object.Name.StartsWith("landing_mark")).Transform;
        _world.StepUntil(() => !coal.Object.IsActive);
        Assert.Equal(mark.Position.X, coal.Transform.Position.X, 0.3);
        Assert.False(mark.Object.IsActive);
    }

    /// <summary>Before the attack's telegraph, normal hits interrupt it. Afterwards, only heavy ones do.</summary>
    [Theory]
    [InlineData(false, HitWeight.Light, false)]
    [InlineData(false, HitWeight.Normal, true)]
    [InlineData(true, HitWeight.Normal, false)]
    [InlineData(true, HitWeight.Heavy, true)]
    public void AStrikeCanBeBrokenInTime(bool isLate, HitWeight weight, bool isBroken)
    {
        var enemy = Make(1.5f, """<step animation="attack"><MeleeHit center="1 1" size="2 2" /></step>""");
        enemy.Cast(enemy.GetSkill(1)!);
        // For an early hit the condition holds from the start, so the enemy isn't committed yet.
        // For a late one, the world runs until it is.
        _world.StepUntil(() => enemy.CurrentSkill!.IsCommitted || !isLate);
        var blow = new SceneObject("blow").Add<DamageController>();
        blow.Weight = weight;
        // The blow goes straight to TakeDamage, so no collider has to touch the enemy.
        enemy.TakeDamage.Execute(new DamageAttacker { ListModifierDamage = [HeroBattle.Loss(1)] }, blow);
        Assert.Equal(isBroken, enemy.CurrentSkill is null);
    }

    /// <summary>The hero is released at the end of the grab, or when the enemy dies.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void AGripAlwaysLetsGo(bool dies)
    {
        var enemy = Make(1.5f, """
            <step animation="attack" interrupts="Hit"><MeleeHit center="1 1" size="2 2" /></step>
            <step animation="idle" loopSeconds="1" hitCondition="Hit"><Grab offset="0 1" throwVelocity="0.1 0.2" /></step>
            """);
        enemy.Cast(enemy.GetSkill(1)!);
        _world.StepUntil(_hero.IsStunned);
        _world.Step(20);
        var hand = enemy.SkeletonAnimation.Part("handFront")!.Tip;
        // The grab's offset "0 1" holds the hero one unit above the hand.
        Assert.True(Vector2.Distance(hand + Vector2.UnitY, _hero.Position2D) < 0.2f);
        // After a death no step is run before the next check, so OnDead itself has to remove the
        // effect.
        if (dies) enemy.OnDead(default);
        else _world.StepUntil(() => enemy.CurrentSkill is null);
        Assert.False(_hero.EffectManager.HaveEffect(EffectId.Grabbed));
        // The hero is thrown on release and needs time to land and recover.
        _world.Step(150);
        Assert.Equal((false, true), (_hero.IsStunned(), _hero.State.IsGrounded));
    }

    /// <summary>The hero must not be released above a pit, or below the bridge.</summary>
    [Theory]
    [InlineData(18.5f, 20.5f)]
    [InlineData(26, 27)]
    public void WhoIsLetGoCanStand(float column, float columnOfEnemy)
    {
        _hero.SetPosition(_hero.Transform.Position with { X = column * HeroBattle.Cell });
        var enemy = Make(1.2f, """
            <step animation="attack" interrupts="Hit"><MeleeHit center="1 1" size="2 2" /></step>
            <step animation="idle" loopSeconds="1" hitCondition="Hit"><Grab skeletonPart="" offset="1 -0.4" /></step>
            """);
        enemy.Cast(enemy.GetSkill(1)!);
        _world.StepUntil(() => _hero.EffectManager.HaveEffect(EffectId.Grabbed));
        // Moving the enemy carries the held hero along, towards the pit in the first case and
        // along the bridge in the second. The offset of -0.4 also holds him lower than the enemy.
        enemy.SetPosition(enemy.Transform.Position with { X = columnOfEnemy * HeroBattle.Cell });
        _world.Step(40);
        enemy.OnDead(default);
        _world.Step(60);
        // The ground is one cell high, so this is the height of someone standing on it or on the
        // bridge.
        Assert.Equal(HeroBattle.Cell, _hero.Position2D.Y, 0.1f);
    }

    /// <summary>The attack itself passes through an arena's barrier.</summary>
    [Fact]
    public void NobodyIsTakenThroughABarrier()
    {
        // The enemy stands 1.5 units to the right of the hero and would hold him 0.5 units in
        // front of itself, at 1.0. The barrier at 0.7 lies between, so he must stay on its left.
        var enemy = Make(1.5f, """<step animation="attack"><MeleeHit center="1 1" size="2 2" /><Grab startEvent="hit" skeletonPart="" offset="0.5 0" /></step>""");
        var barrier = Template.FromText("""<object name="barrier" layer="Ground"><BoxCollider size="0.2 16" /></object>""")
            .Create(_hero.Transform.Position + new Vector3(0.7f, 0, 0), Quaternion.Identity);
        enemy.Cast(enemy.GetSkill(1)!);
        _world.StepUntil(() => enemy.CurrentSkill is null);
        Assert.InRange(_hero.Position2D.X, 0, barrier.Transform.Position.X);
    }

    /// <summary>An animation event ends the grab, while the attack animation continues.</summary>
    [Fact]
    public void AHandTakesWhomItHits()
    {
        var enemy = Make(1.5f, """<step animation="attack"><MeleeHit center="1 1" size="2 2" /><Grab startEvent="hit" endEvent="hitstop" /></step>""");
        enemy.Cast(enemy.GetSkill(1)!);
        _world.StepUntil(() => _hero.EffectManager.HaveEffect(EffectId.Grabbed));
        // Waiting for the grab first is essential, since this condition would already hold before
        // it.
        _world.StepUntil(() => !_hero.EffectManager.HaveEffect(EffectId.Grabbed));
        Assert.NotNull(enemy.CurrentSkill);
    }

    [Fact]
    public void TheCalledComeWhereTheyCanStand()
    {
        var enemy = Make(-3, """<step animation="idle" loopSeconds="1"><SummonMinions startEvent="" spawnOffsets="3 0; 5 0; -3 0" /></step>""");
        var called = new List<EnemyController>();
        BattleSignals.SpawnEnemy.Listen(enemy, called.Add);
        // SpawnMinions is called directly instead of casting the skill. Each call asks for 5
        // minions, but only three offsets are given.
        for (var i = 0; i < 2; i++) enemy.GetSkill(1)!.Steps[0].Actions.OfType<SummonMinions>().Single().SpawnMinions(enemy, EnemyIdEnum.Walker, level: 4,
            count: 5);
        // Each call spawns one minion at once. The two calls together bring four, and none may
        // stand in the wall of the first column.
        Assert.Equal(2, called.Count);
        // The remaining minions spawn one by one.
        _world.Step(6);
        Assert.Equal(3, called.Count);
        _world.Step(60);
        Assert.Equal(4, called.Count);
        Assert.All(called, minion => Assert.Equal((4, true, true), (minion.Level, minion.DontCountDie, minion.Position2D.X > HeroBattle.Cell)));
    }

    /// <summary>
    /// Creates a walker at the given distance to the right of the hero, or to the left if negative.
    /// The steps are inserted into the template as they are, so they must be valid XML.
    /// </summary>
    private EnemyController Make(float distance, string steps)
    {
        var enemy = Template.FromText($"""<use template="enemy/walker"><EnemyController><EnemySkill slot="1">{steps}</EnemySkill></EnemyController></use>""")
            .Create(_hero.Transform.Position + new Vector3(distance, 0, 0), Quaternion.Identity).Get<EnemyController>()!;
        enemy.OnSpawn();
        enemy.SetShowTime(false);
        enemy.SpineController.ClearTracks();
        // A flipped enemy faces left, towards a hero at a positive distance.
        enemy.SetPlayerFlip(true);
        enemy.Target = _hero;
        // The callback sets the driver's enemy, which must be known before the first fixed step.
        enemy.Object.Add<Driver>(driver => driver.Enemy = enemy);
        _world.Step(2);
        return enemy;
    }

    /// <summary>Updates the enemy's movement, but not its AI.</summary>
    private sealed class Driver : SceneComponent
    {
        public EnemyController Enemy { get; set; } = null!;

        protected override void OnFixedStep() => Enemy.FixedUpdateCharacter();
    }
}
