/*
 * Applies status effects to enemies and the hero in a simulated battle and checks damage,
 * movement, animation, visuals and the state left behind. xUnit builds a new instance for each
 * test case, so the constructor supplies a fresh world with the hero and three walkers to his
 * right, and Dispose ends it. Tests write an effect as key-value text, which Effects.Parse turns
 * into data for an EffectManager, then advance the world and compare. EnemyUpdater passes the
 * world's steps and frames on to the walkers. Step counts assume 60 steps per second, so 0.5
 * seconds are 30 steps.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Each kind of status effect, on an enemy with allies nearby.</summary>
public sealed class StatusEffectTests : IDisposable
{
    /// <summary>
    /// A round number, so that a share of the health is easy to read: 0.75 is 750, and a hit of
    /// MaxHealth / 10 takes 100.
    /// </summary>
    private const float MaxHealth = 1000;

    private readonly GameWorld _world = new();
    /// <summary>
    /// Ordered by distance from the hero, who stands to their left. They spawn 5, 7 and 9 units
    /// away, and the knockback and lightning tests rely on this order and on the gaps of 2.
    /// </summary>
    private readonly List<EnemyController> _enemies = [];
    private readonly PlayerController _hero;

    public StatusEffectTests()
    {
        World.Assets.Template("effects/battle")!.Create();
        _hero = HeroBattle.Start("####################").Hero;
        for (var i = 0; i < 3; i++)
        {
            var enemy = World.Assets.Template("enemy/walker")!
                .Create(_hero.Transform.Position + new Vector3(5 + 2 * i, 0, 0), Quaternion.Identity).Get<EnemyController>()!;
            enemy.OnSpawn();
            enemy.SetAppearing(false);
            // Has to follow OnSpawn, so that the test's health is the one that remains.
            enemy.Stats.StatCollection.InitStat(StatType.Health, MaxHealth);
            _enemies.Add(enemy);
            enemy.Object.Add<EnemyUpdater>(enemyUpdater => enemyUpdater.Enemy = enemy);
        }
        // Lets the walkers settle before a test records their position or state. Snapshots taken
        // earlier could differ from the later ones for reasons unrelated to the effect.
        _world.Step(130);
    }

    private EnemyController Enemy => _enemies[0];

    public void Dispose() => _world.Dispose();

    /// <summary>Poisoning the enemy again only extends the duration.</summary>
    [Fact]
    public void RenewedPoisonKeepsItsTickInterval()
    {
        // Both calls pass the same source, which makes the second one a renewal. With a new Guid
        // it would be a separate poison with its own ticks.
        var (source, poison) = (Guid.NewGuid(), Effects.Parse("effect_type Poison duration 2 tick 0.5 damage_type PureDamage calculation Raw value 10"));
        Enemy.EffectManager.AddEffect(poison, source);
        _world.Step(50);
        Assert.Equal(MaxHealth - 10, Enemy.Stats.Health.Value);
        Enemy.EffectManager.AddEffect(poison, source);
        // Step 65 in total, just past the second tick at 1 s. Had the renewal at step 50 restarted
        // the interval, that tick would come only at step 80.
        _world.Step(15);
        Assert.Equal(MaxHealth - 20, Enemy.Stats.Health.Value);
        // The renewal at 0.83 s moves the end to 2.83 s, so ticks fall at 0.5, 1, 1.5, 2 and 2.5
        // s: five times 10 damage.
        _world.Step(240);
        Assert.Equal(MaxHealth - 50, Enemy.Stats.Health.Value);
        Assert.Empty(Enemy.EffectManager.Effects);
    }

    /// <summary>The last tick coincides with the effect's end.</summary>
    [Theory]
    [InlineData("Poison duration 6 tick 1", -6)]
    [InlineData("Healing duration 8 tick 2", 4)]
    public void PeriodicEffectTicksForItsWholeDuration(string effect, int tickCount)
    {
        // Starts at half health, so that healing has room and isn't cut off at the maximum.
        Enemy.Stats.ReduceHealth(MaxHealth / 2);
        ApplyEffect($"effect_type {effect} damage_type PureDamage calculation Raw value 10");
        // 500 steps are 8.3 s, longer than either effect. Poison ticks 6 / 1 = 6 times and leaves
        // 440, healing ticks 8 / 2 = 4 times and leaves 540.
        _world.Step(500);
        Assert.Equal(MaxHealth / 2 + 10 * tickCount, Enemy.Stats.Health.Value, 0.01f);
    }

    /// <summary>After each effect, the enemy has to be in the same state as before.</summary>
    [Theory]
    [InlineData(30)]
    [InlineData(144)]
    public void EffectDurationDoesNotDependOnFrameRate(int hertz)
    {
        // Excluded, because they are instant or wait for an event. Knockbacks, skipped below, end with the landing.
        EffectId[] excluded =
        [
            EffectId.Dispel, EffectId.DispelHelpful, EffectId.DispelHarmful, EffectId.DispelHarmfulSilently, EffectId.LightningStrike, EffectId.IdleBonusDamage
        ];
        var before = DescribeEnemy();
        foreach (var id in Enum.GetValues<EffectId>().Except(excluded))
        {
            // Skips ids for which the factory creates nothing, and the physical kinds, whose end
            // depends on movement rather than on the duration.
            if (CharacterEffectFactory.Create(id) is not { } kind || kind.EffectType == EffectType.Physical) continue;
            // One text serves the different kinds, so it carries values that only some of them
            // need, such as the step or the stat.
            ApplyEffect($"effect_type {id} duration 1 tick 0.3 step 4 stat_id PhysicalDamage damage_type PureDamage calculation Raw value 1");
            Assert.True(Enemy.EffectManager.HasEffect(id), $"{id} doesn't come");
            var seconds = 0.0;
            // Advances by frames of the given rate instead of whole steps. The limit of 3 s makes
            // an effect that doesn't end fail the check below instead of looping forever.
            for (; seconds < 3 && Enemy.EffectManager.HasEffect(id); seconds += 1.0 / hertz) World.Advance(1.0 / hertz);
            // The tolerance around 1 s leaves room for an end that is noticed a step or a frame
            // late.
            Assert.True(seconds is > 0.97 and < 1.06, $"{id} lasted {seconds:0.000} s");
            _world.Step(30);
            // Some effects cost health, which is part of the snapshot, so it is refilled before
            // the comparison.
            Enemy.ReviveWithFullHealth();
            // The id is in both tuples only so that a failure message names the effect.
            Assert.Equal((id, before), (id, DescribeEnemy()));
        }
    }

    /// <summary>
    /// Without a duration in the text, these kinds must not last until someone removes them. Two
    /// steps are enough for them to go. The shields in ShieldsReduceDamage behave differently: they
    /// stay without a duration.
    /// </summary>
    [Theory]
    [InlineData("Poison")]
    [InlineData("Healing")]
    [InlineData("BlockHealing")]
    [InlineData("Freeze")]
    [InlineData("SilencedText")]
    public void EffectWithoutDurationEndsAtOnce(string id)
    {
        ApplyEffect($"effect_type {id} value 10");
        _world.Step(2);
        Assert.Empty(Enemy.EffectManager.Effects);
    }

    [Fact]
    public void SimultaneousThrowsDoNotAddUp()
    {
        // ApplyEffect gives each throw its own source, so they are three separate effects. Added
        // up, their speeds would reach about 0.6 instead of 0.2, far outside the tolerance.
        for (var i = 0; i < 3; i++) ApplyEffect("effect_type LaunchUp value 0.5 duration 0.4");
        Assert.Equal(0.2f, Enemy.Movement.Velocity.Y, 0.05f);
        _world.Step(30);
        Assert.Empty(Enemy.EffectManager.Effects);
    }

    /// <summary>Applies stuns, grabs and knockbacks in random order while others are still active.</summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    [InlineData(5)]
    [InlineData(6)]
    public void OverlappingCrowdControlEndsCompletely(int seed)
    {
        string[] effects =
        [
            "Stun duration 0.6", "Stun duration 0.2", "Freeze duration 0.5", "Freeze duration 0.9", "Grabbed duration 0.4", "KnockBack value 0.1 duration 0.3",
            "KnockBackInArc value 0.1 duration 0.2", "KnockUp value 0.1 duration 0.3", "KnockDown value 0.3 duration 0.3", "Flinch",
            "HoldInAir value 0.2 duration 0.3", "HeavyFlinch", "FallForwardAndGetUp", "ThrowAtAngle duration 0.2",
        ];
        // The seed makes a failing sequence repeatable. The snapshot leaves out the position,
        // since the knockbacks may move the enemy.
        var (before, start, random) = (DescribeEnemy(), Enemy.Position2D.X, new Random(seed));
        for (var i = 0; i < 40; i++)
        {
            // Alternates the direction, so that the enemy stays on the map.
            var attacker = Enemy.Position2D.X > start ? _enemies[2] : (BaseCharacterController)_hero;
            Enemy.EffectManager.AddEffect(Effects.Parse($"effect_type {effects[random.Next(effects.Length)]}"), Guid.NewGuid(),
                new AttackerDamage { Attacker = attacker });
            // Waits 1 to 19 steps, as the upper bound is exclusive. That is at most 0.32 s,
            // shorter than many of the effects, so they overlap.
            _world.Step(random.Next(1, 20));
        }
        // 6.7 s are enough for the last effects to run out and for the enemy to land and get up.
        _world.Step(400);
        Assert.Equal(before, DescribeEnemy());
        Assert.Equal("idle", Enemy.SkeletonAnimation.CurrentAnimation(UnitAnimator.MainTrack));
    }

    [Fact]
    public void DamageOverTimeFlashesRed()
    {
        // A tick interval of 0.5 s within 0.6 s gives exactly one tick, so no second flash can
        // disturb the check that the tint fades.
        ApplyEffect("effect_type Poison duration 0.6 tick 0.5 damage_type PureDamage calculation Raw value 10");
        _world.StepUntil(() => Enemy.Stats.Health.Value < MaxHealth);
        Assert.True(Enemy.SkeletonAnimation.DarkTint is { R: > 0, G: 0, B: 0, A: > 0.3f });
        // The tint must be gone a third of a second after the tick. Its alpha decides this,
        // whatever colour is left.
        _world.Step(20);
        Assert.Equal(0, Enemy.SkeletonAnimation.DarkTint.A);
    }

    /// <summary>Effects of the same kind share a visual, unless their data specifies different ones.</summary>
    [Fact]
    public void EffectVisualEndsWithLastEffectThatUsesIt()
    {
        // The first two share the default visual and end at 1 s and 2 s. The third has its own and
        // ends at 1.5 s.
        ApplyEffect("effect_type Poison duration 1 value 0");
        ApplyEffect("effect_type Poison duration 2 value 0");
        ApplyEffect("effect_type Poison duration 1.5 value 0 vfx_type 1");
        Assert.Equal((true, true), GetVisibility());
        // At step 70 the first poison is over, but the second keeps the default visual alive. At
        // step 100 the alternative one is gone, and at step 130 both are.
        _world.Step(70);
        Assert.Equal((true, true), GetVisibility());
        _world.Step(30);
        Assert.Equal((true, false), GetVisibility());
        _world.Step(30);
        Assert.Equal((false, false), GetVisibility());

        (bool Default, bool Alternative) GetVisibility() => (IsVisible(-1), IsVisible(1));
        // The type -1 stands for an effect whose data has no vfx_type.
        bool IsVisible(int visualType) => Enemy.GetStatusEffectVisual(new VfxEffectDisplay(EffectId.Poison, visualType))!.ActiveSelf;
    }

    /// <summary>Flames and a health bar in the air would look odd, and show where the enemy will return.</summary>
    [Fact]
    public void NothingRemainsVisibleOfVanishedEnemy()
    {
        var witch = HeroBattle.SpawnEnemy(_hero, "witch", _hero.Transform.Position + new Vector3(4, 0, 0));
        // Lasts 9 s, so that the burning outlives the vanishing and the flames have to come back
        // afterwards. With a value of 0 it doesn't hurt the witch.
        witch.EffectManager.AddEffect(Effects.Parse("effect_type Burn duration 9 value 0"), Guid.NewGuid());
        var flames = witch.GetStatusEffectVisual(new VfxEffectDisplay(EffectId.Burn, -1))!;
        witch.HealthBar!.Show(1, 1);
        witch.Cast(witch.GetSkill(3)!);
        _world.StepUntil(() => !flames.ActiveSelf);
        // The search for a renderer finds nothing while the health bar is hidden, hence the null.
        Assert.Equal((false, null), (witch.CanTakeHits, witch.HealthBar.Object.GetInChildren<SpriteRenderer>()));
        _world.StepUntil(() => flames.ActiveSelf);
        Assert.True(witch.CanTakeHits);
    }

    /// <summary>The bonus data is shared with other units, so it must not be modified.</summary>
    [Fact]
    public void IdleBonusAppliesToOneAttack()
    {
        var idle = Effects.Parse("effect_type IdleBonusDamage duration 0.5");
        var bonus = Effects.Parse("effect_type StatChanger damage_type PureDamage calculation Raw value 10");
        // The bonus is attached to the idle effect and granted when its 0.5 s have passed. The
        // hero then has it as a DamageChanger, although the data says StatChanger.
        idle.AttachedEffects.Add(bonus);
        // The second round uses the same data objects again, so a change that the first one left
        // in them would show.
        for (var i = 0; i < 2; i++)
        {
            _hero.EffectManager.AddEffect(idle, idle.Guid);
            Assert.False(_hero.EffectManager.HasEffect(EffectId.DamageChanger));
            // 35 steps are 0.58 s, just past the idle time. The end of an attack then takes the
            // bonus away.
            _world.Step(35);
            Assert.True(_hero.EffectManager.HasEffect(EffectId.DamageChanger));
            _hero.CombatEvents.RaiseEvent(CharacterEventType.OnEndAttack);
            Assert.Empty(_hero.EffectManager.Effects);
        }
        Assert.Equal(EffectId.StatChanger, bonus.EffectId);
    }

    /// <summary>Each bonus removes only its own modifier when it ends.</summary>
    [Fact]
    public void IndependentDamageBonusesAddUp()
    {
        // Keeps a reference to the hero's own list rather than a copy, so the later counts show
        // its current content.
        var modifiers = _hero.ModifierReceiver!.ReceiverInfo.DamageModifiers;
        var (before, bonus) = (modifiers.Count, Effects.Parse("effect_type DamageChanger duration 0.5 stack_type INDEPENDENT calculation Raw value 10"));
        // Both bonuses come from the same source. INDEPENDENT keeps them apart nevertheless, where
        // other stack types would renew or stack one effect.
        _hero.EffectManager.AddEffect(bonus, bonus.Guid);
        _world.Step(15);
        _hero.EffectManager.AddEffect(bonus, bonus.Guid);
        Assert.Equal(before + 2, modifiers.Count);
        // The bonuses run from step 0 to 30 and from step 15 to 45. Step 35 lies between the two
        // ends, and step 55 after both.
        _world.Step(20);
        Assert.Equal(before + 1, modifiers.Count);
        _world.Step(20);
        Assert.Equal(before, modifiers.Count);
    }

    /// <summary>
    /// The damage of 30 exceeds the endurance of 20 and so uses it up while the object is inactive.
    /// The small hit after reactivation must not keep it empty: one second later, twice the
    /// regeneration time, it is full and protects again.
    /// </summary>
    [Fact]
    public void EnduranceDepletedWhileInactiveRegenerates()
    {
        Enemy.Stats.StatCollection.InitStat(StatType.Endurance, 20);
        Enemy.Stats.StatCollection.InitStat(StatType.TimeRegenEndurance, 0.5f);
        Enemy.HealthAndEndurance.StartLife();
        Enemy.Object.ActiveSelf = false;
        Enemy.HealthAndEndurance.ReduceHealth(30, Vector3.UnitX);
        Enemy.Object.ActiveSelf = true;
        Enemy.HealthAndEndurance.ReduceHealth(1, Vector3.UnitX);
        _world.Step(60);
        Assert.True(Enemy.HealthAndEndurance.IsProtectedByEndurance);
        Assert.True(Enemy.Stats.Endurance.IsFull);
    }

    [Fact]
    public void BlockedHealingHasNoEffect()
    {
        Enemy.Stats.ReduceHealth(500);
        ApplyEffect("effect_type Healing duration 3 tick 0.5 calculation PercentMultiplier stat_id Health value 0.1");
        // 40 steps include only the tick at 0.5 s, which raises the health from 500 to 550.
        _world.Step(40);
        var healed = Enemy.Stats.Health.Value;
        Assert.Equal(550, healed, 0.5f);
        ApplyEffect("effect_type BlockHealing duration 10");
        // Without the block, the ticks at 1 s and 1.5 s would fall into these 60 steps.
        _world.Step(60);
        Assert.Equal(healed, Enemy.Stats.Health.Value);
    }

    /// <summary>Each shield receives 30 pure, 50 magical and 40 physical damage.</summary>
    [Theory]
    [InlineData("effect_type AbsorbDamage damage_type AllDamage value 100", 20, false)]
    [InlineData("effect_type AbsorbDamage damage_type MagicalDamage calculation PercentAdd value 0.5", 95, true)]
    [InlineData("effect_type AbsorbDamage damage_type PhysicalDamage stat_id Health value 1", 80, true)]
    [InlineData("effect_type DamageReduction value 0.8", 24, true)]
    [InlineData("effect_type HealthFloor value 0.9", 100, true)]
    public void ShieldsReduceDamage(string shield, float expected, bool shieldRemains)
    {
        ApplyEffect(shield);
        // The total is 120. The first shield absorbs 100 and is used up, leaving 20. The second
        // takes half of the magical 50, leaving 95. The third can absorb as much as the health of
        // 1000 and so takes the physical 40, leaving 80. The reduction by 0.8 leaves 120 * 0.2 =
        // 24. The floor at 900 health lets only 100 through.
        var damage = new FinalDamage { PureDamage = 30, MagicalDamage = 50, PhysicalDamage = 40 };
        Enemy.EffectManager.ModifyDamageTaken(damage);
        Assert.Equal(expected, damage.Total, 0.01f);
        Assert.Equal(shieldRemains, Enemy.EffectManager.Effects.Count == 1);
    }

    /// <summary>Bosses lower their health limit step by step. The chance to apply an effect doesn't matter for their own effects.</summary>
    [Theory]
    [InlineData(0.75f)]
    [InlineData(0.75f, 0.5f)]
    public void SelfAppliedEffectIsReplacedNotStacked(params float[] limits)
    {
        foreach (var limit in limits)
            Enemy.EffectManager.GetOrCreateEffect(EffectId.HealthFloor, Enemy.UnitGuid)!.ApplyEffect(Enemy,
                Effects.Parse($"effect_type HealthFloor chance_apply 0 value {limit.ToString(System.Globalization.CultureInfo.InvariantCulture)}"));
        Assert.Same(Assert.Single(Enemy.EffectManager.Effects), Enemy.EffectManager.GetOrCreateEffect(EffectId.HealthFloor, Enemy.UnitGuid));
        // Far more than the enemy has, so the floor alone decides what is left. With both limits
        // it has to be 500. If the first one still counted, the health would stop at 750.
        HitEnemy(5 * MaxHealth);
        Assert.Equal(limits[^1] * MaxHealth, Enemy.Stats.Health.Value, 0.01f);
        // Not every kind can be created this way; for Throw the result is null.
        Assert.Null(Enemy.EffectManager.GetOrCreateEffect(EffectId.Throw, Enemy.UnitGuid));
    }

    /// <summary>Each hit takes a tenth of the health. Only effects that were started by an event can be ended by one.</summary>
    [Theory]
    [InlineData("trigger_start OnTakeDamageAll trigger_end OnTakeDamageAll trigger_value_end 2", 2)]
    [InlineData("trigger_start OnTakeDamageAll trigger_end OnHpBelow trigger_value_end 0.75", 3)]
    [InlineData("trigger_end OnTakeDamageAll", 4)]
    public void EffectEndsWithItsTriggerEvent(string triggers, int expectedHits)
    {
        ApplyEffect($"effect_type StatChanger stat_id PhysicalDamage value 1 {triggers}");
        var hitCount = 0;
        // Four hits are the limit for an effect that no event ends. An expected count of 4
        // therefore also means that the effect is still there, which the assertion checks.
        while (hitCount < 4 && Enemy.EffectManager.HasEffect(EffectId.StatChanger))
        {
            // The hits leave 900, 800 and 700. Only the third falls below the limit of 0.75, which
            // is 750.
            HitEnemy(MaxHealth / 10);
            hitCount++;
        }
        Assert.Equal((expectedHits, expectedHits == 4), (hitCount, Enemy.EffectManager.HasEffect(EffectId.StatChanger)));
    }

    [Fact]
    public void ReflectedDamageIsNotReflectedAgain()
    {
        ApplyEffect("effect_type Reflect damage_type PureDamage value 0.5");
        _hero.EffectManager.AddEffect(Effects.Parse("effect_type Reflect damage_type PureDamage value 0.5"), Guid.NewGuid());
        var before = _hero.Stats.Health.Value;
        // The enemy loses 100 and returns half of it, 50, to the hero. If the hero's own
        // reflection answered, the enemy would lose another 25.
        HitEnemy(100);
        Assert.Equal((MaxHealth - 100, before - 50), (Enemy.Stats.Health.Value, _hero.Stats.Health.Value));
    }

    /// <summary>Stat changes count as neither positive nor negative, so no dispel removes them.</summary>
    [Theory]
    [InlineData("Dispel", "StatChanger")]
    [InlineData("DispelHelpful", "Poison Stun StatChanger")]
    [InlineData("DispelHarmful", "Healing StatChanger")]
    [InlineData("DispelHarmfulSilently", "Healing StatChanger")]
    public void DispelsRemoveMatchingEffects(string dispel, string remainingEffects)
    {
        // The order matters: the expected text lists the remaining effects in the order in which
        // they were applied.
        foreach (var id in (string[])["Poison", "Stun", "Healing", "StatChanger"]) ApplyEffect($"effect_type {id} duration 9 value 1");
        ApplyEffect($"effect_type {dispel}");
        Assert.Equal(remainingEffects, string.Join(' ', Enemy.EffectManager.Effects.Select(effect => effect.Id)));
        // Removing a stun effect must also free the unit, not just shorten the list.
        Assert.Equal(remainingEffects.Contains("Stun"), Enemy.IsStunned());
    }

    /// <summary>The lightning prefers units that it hasn't hit yet, and returns if there are none. A death doesn't end the chain.</summary>
    [Theory]
    [InlineData(MaxHealth, false)]
    [InlineData(8, true)]
    public void LightningJumpsToOtherEnemies(float health, bool dies)
    {
        Enemy.Stats.StatCollection.InitStat(StatType.Health, health);
        // A range of 3 reaches only the next walker, 2 units away. The four strikes hit the first,
        // the second and the third, then return to the second, which gives it 20 and the third 10.
        // With 8 health, the first walker dies from the first strike.
        ApplyEffect("effect_type LightningStrike tick 0.1 step 4 range 3 damage_type PureDamage calculation Raw value 10");
        _world.Step(60);
        Assert.Equal(dies, Enemy.State.IsDead);
        Assert.Equal([20, 10], _enemies.Skip(1).Select(enemy => MaxHealth - enemy.Stats.Health.Value));
        Assert.Empty(Enemy.EffectManager.Effects);
    }

    /// <summary>Some enemies are still asleep, or have vanished.</summary>
    [Fact]
    public void LightningSkipsInvulnerableEnemies()
    {
        _enemies[1].Statuses.Request(this, UnitStatus.Invulnerable);
        // The range of 5 spans the 4 units between the first and the third walker, so the
        // lightning can pass over the one in the middle.
        ApplyEffect("effect_type LightningStrike tick 0.1 step 2 range 5 damage_type PureDamage calculation Raw value 10");
        _world.Step(60);
        Assert.Equal([10, 0, 10], _enemies.Select(enemy => MaxHealth - enemy.Stats.Health.Value));
    }

    [Theory]
    [InlineData("StatChanger stack_type RESET_TIME_STACK_VALUE stack 3", 30)]
    [InlineData("MultipleStatsChanger stack_type RESET_TIME_STACK_VALUE stack 3", 90)]
    [InlineData("StatFromOtherStat other_stat_id Health other_value 100 max_value 60", 60)]
    public void StatChangesStackAndAreReverted(string kind, float expected)
    {
        // The kind brings further pairs with it, so effect_type has to stand last, directly before
        // it.
        var (effect, before, source) =
            (Effects.Parse($"duration 1 stat_id PhysicalDamage value 10 effect_type {kind}"), Enemy.Stats.PhysicalDamage.Value, Guid.NewGuid());
        // One application more than the stack limit of 3: 10 each gives 30, not 40. For
        // StatFromOtherStat, 1000 health / 100 * 10 would be 100, but max_value caps it at 60.
        for (var i = 0; i < 4; i++) Enemy.EffectManager.AddEffect(effect, source);
        Assert.Equal(expected, Enemy.Stats.PhysicalDamage.Value - before, 0.01f);
        _world.Step(70);
        Assert.Equal(before, Enemy.Stats.PhysicalDamage.Value, 0.01f);
    }

    /// <summary>
    /// The bonus grows by 2 for each full tenth of the health that is lost. 150 of 1000 contain one
    /// tenth, giving 2; 950 contain nine, giving 18. The world is stepped after each loss, so that
    /// the effect can adjust the stat.
    /// </summary>
    [Fact]
    public void BerserkDamageGrowsWithLostHealth()
    {
        var before = Enemy.Stats.PhysicalDamage.Value;
        ApplyEffect("effect_type Berserk duration 5 step 0.1 stat_id PhysicalDamage value 2");
        Enemy.Stats.ReduceHealth(150);
        _world.Step();
        Assert.Equal(2, Enemy.Stats.PhysicalDamage.Value - before, 0.01f);
        Enemy.Stats.ReduceHealth(800);
        _world.Step();
        Assert.Equal(18, Enemy.Stats.PhysicalDamage.Value - before, 0.01f);
        Enemy.EffectManager.ClearAll();
        Assert.Equal(before, Enemy.Stats.PhysicalDamage.Value, 0.01f);
    }

    [Theory]
    [InlineData("KnockBack value 0.2 duration 0.4", 0, 1)]
    [InlineData("KnockBackInArc value 0.1 duration 0.25", 0.5f, 1)]
    [InlineData("KnockUp value 0.12 duration 0.3", 1, 0)]
    [InlineData("HoldInAir value 0.25 duration 0.5", 1, 0)]
    [InlineData("KnockDown value 0.3 duration 0.3", 0, 0)]
    [InlineData("FallForwardAndGetUp", 0, 0)]
    [InlineData("HeavyFlinch", 0, 0)]
    public void KnockedBackEnemyGetsUp(string effect, float minHeight, float minDistance)
    {
        var (start, maxHeight) = (Enemy.Position2D, 0f);
        // The hero stands to the left, so the enemy must move right and the distance is positive.
        Enemy.EffectManager.AddEffect(Effects.Parse($"effect_type {effect}"), Guid.NewGuid(), new AttackerDamage { Attacker = _hero });
        Assert.True(Enemy.IsStunned());
        // Ends after 5 s at the latest, so an enemy that stays down fails the check below. The
        // height is sampled in each step, because the peak is over by the time it gets up.
        for (var i = 0; i < 300 && Enemy.IsStunned(); i++)
        {
            _world.Step();
            maxHeight = Math.Max(maxHeight, Enemy.Position2D.Y - start.Y);
        }
        Assert.False(Enemy.IsStunned());
        Assert.False(Enemy.HitReaction.IsKnockedOffFeet);
        Assert.Equal(start.Y, Enemy.Position2D.Y, 0.05f);
        Assert.True(maxHeight >= minHeight, $"it rose {maxHeight}");
        Assert.True(Enemy.Position2D.X - start.X >= minDistance, $"it went {Enemy.Position2D.X - start.X}");
    }

    /// <summary>
    /// The target is the walker in the middle. The first one, on its left, pushes it right, and the
    /// third one pushes it left.
    /// </summary>
    [Theory]
    [InlineData(0, 1)]
    [InlineData(2, -1)]
    public void KnockbackLeadsAwayFromAttacker(int attacker, int direction)
    {
        var (target, attackerHitbox) = (_enemies[1], GetHitbox(_enemies[attacker]));
        var start = target.Position2D.X;
        target.EffectManager.AddEffect(Effects.Parse("effect_type KnockBack value 0.2 duration 0.4"), Guid.NewGuid(),
            new AttackerDamage { Attacker = _enemies[attacker], SourceHitbox = attackerHitbox });
        _world.Step(10);
        Assert.Equal(direction, Math.Sign(target.Position2D.X - start));
    }

    /// <summary>Hits change neither the animation nor the duration of a stun or freeze.</summary>
    [Theory]
    [InlineData("Stun", "stunned")]
    [InlineData("Freeze", "hit_a")]
    public void HitsDoNotInterruptStunOrFreeze(string status, string animation)
    {
        Enemy.HitReaction.Flinch(HitWeight.Normal, pushesLeft: false);
        ApplyEffect($"effect_type {status} duration 2");
        _world.Step(20);
        Enemy.HitReaction.Flinch(HitWeight.Normal, pushesLeft: false);
        _world.Step(30);
        Assert.Equal(animation, Enemy.SkeletonAnimation.CurrentAnimation(UnitAnimator.MainTrack));
        Enemy.HitReaction.KnockBack(HitWeight.Light, pushesLeft: false);
        // This is step 115 of 120, so the status would be missing here if one of the hits had
        // shortened it.
        _world.Step(65);
        Assert.True(Enemy.IsStunned());
        _world.StepUntil(() => !Enemy.IsStunned());
        Assert.Equal("idle", Enemy.SkeletonAnimation.CurrentAnimation(UnitAnimator.MainTrack));
        Assert.Equal(1, Enemy.SkeletonAnimation.TimeScale);
    }

    /// <summary>While frozen, the enemy keeps its pose. If a stun lasts longer, its animation follows.</summary>
    [Theory]
    [InlineData("Stun duration 2", "Freeze duration 1")]
    [InlineData("Freeze duration 1", "Stun duration 2")]
    public void FreezePoseTakesPriorityOverStun(string first, string second)
    {
        ApplyEffect($"effect_type {first}");
        _world.Step(10);
        ApplyEffect($"effect_type {second}");
        // Step 40: both effects are active in either order, and the freeze wins with a time scale
        // of 0.
        _world.Step(30);
        Assert.Equal(("hit_a", 0), (Enemy.SkeletonAnimation.CurrentAnimation(UnitAnimator.MainTrack), Enemy.SkeletonAnimation.TimeScale));
        // Step 80: the freeze ended at step 60 or 70, while the stun lasts until step 120 or 130.
        // By step 150 both are over.
        _world.Step(40);
        Assert.Equal(("stunned", 1), (Enemy.SkeletonAnimation.CurrentAnimation(UnitAnimator.MainTrack), Enemy.SkeletonAnimation.TimeScale));
        _world.Step(70);
        Assert.Equal("idle", Enemy.SkeletonAnimation.CurrentAnimation(UnitAnimator.MainTrack));
    }

    /// <summary>A frozen flyer falls even if it is being knocked up, and returns to its flight height after the freeze.</summary>
    [Theory]
    [InlineData("KnockUp value 0.12 duration 0.3", "Freeze duration 2")]
    [InlineData("Freeze duration 2", "KnockUp value 0.12 duration 0.3")]
    [InlineData("Freeze duration 2", "KnockBackInArc value 0.1 duration 0.2")]
    public void FrozenFlyerFallsToGround(string first, string second)
    {
        var flyer = HeroBattle.SpawnEnemy(_hero, "flyer", _hero.Transform.Position + new Vector3(4, 2, 0));
        flyer.Target = null;
        _world.Step(120);
        var height = flyer.Position2D.Y;
        foreach (var effect in (string[])[first, second])
        {
            flyer.EffectManager.AddEffect(Effects.Parse($"effect_type {effect}"), Guid.NewGuid());
            _world.Step(4);
        }
        // Less than 100 steps have passed since the freeze began, out of 120, so the flyer must be
        // on the ground and still held.
        _world.Step(90);
        Assert.Equal((true, true), (flyer.State.IsGrounded, flyer.IsStunned()));
        _world.Step(200);
        Assert.Equal(height, flyer.Position2D.Y, 0.3f);
    }

    /// <summary>A frozen enemy keeps its pose while it is knocked back, and stays frozen.</summary>
    [Fact]
    public void FrozenEnemyCanBeKnockedBack()
    {
        ApplyEffect("effect_type Freeze duration 2");
        _world.Step(10);
        var start = Enemy.Position2D;
        ApplyEffect("effect_type KnockBackInArc value 0.1 duration 0.2");
        _world.Step(12);
        Assert.True(Enemy.Position2D.Y > start.Y + 0.3f);
        _world.Step(60);
        // The effect has no attacker here, so only the distance is checked, not the direction.
        Assert.True(MathF.Abs(Enemy.Position2D.X - start.X) > 1);
        Assert.Equal(("hit_a", true, true), (Enemy.SkeletonAnimation.CurrentAnimation(UnitAnimator.MainTrack), Enemy.IsStunned(), Enemy.State.IsGrounded));
    }

    /// <summary>If the ice breaks in the air, the enemy falls down like any other. Otherwise it would run in the air.</summary>
    [Theory]
    [InlineData("KnockBackInArc value 0.1 duration 0.25")]
    [InlineData("KnockUp value 0.16 duration 0.14")]
    public void EnemyThrownInIceFallsDown(string effect)
    {
        ApplyEffect("effect_type Freeze duration 0.5");
        _world.Step(20);
        // 10 steps before the ice breaks, so that this happens while the enemy is still in the
        // air.
        ApplyEffect($"effect_type {effect}");
        _world.StepUntil(() => !Enemy.EffectManager.HasEffect(EffectId.Freeze));
        Assert.Equal((false, true), (Enemy.State.IsGrounded, Enemy.HitReaction.IsKnockedOffFeet));
        _world.StepUntil(() => Enemy.HitReaction.IsLying);
        Assert.True(Enemy.State.IsGrounded);
    }

    /// <summary>Enemies that overlap normally make room for each other.</summary>
    [Theory]
    [InlineData("Stun")]
    [InlineData("Freeze")]
    public void HeldEnemyDoesNotStepAside(string effect)
    {
        _enemies[1].SetPosition(Enemy.Transform.Position + new Vector3(0.3f, 0, 0));
        // The third walker is held too, so that it can't disturb the other two.
        foreach (var enemy in _enemies) enemy.EffectManager.AddEffect(Effects.Parse($"effect_type {effect} duration 2"), Guid.NewGuid());
        _world.Step(60);
        Assert.Equal(0.3f, _enemies[1].Position2D.X - Enemy.Position2D.X, 0.01f);
    }

    [Fact]
    public void GrabbedHeroCanOnlyBeHitByGrabber()
    {
        MeleeController[] hitboxes = [GetHitbox(_enemies[1]), GetHitbox(_enemies[2])];
        _hero.EffectManager.AddEffect(
            Effects.Parse("effect_type Grabbed duration 0.5"), Guid.NewGuid(), new AttackerDamage { Attacker = _enemies[1], SourceHitbox = hitboxes[0] });
        Assert.Equal((true, false), (hitboxes[0].CanHit(_hero), hitboxes[1].CanHit(_hero)));
        // The grab ends at step 30. After that, the other walker may hit the hero as well.
        _world.Step(40);
        Assert.True(hitboxes[1].CanHit(_hero));
        Assert.False(_hero.IsStunned());
    }

    [Fact]
    public void HeroWhoKillsGrabberByReflectionIsFree()
    {
        var executioner = HeroBattle.SpawnEnemy(_hero, "executioner", _hero.Transform.Position + new Vector3(2, 0, 0));
        executioner.SetFacingLeft(true);
        // The factor is so large that whatever the grab deals kills the executioner, who then
        // can't end the hold himself.
        _hero.EffectManager.AddEffect(Effects.Parse("effect_type Reflect damage_type PureDamage value 1000000"), Guid.NewGuid());
        executioner.Cast(executioner.GetSkill(1)!);
        _world.StepUntil(() => executioner.State.IsDead);
        _world.Step(2);
        Assert.False(_hero.IsStunned());
    }

    [Fact]
    public void HeroIsReleasedWhenLastGrabEnds()
    {
        GrabHero(_enemies[1], 0.5f);
        GrabHero(_enemies[2], 1);
        // Lifted off the ground, the hero would fall if he weren't held, so an unchanged height
        // proves the hold.
        _hero.Transform.Position += new Vector3(0, 3, 0);
        _world.Step(10);
        var height = _hero.Position2D.Y;
        // At step 45 the first grab, due to end at step 30, is over. The second lasts until step
        // 60 and must still hold him.
        _world.Step(35);
        Assert.Equal((height, true), (_hero.Position2D.Y, _hero.IsStunned()));
        Assert.Equal(_enemies[2], _hero.Holder);
        _world.Step(30);
        Assert.False(_hero.IsStunned());
        Assert.True(_hero.Position2D.Y < height);

        void GrabHero(EnemyController enemy, float seconds) => _hero.EffectManager.AddEffect(
            Effects.Parse($"effect_type Grabbed duration {seconds}"), Guid.NewGuid(),
            new AttackerDamage { Attacker = enemy, SourceHitbox = GetHitbox(enemy) });
    }

    /// <summary>Several owners can request the same status. Requests of a scene object end when it is deactivated.</summary>
    [Fact]
    public void UnitStatusEndsWithItsRequests()
    {
        var (statuses, owner) = (_hero.Statuses, new SceneObject("owner"));
        statuses.Request("one", UnitStatus.Immovable | UnitStatus.InputBlocked);
        statuses.Request("other", UnitStatus.Immovable, seconds: 0.5f);
        statuses.Request(owner, UnitStatus.Weightless);
        // Immovable remains, because the other owner still requests it. InputBlocked had only this
        // one request and ends.
        statuses.Release("one");
        Assert.Equal((true, false, true), (statuses.Has(UnitStatus.Immovable), statuses.Has(UnitStatus.InputBlocked), statuses.Has(UnitStatus.Weightless)));
        _world.Step(31);
        Assert.False(statuses.Has(UnitStatus.Immovable));
        owner.ActiveSelf = false;
        Assert.False(statuses.Has(UnitStatus.Weightless));
    }

    /// <summary>
    /// Makes the enemy's hitbox usable without an attack. It may be inactive at this time, so the
    /// search includes inactive objects. Obstacles are ignored, so that CanHit doesn't depend on
    /// the terrain.
    /// </summary>
    private static MeleeController GetHitbox(EnemyController enemy)
    {
        var hitbox = enemy.Object.GetInChildren<MeleeController>(includeInactive: true)!;
        (hitbox.Owner, hitbox.IsBlockedByObstacles) = (enemy, false);
        return hitbox;
    }

    /// <summary>
    /// Takes the way of a real hit with the hero as attacker, so that floors, reflections and
    /// trigger events respond. Stats.ReduceHealth is used where only the health should change.
    /// </summary>
    private void HitEnemy(float damage) =>
        Enemy.HitReceiver.Receive(new AttackerDamage { Attacker = _hero, DamageModifiers = [HeroBattle.CreateDamage(damage)] });

    /// <summary>Snapshot of everything that status effects may change.</summary>
    private string DescribeEnemy() => string.Join(' ', Enum.GetValues<UnitStatus>().Where(status => Enemy.Statuses.Has(status)).Select(status => $"{status}"))
        + $"{Enemy.Stats.PhysicalDamage.Value} {Enemy.Stats.MoveSpeed.Value} {Enemy.Stats.Health.Value} {Enemy.CanLoseHealth} "
        + $"{Enemy.SkeletonAnimation.TimeScale} {Enemy.SkeletonAnimation.Color}"
        + $" {Enemy.ModifierReceiver!.ReceiverInfo.DamageModifiers.Count} {Enemy.EffectManager.Effects.Count}"
        + $" {Enemy.Movement.GravityFactor} {Enemy.Movement.Deceleration} {Enemy.Movement.IsFalling} {Enemy.Movement.IsKnockedBack} "
        + $"{Enemy.Movement.Velocity.Length():0.0} {Enemy.HitReaction.IsKnockedOffFeet} {Enemy.State.IsGrounded}";

    /// <summary>
    /// Uses a new source for each call, so two calls give separate effects even with the same text.
    /// Tests of renewal or stacking call AddEffect themselves with one shared source.
    /// </summary>
    private void ApplyEffect(string pairs) => Enemy.EffectManager.AddEffect(Effects.Parse(pairs), Guid.NewGuid());

    private sealed class EnemyUpdater : SceneComponent
    {
        public EnemyController Enemy { get; set; } = null!;

        protected override void OnFixedStep() => Enemy.FixedUpdateCharacter();

        protected override void OnEveryFrame() => Enemy.UpdateCharacter();
    }
}
