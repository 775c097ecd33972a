/*
 * Plays out short fights between a hero and one enemy in a small world and checks health, events,
 * animations and effects. The test framework creates a new instance for each test case, so the
 * constructor prepares the same scene every time: the enemy stands 1.5 units to the right of the
 * hero with its entrance finished. Tests then cause damage either by pressing keys, which runs the
 * real attack, or by passing damage straight to a unit's hit receiver. Direct hits take effect
 * within the call, while anything that needs time has to be stepped through the world. The enemy
 * stands still unless a test tells its updater to attack.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Combat between a hero and an enemy at close range.</summary>
public sealed class FightTests : IDisposable
{
    private readonly GameWorld _world = new();
    private readonly PlayerController _hero;
    private readonly EnemyController _enemy;

    public FightTests()
    {
        World.Assets.Template("effects/battle")!.Create();
        _hero = HeroBattle.Start("####################").Hero;
        _enemy = World.Assets.Template("enemy/walker")!.Create(
            _hero.Transform.Position + new Vector3(1.5f, 0, 0), Quaternion.Identity).Get<EnemyController>()!;
        // Spawning starts the entrance, during which the enemy can't lose health at first. The
        // next call ends it at once, so tests that spawn the enemy again repeat this pair of
        // calls.
        _enemy.OnSpawn();
        _enemy.SetAppearing(false);
        _enemy.Object.Add<EnemyUpdater>(enemyUpdater => enemyUpdater.Enemy = _enemy);
        _world.Step(130);
    }

    public void Dispose() => _world.Dispose();

    /// <summary>Enemies that are still underground can't be hit.</summary>
    [Fact]
    public void EnemyIsVulnerableWhileItEmerges()
    {
        // Spawning again restarts the entrance, so the first hit arrives while the enemy can't
        // lose health and must leave the fraction at exactly 1.
        _enemy.OnSpawn();
        Hit(_enemy, 5, DamageType.PureDamage);
        Assert.Equal(1, _enemy.Stats.Health.Fraction);
        _world.StepUntil(() => _enemy.CanLoseHealth);
        // The enemy becomes vulnerable before its entrance is over. Without this check the second
        // hit might only prove that a fully emerged enemy can be hurt.
        Assert.True(_enemy.IsAppearing);
        Hit(_enemy, 5, DamageType.PureDamage);
        Assert.True(_enemy.Stats.Health.Fraction < 1);
    }

    /// <summary>Some enemies keep waiting after their entrance and can't be hit yet.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void EnemyMayStayInvulnerableAfterEntrance(bool setCanHurt)
    {
        _enemy.OnSpawn();
        // The second argument decides whether ending the entrance also makes the enemy vulnerable.
        // Appearing ends in both cases.
        _enemy.SetAppearing(false, setCanHurt);
        Assert.Equal((false, setCanHurt), (_enemy.IsAppearing, _enemy.CanLoseHealth));
    }

    /// <summary>Enemies that can't be staggered play a short hit animation instead, unless the hit is blocked.</summary>
    [Theory]
    [InlineData(0, "hit_a")]
    [InlineData(1, "")]
    public void ImmuneEnemyFlinchesOnlyWhenHurt(int healthLimit, string expected)
    {
        _enemy.Statuses.Request("test", UnitStatus.CCImmune);
        // With a floor of 0 the hit costs health and the flinch plays on the attack track. With a
        // floor of 1 the enemy stays at full health, and the track has to remain empty.
        _enemy.EffectManager.AddEffect(Effects.Parse($"effect_type HealthFloor value {healthLimit}"), Guid.NewGuid());
        _enemy.HitReceiver.Receive(CreateDamage(5, DamageType.PureDamage), new SceneObject("hitbox").Add<TestHitbox>());
        Assert.Equal(expected, _enemy.Animator.GetCurrentAnimation(UnitAnimator.AttackTrack));
    }

    /// <summary>An attack counts once, even if its hitbox touches the enemy for several frames.</summary>
    [Fact]
    public void EachAttackHitsOnce()
    {
        var hits = 0;
        _hero.CombatEvents.Subscribe(CharacterEventType.OnDealHitAttack, (_, _) => hits++);
        // The 30 frames after the release let the swing run through. The hitbox can touch the
        // enemy in several of them, but the counter must stop at 1. The second press shows that a
        // new attack may hit the same enemy again.
        Press(Key.Z, 30);
        Assert.Equal(1, hits);
        var remainingHealth = _enemy.Stats.Health.Value;
        Assert.True(remainingHealth < _enemy.Stats.Health.Max);
        Press(Key.Z, 30);
        Assert.Equal(2, hits);
        Assert.True(_enemy.Stats.Health.Value < remainingHealth);
    }

    /// <summary>Tries each kind of attack with each kind of interruption.</summary>
    [Theory]
    [InlineData(Key.Z, Key.Z)]
    [InlineData(Key.X, Key.Z)]
    [InlineData(Key.Space, Key.Z)]
    [InlineData(Key.Q, Key.Q)]
    public void InterruptedAttackDisablesItsHitbox(Key first, Key second)
    {
        // Skill 1 gets a level for the case that presses Q. The stats are recalculated because the
        // hero's data was replaced.
        _hero.LoadHero(new PlayerHero(0) { LevelsBySkill = { [1] = 1 } });
        _hero.RecalculateStats();
        var (links, startPosition) = (_hero.LinksHelperPlayer, _hero.Transform.Position);
        SceneObject[] hitboxes = [links.AttackCollider!, links.DashAttackCollider!, links.SkillCollider!];
        // Death has to stay last. The loop below doesn't revive the hero, so no attack could start
        // in a round after it.
        Action[] interruptions =
        [
            () => _hero.HitReaction.Flinch(HitWeight.Normal, pushesLeft: true),
            () => ApplyEffect(EffectId.Stun),
            () => ApplyEffect(EffectId.Freeze),
            () => ApplyEffect(EffectId.Grabbed),
            () => _hero.OnDead(default),
        ];
        foreach (var interrupt in interruptions)
        {
            // Each round starts the same attack again, which a cooldown left over from the
            // previous round would prevent.
            _hero.PlayerActionController.EndCooldowns();
            Press(first, 4);
            Press(second, 6);
            // Proves that the interruption falls into a running attack. If no hitbox were active
            // here, the check after the interruption would pass without testing anything.
            Assert.Contains(hitboxes, hitbox => hitbox.IsActive);
            // Crowd control would have no effect on an invulnerable hero.
            _hero.Statuses.Clear();
            _hero.State.IsUsingSkill = false;
            interrupt();
            _world.Step(2);
            Assert.DoesNotContain(hitboxes, hitbox => hitbox.IsActive);
            Assert.True(_hero.State is { IsAttacking: false, IsAirAttacking: false, IsDashAttacking: false, IsUsingSkill: false });
            // Four seconds outlast the effects, which have a duration of 1. Moving the hero back
            // afterwards keeps pushes and dashes from adding up over the rounds.
            _world.Step(240);
            _hero.SetPosition(startPosition);
        }

        // The values are set directly instead of being parsed from text, since the effect is given
        // as an enum value. The enemy is named as the attacker.
        void ApplyEffect(EffectId effect) => _hero.EffectManager.AddEffect(
            new EffectData { Values = { [ModifierParam.EffectType] = (int)effect, [ModifierParam.Duration] = 1 } }, new AttackerDamage { Attacker = _enemy });
    }

    /// <summary>Physical, magical and pure damage of a hit are applied one after the other.</summary>
    [Fact]
    public void DeathIsReportedOnce()
    {
        // Deaths are reported in two ways, by a global signal and by the enemy's own event. Both
        // are counted, because one could be repeated while the other is correct.
        var (deaths, reportCount) = (0, 0);
        BattleSignals.EnemyKilled.Listen(_enemy, () => deaths++);
        _enemy.Died += () => reportCount++;
        // Each of the three damage types gets the full amount and would kill alone, so the second
        // and third meet an enemy that is already dead. The separate hit after that must not
        // report anything either.
        Hit(_enemy, 1e6f, DamageType.PhysicalDamage, DamageType.MagicalDamage, DamageType.PureDamage);
        Hit(_enemy, 1e6f, DamageType.PureDamage);
        Assert.True(_enemy.State.IsDead);
        Assert.Equal((1, 1), (deaths, reportCount));
    }

    /// <summary>Each hit restarts the flash. It stops fading while the game is paused, and ends with the enemy's death.</summary>
    [Fact]
    public void HitEnemyFlashesRed()
    {
        var skeleton = _enemy.SkeletonAnimation;
        // The tint's alpha falls from 0.5 to 0.3 in 4 steps, which is 0.05 per step. The second
        // round hits at 0.3 and expects 0.5 again, so a hit restarts the flash instead of
        // continuing the old fade.
        for (var i = 0; i < 2; i++)
        {
            Hit(_enemy, 5, DamageType.PureDamage);
            Assert.Equal(new Color(1, 0, 0, 0.5f), skeleton.DarkTint);
            _world.Step(4);
            Assert.Equal(0.3f, skeleton.DarkTint.A, 0.001);
        }
        // A time scale of 0 pauses the game although the world is still stepped. 20 steps would
        // otherwise be more than enough to fade from 0.3 to 0. After the release, 10 steps
        // suffice, since only 6 are needed.
        World.Time.Scale.Request("test", 0);
        _world.Step(20);
        Assert.Equal(0.3f, skeleton.DarkTint.A, 0.001);
        World.Time.Scale.Release("test");
        _world.Step(10);
        Assert.Equal(0, skeleton.DarkTint.A);
        Hit(_enemy, 5, DamageType.PureDamage);
        // The hit before this one has just started a new flash. The tint is checked without a step
        // in between, so death itself has to clear it rather than the fade.
        Hit(_enemy, 1e6f, DamageType.PureDamage);
        Assert.Equal(0, skeleton.DarkTint.A);
    }

    /// <summary>The setting for blood doesn't apply in PvP. Damage over time never shows blood.</summary>
    [Theory]
    [InlineData(true, TypeMode.PVEMode, true, true)]
    [InlineData(false, TypeMode.PVEMode, true, false)]
    [InlineData(false, TypeMode.PVPMode, true, true)]
    [InlineData(true, TypeMode.PVEMode, false, false)]
    public void HitsShowBlood(bool isBloodEnabled, TypeMode mode, bool isDirectHit, bool showsBlood)
    {
        _enemy.Object.ActiveSelf = false;
        PlayerLocalData.Instance.ShowsBlood = isBloodEnabled;
        ModeManager.Instance.CurrentMode = mode;
        var attack = new SceneObject("shot").Add<TestHitbox>();
        // The shot stands one unit to the right of the hero, so the hit must be recorded as coming
        // from the right. Cases without a direct hit pass null as the source, like damage over
        // time, and expect neither blood nor that side.
        attack.Transform.Position = _hero.Transform.Position + Vector3.UnitX;
        _hero.HitReceiver.Receive(CreateDamage(5, DamageType.PureDamage), isDirectHit ? attack : null);
        var effects = new List<VisualEffect>();
        World.Scenes.FindAll(effects);
        Assert.Equal(showsBlood, effects.Exists(effect => effect.Object.Name.StartsWith("blood")));
        Assert.Equal(showsBlood, GroundStain.TotalCount > 0);
        Assert.Equal(isDirectHit, _hero.IsLastDamageFromRight);
    }

    /// <summary>
    /// The burst is looked up directly after the killing hit without stepping the world, so it has
    /// to be created while the hit is processed.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void DyingEnemyBurstsWithBloodIfEnabled(bool isBloodEnabled)
    {
        PlayerLocalData.Instance.ShowsBlood = isBloodEnabled;
        Hit(_enemy, 1e6f, DamageType.PureDamage);
        var effects = new List<VisualEffect>();
        World.Scenes.FindAll(effects);
        Assert.Equal(isBloodEnabled, effects.Exists(effect => effect.Object.Name.StartsWith("blood_burst")));
    }

    /// <summary>A projectile may hit above a unit that lies on the ground, but blood has to appear at the body.</summary>
    [Fact]
    public void ContactPointIsOnBody()
    {
        var shot = new SceneObject("shot").Add<TestHitbox>();
        // A shot at a height of 1.6 meets a standing enemy roughly at its own height. The shot
        // isn't moved afterwards, so any change of the contact point comes from the enemy's pose.
        shot.Transform.Position = _enemy.Transform.Position + new Vector3(0, 1.6f, 0);
        Assert.Equal(shot.Transform.Position.Y, shot.ContactPoint(_enemy).Y, 0.3f);
        _enemy.KnockBack(HitWeight.Heavy, pushesLeft: false);
        // Both conditions are needed. The enemy is still grounded before it takes off, and it is
        // also off its feet while it flies. Only together do they mean that it has landed and lies
        // down.
        _world.StepUntil(() => _enemy.HitReaction.IsKnockedOffFeet && _enemy.State.IsGrounded);
        _world.Step(20);
        Assert.True(shot.ContactPoint(_enemy).Y < _enemy.Transform.Position.Y + 1);
    }

    /// <summary>Once depleted, endurance has to regenerate completely before the elite resists again.</summary>
    [Fact]
    public void EliteResistsStunsUntilEnduranceIsDepleted()
    {
        // Level and rank are set before spawning, so that the enemy comes to life as an elite. The
        // regeneration time is set after spawning, so that the spawn can't replace it.
        _enemy.SetStatLevel(1, isElite: true);
        _enemy.OnSpawn();
        _enemy.SetAppearing(false);
        _enemy.Stats.StatCollection.InitStat(StatType.TimeRegenEndurance, 1);
        var endurance = _enemy.Stats.Endurance;
        // The hits take 0.5 and then 0.6 of the maximum, together more than all of the endurance.
        // After the first the elite still resists, after the second nothing is left.
        Hit(_enemy, 0.5f * endurance.Max, DamageType.PureDamage);
        Assert.False(CanBeStunned());
        Hit(_enemy, 0.6f * endurance.Max, DamageType.PureDamage);
        Assert.True(CanBeStunned());
        World.Time.Scale.Request("test", 0);
        _world.Step(60);
        // Endurance must not regenerate while the game is paused, even though 60 steps would
        // otherwise be about a second.
        Assert.Equal(0, endurance.Value);
        World.Time.Scale.Release("test");
        var start = World.Time.Now;
        _world.Step(40);
        Assert.True(CanBeStunned());
        // With a regeneration time of 1, the fraction equals the seconds passed. After 40 steps it
        // is about 0.67, yet the elite can still be stunned, because resistance returns only at
        // full endurance, just after the one-second mark.
        Assert.Equal(World.Time.Now - start, endurance.Fraction, 0.03);
        _world.StepUntil(() => World.Time.Now > start + 1.05);
        Assert.False(CanBeStunned());

        // Tries a real stun and removes it at once, so that one probe can't influence the next.
        // Clearing removes the enemy's other status effects too.
        bool CanBeStunned()
        {
            _enemy.EffectManager.AddEffect(Effects.Parse("effect_type Stun duration 0.1"), Guid.NewGuid());
            var isStunned = _enemy.IsStunned();
            _enemy.EffectManager.ClearAll();
            return isStunned;
        }
    }

    /// <summary>Healing is added to the previous number while that is still visible, including fractions of a point.</summary>
    [Fact]
    public void HealingNumbersAddUp()
    {
        _enemy.Object.ActiveSelf = false;
        // Numbers that are already on the screen need time to vanish, because each check below
        // expects exactly one. Halving the health afterwards leaves room for the healing.
        _world.Step(60);
        _hero.Stats.Health.SetFraction(0.5f);
        var (before, heals) = (_hero.Stats.Health.Value, 0);
        _hero.CombatEvents.Subscribe(CharacterEventType.OnHeal, (_, _) => heals++);
        // The shown number is the sum rounded up: 0.2 gives 1, and 0.2 + 2 = 2.2 gives 3. Healing
        // by 0 changes neither the number nor the event count.
        Heal(0.2f, "1");
        Heal(2, "3");
        Heal(0, "3");
        // After a second the old number is gone, so the next healing starts again from 5 instead
        // of showing 8.
        _world.Step(60);
        Heal(5, "5");
        _hero.EffectManager.AddEffect(Effects.Parse("effect_type BlockHealing duration 9"), Guid.NewGuid());
        Heal(50, "5");
        // Only 0.2, 2 and 5 count, which makes three events and 7.2 points. The blocked healing of
        // 50 adds neither health nor an event, and the last number stays.
        Assert.Equal((3, before + 7.2f), (heals, _hero.Stats.Health.Value));

        void Heal(float amount, string expectedNumber)
        {
            _hero.Stats.Heal(amount);
            List<DamageNumber> numbers = [];
            World.Scenes.FindAll(numbers);
            Assert.Equal("+" + expectedNumber, Assert.Single(numbers).Object.GetInChildren<WorldText>()!.Content);
        }
    }

    /// <summary>
    /// Growth has no effect at level 1, so any rate gives the base value there. At level 11, rate 2
    /// must add twice as much as rate 1. If the base were 100 and rate 1 gave 150, rate 2 would
    /// have to give 200.
    /// </summary>
    [Fact]
    public void StatGrowthScalesHealthPerLevel()
    {
        var levelOneHealth = GetMaxHealth(1, 3);
        Assert.Equal(levelOneHealth + 2 * (GetMaxHealth(11, 1) - levelOneHealth), GetMaxHealth(11, 2), 0.01f);

        float GetMaxHealth(int level, float rate)
        {
            // The level has to be set before spawning, since the maximum health read below belongs
            // to the new life.
            _enemy.SetStatLevel(level, statGrowth: rate);
            _enemy.OnSpawn();
            return _enemy.Stats.Health.Max;
        }
    }

    /// <summary>Bosses get new stats at a phase change. Each loss of health must still be reported once.</summary>
    [Fact]
    public void ReplacingStatsKeepsHealthEvents()
    {
        var (stat, reportCount) = ((EnemyStats)_enemy.Stats, 0);
        // The enemy already received stats when it spawned, so this is a second initialization. If
        // it connected the health events once more, the loss below would be reported twice.
        stat.InitStats([new StatValue(StatType.Health, 300)]);
        _enemy.CombatEvents.Subscribe(CharacterEventType.OnHpBelow, (_, _) => reportCount++);
        stat.ReduceHealth(30);
        // Giving only Health also sets the maximum to 300 and fills the health up, so a loss of 30
        // leaves 270.
        Assert.Equal((1, 270f, 300f), (reportCount, stat.Health.Value, stat.StatCollection.GetValue(StatType.MaxHealth)));
    }

    /// <summary>A mark can explode while the hit that added it is still being processed.</summary>
    [Fact]
    public void NestedHitsDoNotAffectEachOther()
    {
        var (source, dealt) = (new SceneObject("shot").Add<TestHitbox>(), new List<float>());
        var mark = Effects.Parse("effect_type NotExplosionMark stack_type RESET_TIME_STACK_VALUE step 2 damage_type PureDamage calculation Raw value 10");
        // Places the first of the two marks. The mark's own Guid serves as the source, so that the
        // same mark carried by the hit below joins this stack and completes it.
        _enemy.EffectManager.AddEffect(mark, mark.Guid, new AttackerDamage { Attacker = _hero });
        _hero.CombatEvents.Subscribe(CharacterEventType.OnDealDamageAll, (_, damage) => dealt.Add(damage!.Total));
        _enemy.HitReceiver.Receive(new AttackerDamage
        {
            Attacker = _hero, DamageModifiers = [HeroBattle.CreateDamage(30)],
            Effects = [mark],
        }, source);
        // The explosion happens inside the outer hit and is reported first. The outer hit must
        // still report its own 30 afterwards, so the nested hit can't have overwritten its values.
        Assert.Equal([10, 30], dealt);
        Assert.Equal(40, _enemy.Stats.Health.Max - _enemy.Stats.Health.Value);
        // The explosion doesn't count as another hit of the shot.
        Assert.Equal(1, source.HitCount);
    }

    /// <summary>Reporting the death twice would count as two kills.</summary>
    [Fact]
    public void DeathByMarkExplosionIsReportedOnce()
    {
        var (source, kills) = (new SceneObject("shot").Add<TestHitbox>(), 0);
        BattleSignals.EnemyKilledBySource.Listen(_enemy, () => kills++);
        var mark = Effects.Parse("effect_type NotExplosionMark stack_type RESET_TIME_STACK_VALUE step 2 damage_type PureDamage calculation Raw value 100000");
        // The first mark only waits. The attack below adds the second one, whose explosion kills
        // the enemy while the attack's own 30 points are still being processed. The attack then
        // ends on a dead enemy and must not report the kill again.
        _enemy.EffectManager.AddEffect(mark, mark.Guid, new AttackerDamage { Attacker = _hero });
        var attack = CreateDamage(30, DamageType.PureDamage);
        (attack.Attacker, attack.Effects) = (_hero, [mark]);
        _enemy.HitReceiver.Receive(attack, source);
        Assert.Equal((true, 1), (_enemy.State.IsDead, kills));
    }

    /// <summary>A part fights on with its own health after its parent's death.</summary>
    [Fact]
    public void DamageToPartGoesToItsLivingParent()
    {
        // The part comes from another template than its parent. Both are linked to each other
        // before the part spawns, and its maximum health then has to match the parent's.
        var part = World.Assets.Template("enemy/sword")!.Create(_enemy.Transform.Position, Quaternion.Identity).Get<EnemyController>()!;
        (part.IsPartOfEnemy, part.LinkedEnemy, part.CountsHits) = (true, _enemy, true);
        (_enemy.HasPart, _enemy.LinkedEnemy) = (true, part);
        part.OnSpawn();
        part.SetAppearing(false);
        Assert.Equal(_enemy.Stats.Health.Max, part.Stats.Health.Max);
        Hit(part, 5, DamageType.PureDamage);
        // While the parent lives, it loses the 5 points and the part loses none, but the hit is
        // counted on the part.
        Assert.Equal((5, 0, 1), (GetLostHealth(_enemy), GetLostHealth(part), part.HitCount));
        Hit(_enemy, 1e6f, DamageType.PureDamage);
        Hit(part, 5, DamageType.PureDamage);
        // With the parent dead, the same hit costs the part its own health. The counter continues
        // from 1 to 2.
        Assert.Equal((5, 2), (GetLostHealth(part), part.HitCount));

        static float GetLostHealth(EnemyController enemy) => enemy.Stats.Health.Max - enemy.Stats.Health.Value;
    }

    /// <summary>
    /// Only hits that don't come from skills count towards a drop. Seven of them drop a piece at
    /// the third and sixth hit, and the seventh is left over. If the five skill hits counted too,
    /// twelve hits would drop four pieces. The pieces last 9 seconds, so none has vanished when
    /// they are counted.
    /// </summary>
    [Fact]
    public void EnemyDropsPieceEveryThreeHits()
    {
        var pieces = new List<VisualEffect>();
        (_enemy.DropsItems, _enemy.HitsPerDrop, _enemy.DroppedItem) = (true, 3, Template.FromText("<object><VisualEffect seconds=\"9\" /></object>"));
        var skill = CreateDamage(1, DamageType.PureDamage);
        skill.Source = DamageSource.Skill;
        for (var i = 0; i < 5; i++) _enemy.HitReceiver.Receive(skill);
        for (var i = 0; i < 7; i++) Hit(_enemy, 1, DamageType.PureDamage);
        World.Scenes.FindAll(pieces);
        Assert.Equal(2, pieces.Count);
    }

    /// <summary>A level below 0 stands for the level of the dead enemy.</summary>
    [Theory]
    [InlineData(-1, 7)]
    [InlineData(0, 0)]
    public void EnemyCanSpawnAnotherOnDeath(int level, int expected)
    {
        var spawned = new List<EnemyController>();
        BattleSignals.EnemySpawned.Listen(_hero, enemy => spawned.Add(enemy));
        _enemy.Object.Add<SpawnOnDeath>(next => (next.Successor, next.Level) = (EnemyIdEnum.Sword, level));
        _enemy.SetStatLevel(7);
        // The successor has to appear during this call, since the world isn't stepped before the
        // check. It starts alive, with full health, at the dead enemy's position.
        Hit(_enemy, 1e6f, DamageType.PureDamage);
        var enemy = Assert.Single(spawned);
        Assert.Equal((expected, 1, false), (enemy.Level, enemy.Stats.Health.Fraction, enemy.State.IsDead));
        Assert.Equal(_enemy.Transform.Position, enemy.Transform.Position);
    }

    /// <summary>Such hits apply status effects, but don't trigger hit events.</summary>
    [Fact]
    public void EffectOnlyHitsDealNoDamage()
    {
        var (hit, effectArea, calls) = (CreateDamage(10, DamageType.PureDamage), new SceneObject("mist").Add<TestHitbox>(), 0);
        hit.Effects.Add(Effects.Parse("effect_type Poison duration 5"));
        effectArea.DealsNoDamage = true;
        _enemy.CombatEvents.SubscribeAll((_, _, _) => calls++);
        _enemy.HitReceiver.Receive(hit, effectArea);
        // The hitbox is still told that it landed and the poison is applied, but health stays
        // full. None of the enemy's events is raised, which the subscription to all of them would
        // notice.
        Assert.Equal((1, true, 1, 0), (_enemy.Stats.Health.Fraction, _enemy.EffectManager.HasEffect(EffectId.Poison), effectArea.HitCount, calls));
    }

    /// <summary>
    /// The hero really attacks, but the effect makes the enemy evade. The localized text tells the
    /// player why no damage was dealt, and the health bar appears although the health didn't
    /// change.
    /// </summary>
    [Fact]
    public void DodgedAttackShowsTextAndDealsNoDamage()
    {
        var dodge = new EffectData();
        dodge.ReplaceValue(ModifierParam.EffectType, (int)EffectId.Dodge);
        _enemy.EffectManager.AddEffect(dodge, Guid.NewGuid());
        Press(Key.Z, 15);
        Assert.Equal(1, _enemy.Stats.Health.Fraction);
        Assert.Contains("dodge".Localize(), GetVisibleTexts());
        Assert.True(_enemy.HealthBar!.Transform.Child(0).Object.IsActive);

        static IEnumerable<string> GetVisibleTexts()
        {
            var numbers = new List<WorldText>();
            World.Scenes.FindAll(numbers);
            return numbers.Select(number => number.Content);
        }
    }

    /// <summary>Basic attacks play the sound even if they deal no damage. Skills have their own sounds.</summary>
    [Theory]
    [InlineData(DamageSource.Attack, 0, true)]
    [InlineData(DamageSource.Skill, 10, false)]
    public void BasicAttacksPlayHitSound(DamageSource kind, float amount, bool playsHitSound)
    {
        var soundController = _hero.SoundController!;
        soundController.Sounds["hit"].Is3DSound = true;
        // The owner and the kind of damage are set on the hitbox, not on the damage. An attack
        // without damage plays the sound and a skill that deals 10 doesn't, so the kind decides
        // and not the amount.
        var attack = new SceneObject("shot").Add<TestHitbox>();
        (attack.Owner, attack.DamageSource) = (_hero, kind);
        _enemy.HitReceiver.Receive(CreateDamage(amount, DamageType.PureDamage), attack);
        var sources = new List<SoundSource>();
        soundController.Object.GetAllInChildren(sources);
        Assert.Equal(playsHitSound, sources.Exists(source => source.Clip == soundController.Sounds["hit"].ChooseClip()));
    }

    /// <summary>Skills, items and status effects rely on these events and their order.</summary>
    [Theory]
    [InlineData(DamageSource.DashAttack, 10,
        "DealDamageAll DealHitDashAttack DealHitAttack DealHitAttackAndSkill DealDamageAttack DealDamageAttackAndSkill DealCritical",
        "TakeDamageAll TakeCritical")]
    [InlineData(DamageSource.Skill, 0, "DealHitSkill DealHitAttackAndSkill", "TakeHitAttackAndSkill TakeHitSkill")]
    [InlineData(DamageSource.Attack, 0, "DealHitAttack DealHitAttackAndSkill", "TakeHitAttack TakeHitAttackAndSkill")]
    [InlineData(DamageSource.Effect, 10, "DealDamageAll DealCritical", "TakeDamageAll TakeCritical")]
    public void HitTriggersEventsOnBothSides(DamageSource kind, float amount, string dealt, string taken)
    {
        var (heroEvents, enemyEvents) = (new List<string>(), new List<string>());
        Listen(_hero, heroEvents);
        Listen(_enemy, enemyEvents);
        // The damage is filled in by hand and the events are raised directly, so the hit receiver
        // plays no part. The hit is marked as critical in every case, but with an amount of 0
        // neither damage nor critical events may follow. Damage from effects raises no hit events.
        var hit = new FinalDamage();
        hit.ResetFor(new AttackerDamage { Attacker = _hero, Source = kind });
        (hit.PhysicalDamage, hit.IsCritical) = (amount, true);
        _hero.CombatEvents.RaiseHitDealt(_hero, hit, _enemy);
        _enemy.CombatEvents.RaiseHitTaken(hit);
        Assert.Equal((dealt, taken), (string.Join(' ', heroEvents), string.Join(' ', enemyEvents)));

        // Registered twice, but called only once for each event.
        static void Listen(BaseCharacterController unit, List<string> calls)
        {
            // The delegate is kept in a variable so that both registrations pass the same one. The
            // first two letters, the "On" of each event name, are cut off to match the expected
            // text.
            var listener = (CharacterEventType type, BaseCharacterController? _, FinalDamage? _) => calls.Add(type.ToString()[2..]);
            unit.CombatEvents.SubscribeAll(listener);
            unit.CombatEvents.SubscribeAll(listener);
        }
    }

    /// <summary>
    /// The first listener removes itself while the event is being raised. The second must not be
    /// skipped in that round, and in the next round it is the only one left. The subscription is
    /// declared before it is assigned because the listener refers to it.
    /// </summary>
    [Fact]
    public void ListenerCanUnsubscribeDuringEvent()
    {
        var (events, calls) = (_hero.CombatEvents, new List<string>());
        IDisposable? first = null;
        first = events.Subscribe(CharacterEventType.OnLanding, (_, _) =>
        {
            calls.Add("first");
            first!.Dispose();
        });
        events.Subscribe(CharacterEventType.OnLanding, (_, _) => calls.Add("second"));
        events.RaiseEvent(CharacterEventType.OnLanding);
        events.RaiseEvent(CharacterEventType.OnLanding);
        Assert.Equal(["first", "second", "second"], calls);
    }

    /// <summary>Listeners from the previous life are removed. The enemy's own status effects still receive events.</summary>
    [Fact]
    public void RespawnRemovesEventListeners()
    {
        var calls = 0;
        // The enemy comes from the pool so that returning it and spawning again yields the same
        // object. A new object would have no old listeners, and the test would prove nothing. The
        // check for sameness below confirms this.
        var enemy = SmartPool.Instance.Spawn<EnemyController>(World.Assets.Template("enemy/walker")!, _enemy.Transform.Position, Quaternion.Identity);
        enemy.OnSpawn();
        enemy.CombatEvents.Subscribe(CharacterEventType.OnLanding, (_, _) => calls++);
        enemy.ReturnToPool();
        var respawned = SmartPool.Instance.Spawn<EnemyController>(World.Assets.Template("enemy/walker")!, _enemy.Transform.Position, Quaternion.Identity);
        respawned.OnSpawn();
        // The effect ends with a landing, so it can only disappear if it still receives events.
        // The count before the event shows that it was there.
        respawned.EffectManager.AddEffect(Effects.Parse("effect_type StatChanger trigger_start OnLanding trigger_end OnLanding"), Guid.NewGuid());
        Assert.Single(respawned.EffectManager.Effects);
        respawned.CombatEvents.RaiseEvent(CharacterEventType.OnLanding);
        Assert.Same(enemy, respawned);
        // The old listener wasn't called, and the effect reacted to the same event by ending.
        Assert.Equal((0, 0), (calls, respawned.EffectManager.Effects.Count));
    }

    /// <summary>The last mark of a stack triggers the explosion, then the count restarts. A stack size of 1 needs two marks.</summary>
    [Theory]
    [InlineData(3, StackType.RESET_TIME_STACK_VALUE, new float[] { 0, 0, 10, 10, 10, 20 })]
    [InlineData(1, StackType.RESET_TIME_STACK_VALUE, new float[] { 0, 10, 10, 20 })]
    [InlineData(2, StackType.RESET_TIME_KEEP_VALUE, new float[] { 0, 0, 0 })]
    public void StackedMarksExplode(int step, StackType stackType, float[] expected)
    {
        var mark = Effects.Parse($"effect_type NotExplosionMark stack_type {stackType} step {step} damage_type PureDamage value 10");
        var (source, totalDamage) = (Guid.NewGuid(), new List<float>());
        // The length of the expected list sets how many marks are added, and each entry is the
        // total damage so far. With step 3, the third mark brings it to 10 and the sixth to 20.
        // With step 1, the second and fourth explode. The same source is used throughout, so the
        // marks share a stack.
        foreach (var _ in expected)
        {
            _enemy.EffectManager.AddEffect(mark, source);
            totalDamage.Add(_enemy.Stats.Health.Max - _enemy.Stats.Health.Value);
        }
        Assert.Equal(expected, totalDamage);
    }

    /// <summary>
    /// The first child of the bar is its border, which is hidden until the enemy is hurt. 100 steps
    /// without another hit are enough to hide it again.
    /// </summary>
    [Fact]
    public void HealthBarAppearsBrieflyAfterHit()
    {
        var border = _enemy.HealthBar!.Transform.Child(0).Object;
        Assert.False(border.IsActive);
        Hit(_enemy, 0.5f * _enemy.Stats.Health.Max, DamageType.PureDamage);
        Assert.True(border.IsActive);
        _world.Step(100);
        Assert.False(border.IsActive);
    }

    /// <summary>Bars of enemies in the same position are stacked. They move down when one of the enemies disappears.</summary>
    [Fact]
    public void HealthBarsDoNotOverlap()
    {
        var bars = new List<Transform>();
        for (var i = 0; i < 4; i++)
        {
            var enemy = World.Assets.Template("enemy/sword")!.Create(_enemy.Transform.Position, Quaternion.Identity).Get<EnemyController>()!;
            // The bars are shown directly, without damage. Each new one finds the earlier bars in
            // its place and has to move more than 0.2 above the last.
            enemy.HealthBar!.Show(0.5f, 1);
            bars.Add(enemy.HealthBar.Transform);
        }
        var heights = bars.ConvertAll(bar => bar.Position.Y);
        for (var i = 1; i < bars.Count; i++) Assert.True(heights[i] > heights[i - 1] + 0.2f);
        // The bar's parent is the enemy, so this removes the enemy with the lowest bar. Within 40
        // steps the second bar has to sink to the height that became free.
        bars[0].Parent!.Object.Destroy();
        _world.Step(40);
        Assert.Equal(heights[0], bars[1].Position.Y, 0.01f);
    }

    /// <summary>The elite's health bar on the screen disappears with its death.</summary>
    [Fact]
    public void EliteHealthIsShownInScreenBar()
    {
        var healthPanel = World.Assets.Template("ui/battle/boss_health")!.Create().Transform.Child(0).Object;
        // An ordinary enemy doesn't use the bar on the screen. The enemy is then spawned again as
        // an elite, and the same hit has to show the panel.
        Hit(_enemy, 1, DamageType.PureDamage);
        Assert.False(healthPanel.ActiveSelf);
        _enemy.SetStatLevel(1, isElite: true);
        _enemy.OnSpawn();
        _enemy.SetAppearing(false);
        Hit(_enemy, 1, DamageType.PureDamage);
        Assert.True(healthPanel.ActiveSelf);
        Hit(_enemy, 1e6f, DamageType.PureDamage);
        _world.Step(60);
        Assert.False(healthPanel.ActiveSelf);
    }

    /// <summary>If two elites are hit at the same time, the bar shows the one with less health.</summary>
    [Theory]
    [InlineData(0.6f, 0.1f)]
    [InlineData(0.1f, 0.6f)]
    public void ScreenHealthBarPrefersWeakerElite(params float[] damageFractions)
    {
        // The panel is hidden until an elite is hit, so the search has to include inactive
        // objects.
        var health = World.Assets.Template("ui/battle/boss_health")!.Create().GetInChildren<ProgressBar>(includeInactive: true)!;
        var secondElite = World.Assets.Template("enemy/walker")!.Create(_enemy.Transform.Position, Quaternion.Identity).Get<EnemyController>()!;
        secondElite.Object.Add<EnemyUpdater>(enemyUpdater => enemyUpdater.Enemy = secondElite);
        foreach (var elite in new[] { _enemy, secondElite })
        {
            elite.SetStatLevel(1, isElite: true);
            elite.OnSpawn();
            elite.SetAppearing(false);
        }
        Hit(_enemy, damageFractions[0] * _enemy.Stats.Health.Max, DamageType.PureDamage);
        Hit(secondElite, damageFractions[1] * secondElite.Stats.Health.Max, DamageType.PureDamage);
        // One elite has 0.4 of its health left and the other 0.9. The bar has to show 0.4 in both
        // orders, so the later hit doesn't simply win.
        Assert.Equal(0.4f, health.Fill, 0.01f);
        _world.Step(5);
        // Hits the healthier elite a few frames later. The preference only applies to simultaneous
        // hits, so the bar now switches to this one, which is slightly below 0.9.
        Hit(damageFractions[0] < damageFractions[1] ? _enemy : secondElite, 1, DamageType.PureDamage);
        Assert.InRange(health.Fill, 0.8f, 0.9f);
    }

    /// <summary>
    /// The enemy is killed and spawned again at another level before its damage reduction is set to
    /// 1, which cancels the whole hit. The calculation therefore has to read the stats of the
    /// current life and not those of the previous one.
    /// </summary>
    [Fact]
    public void RespawnedEnemyUsesItsNewDefence()
    {
        Hit(_enemy, 1e6f, DamageType.PureDamage);
        _enemy.SetStatLevel(50);
        _enemy.OnSpawn();
        _enemy.SetAppearing(false);
        var health = _enemy.Stats.Health.Max;
        _enemy.Stats.StatCollection.InitStat(StatType.ReduceDamage, 1);
        Hit(_enemy, 1000, DamageType.PhysicalDamage);
        Assert.Equal(health, _enemy.Stats.Health.Value);
    }

    /// <summary>
    /// The count is taken with the modifier applied once. Revival has to drop it, because it is
    /// applied again afterwards. If the old one remained, the second count would be higher.
    /// </summary>
    [Fact]
    public void RevivalDoesNotDuplicateEquipmentDamage()
    {
        var equipmentModifier = new Modifier { Damages = { new ModifierDamage { AffectType = AffectType.Attack, AffectedSkillId = ModifierStat.AllSkills } } };
        _hero.ModifierRouter.ApplyModifier(equipmentModifier);
        var modifierCount = _hero.PlayerActionController.Attack.GetDamage(0).DamageModifiers.Count;
        _hero.Revive();
        _hero.ModifierRouter.ApplyModifier(equipmentModifier);
        Assert.Equal(modifierCount, _hero.PlayerActionController.Attack.GetDamage(0).DamageModifiers.Count);
    }

    /// <summary>A weapon that causes bleeding on the ground, as its description says, and a set that shields the hero once at low health.</summary>
    [Fact]
    public void EquipmentEffectsApplyInBattle()
    {
        _hero.PlayerHero.Equipment[1] = new EquipmentPiece { Id = 1005 };
        // Slots 2 to 7 get the items 2005 to 7005, which together form the set.
        for (var slot = 2; slot <= 7; slot++) _hero.PlayerHero.Equipment[slot] = new EquipmentPiece { Id = slot * 1000 + 5 };
        for (var revival = 0; revival < 2; revival++)
        {
            // The first revival puts the new equipment into effect, and the second shows that the
            // shield, which works once per life, is available again.
            _hero.Revive();
            var attack = _hero.PlayerActionController.Attack.GetDamage(0);
            Assert.Equal(EffectId.Bleed, Assert.Single(attack.Effects).EffectId);
            Assert.Empty(_hero.PlayerActionController.AirAttack.GetDamage(0).Effects);
            // Losing 0.7 of the maximum leaves 0.3, which is low enough to trigger the shield. It
            // is then removed by hand, and the further loss of 1 must not bring it back.
            _hero.Stats.ReduceHealth(0.7f * _hero.Stats.Health.Max);
            Assert.Single(_hero.EffectManager.Effects, effect => effect.Id == EffectId.AbsorbDamage);
            _hero.EffectManager.ClearEffect(EffectId.AbsorbDamage);
            _hero.Stats.ReduceHealth(1);
            Assert.False(_hero.EffectManager.HasEffect(EffectId.AbsorbDamage));
        }
    }

    /// <summary>This set reflects damage all the time, without a trigger.</summary>
    [Fact]
    public void SetBonusReturnsAfterRevival()
    {
        // These are the items 2004 to 7004. Recalculating the stats is enough to activate the
        // bonus, without any event in battle.
        for (var slot = 2; slot <= 7; slot++) _hero.PlayerHero.Equipment[slot] = new EquipmentPiece { Id = slot * 1000 + 4 };
        _hero.RecalculateStats();
        Assert.True(_hero.EffectManager.HasEffect(EffectId.Reflect));
        Hit(_hero, 1e6f, DamageType.PureDamage);
        Assert.False(_hero.EffectManager.HasEffect(EffectId.Reflect));
        _hero.Revive();
        // Death removed the effect together with the others, so the revival has to apply the bonus
        // again without a separate recalculation.
        Assert.True(_hero.EffectManager.HasEffect(EffectId.Reflect));
    }

    /// <summary>The weapon is thrown or dropped, and only its tip enters the ground. Revival returns it to the hero.</summary>
    [Theory]
    [InlineData(4, 5)]
    [InlineData(0, 0)]
    public void DroppedWeaponSticksInGround(float power, float rotation)
    {
        _enemy.Object.ActiveSelf = false;
        _world.Step(30);
        var (weapon, weaponPart) = (_hero.SplitPart!, _hero.SkeletonAnimation.Part("weapon")!);
        var direction = weaponPart.Direction;
        weapon.Sever(_hero, isLeft: false, power, rotation);
        _world.Step();
        // Severing must not turn the weapon abruptly. For unit vectors, a dot product above 0.9
        // means an angle of less than about 26 degrees after one step.
        Assert.True(Vector2.Dot(direction, weaponPart.Direction) > 0.9f);
        // The body becomes kinematic when the weapon gets stuck. From then on it must not slide,
        // which the exact comparison of positions 30 steps later checks.
        _world.StepUntil(() => weapon.Object.Get<RigidBody>()!.Kind == BodyKind.Kinematic);
        _world.Step(3);
        var startPosition = weapon.Transform.Position;
        // Takes the lower end of the weapon, whichever that is, and allows it to be at most 0.5
        // below the ground's surface.
        Assert.True(MathF.Min(weaponPart.Tip.Y, weaponPart.Position.Y) > HeroBattle.CellSize - 0.5f);
        _world.Step(30);
        Assert.Equal(startPosition, weapon.Transform.Position);
        _hero.Revive();
        // Besides hiding the loose weapon, revival has to make its body dynamic again, or it
        // couldn't fall the next time.
        Assert.Equal((false, BodyKind.Dynamic), (weapon.Object.IsActive, weapon.Object.Get<RigidBody>()!.Kind));
    }

    /// <summary>Flying, lying or getting up doesn't protect the hero. The way of getting up matches the fall.</summary>
    [Theory]
    [InlineData(true, "fall_end", "stand_up_a")]
    [InlineData(false, "knock_down_b", "stand_up_b")]
    public void KnockedDownHeroCanBeHit(bool isThrown, string lyingAnimation, string standUpAnimation)
    {
        _enemy.Object.ActiveSelf = false;
        _world.Step(2);
        var phases = new List<string>();
        _hero.SkeletonAnimation.Started.Add(entry => phases.Add(entry.Name));
        if (isThrown) _hero.KnockBack(HitWeight.Heavy, pushesLeft: false);
        else _hero.HitReaction.Slam(0.3f, 0.3f, pushesLeft: false);
        // Steps until the whole reaction is over and checks in every frame that the hero can be
        // hit.
        for (; _hero.IsStunned(); _world.Step()) Assert.True(_hero.CanTakeHits);
        // Only the last three animations are compared, since being thrown can start others before
        // the landing.
        Assert.Equal([lyingAnimation, standUpAnimation, "idle"], phases[^3..]);
    }

    /// <summary>Hits every 6 frames must not keep the hero stunned permanently.</summary>
    [Theory]
    [InlineData(HitWeight.Normal)]
    [InlineData(HitWeight.Heavy)]
    public void ContinuousHitsLeaveTimeToReact(HitWeight weight)
    {
        _enemy.Object.ActiveSelf = false;
        // The loop deals 200 hits of 1 point, so the hero can't die and end the test early.
        _hero.Stats.ReplaceMaxHealth(1e6f);
        var attack = new SceneObject("blow").Add<TestHitbox>();
        attack.Weight = weight;
        var (startPosition, stunnedFrames, freeFrames, longestStun, shortestFreeTime) = (_hero.Position2D.X, 0, 0, 0, int.MaxValue);
        for (var frame = 0; frame < 1200; frame++)
        {
            if (frame % 6 == 0) _hero.HitReceiver.Receive(CreateDamage(1, DamageType.PureDamage), attack);
            if (_hero.IsStunned())
            {
                // A free period is only measured when the next stun ends it, so one that is cut
                // off by the end of the loop isn't mistaken for a short one. If the hero were
                // never free, the minimum would keep its initial huge value and fail the upper
                // limit below.
                if (freeFrames > 0) shortestFreeTime = Math.Min(shortestFreeTime, freeFrames);
                (stunnedFrames, freeFrames) = (stunnedFrames + 1, 0);
            }
            else (stunnedFrames, freeFrames) = (0, freeFrames + 1);
            longestStun = Math.Max(longestStun, stunnedFrames);
            _world.Step();
            // Keeps the hero from being pushed off the map.
            _hero.Movement.Translate(new Vector2(startPosition - _hero.Position2D.X, 0));
        }
        // At 60 steps per second, a stun may last less than three seconds, and the pause after it
        // has to be between three quarters of a second and one and a half.
        Assert.True(longestStun < 180 && shortestFreeTime is > 45 and < 90, $"{longestStun} frames helpless, {shortestFreeTime} free");
    }

    /// <summary>A frozen hero has no hit reaction that would have to end before the next knockback.</summary>
    [Fact]
    public void FrozenHeroIsNotKnockedEverHigher()
    {
        _enemy.Object.ActiveSelf = false;
        _hero.Stats.ReplaceMaxHealth(1e6f);
        _hero.EffectManager.AddEffect(Effects.Parse("effect_type Freeze duration 3"), Guid.NewGuid());
        var attack = new SceneObject("blow").Add<TestHitbox>();
        attack.Weight = HitWeight.Heavy;
        // 170 frames are less than the 3 seconds of the freeze, so the hero is frozen for all 29
        // heavy hits. If their pushes added up, it would rise above 4.
        for (var frame = 0; frame < 170; frame++)
        {
            if (frame % 6 == 0) _hero.HitReceiver.Receive(CreateDamage(1, DamageType.PureDamage), attack);
            _world.Step();
            Assert.InRange(_hero.Position2D.Y, 0, 4);
        }
    }

    /// <summary>Units that are immune only to knockdowns still flinch, also in the air.</summary>
    [Theory]
    [InlineData(UnitStatus.SoftCCImmune, HitWeight.Normal, false, false)]
    [InlineData(UnitStatus.SoftCCImmune, HitWeight.Heavy, true, true)]
    [InlineData(UnitStatus.HardCCImmune, HitWeight.Normal, true, false)]
    [InlineData(UnitStatus.HardCCImmune, HitWeight.Normal, true, false, false)]
    [InlineData(UnitStatus.HardCCImmune, HitWeight.Heavy, true, false)]
    [InlineData(UnitStatus.SoftCCImmune | UnitStatus.HardCCImmune, HitWeight.Heavy, false, false)]
    public void ImmuneUnitsResistHitReactions(UnitStatus immunity, HitWeight weight, bool flinches, bool isDown, bool isGrounded = true)
    {
        foreach (var unit in (BaseCharacterController[])[_hero, _enemy])
        {
            unit.Statuses.Request("test", immunity);
            // Set by hand and not followed by a step, so the physics can't correct it before the
            // hit is received.
            unit.State.IsGrounded = isGrounded;
            var attack = new SceneObject("blow").Add<TestHitbox>();
            attack.Weight = weight;
            unit.HitReceiver.Receive(CreateDamage(1, DamageType.PureDamage), attack);
            // Soft immunity stops the normal hit but not the heavy one, which still knocks the
            // unit down. Hard immunity turns the heavy hit into a mere flinch. Only both together
            // leave the unit without any reaction.
            Assert.Equal((flinches, isDown), (unit.IsStunned(), unit.HitReaction.IsKnockedOffFeet));
        }
    }

    /// <summary>The hero must not die again while getting up.</summary>
    [Fact]
    public void RevivedHeroIsBrieflyInvulnerable()
    {
        Hit(_hero, 1e6f, DamageType.PureDamage);
        Assert.True(_hero.State.IsDead);
        _hero.Revive();
        // 90 steps after the revival the hero is still protected, and after another 120 it no
        // longer is. The protection therefore ends between 1.5 and 3.5 seconds.
        _world.Step(90);
        Hit(_hero, 10, DamageType.PureDamage);
        Assert.Equal(1, _hero.Stats.Health.Fraction);
        _enemy.Object.ActiveSelf = false;
        _world.Step(120);
        Hit(_hero, 10, DamageType.PureDamage);
        Assert.True(_hero.Stats.Health.Fraction < 1);
    }

    /// <summary>A dashing hero still gets the hit's status effects, an invulnerable one doesn't.</summary>
    [Theory]
    [InlineData(false, true)]
    [InlineData(true, false)]
    public void HitsWithoutDamageStillFlashScreen(bool isImmortal, bool isAffected)
    {
        _enemy.Object.ActiveSelf = false;
        var flash = World.Scenes.Find<HurtFlash>()!;
        // Waits for an earlier flash to end, so that the one checked below must come from this
        // hit.
        _world.StepUntil(() => !flash.IsFlashing);
        if (isImmortal) _hero.Statuses.Request("test", UnitStatus.HitImmune);
        _hero.PlayerState.IsDashing = true;
        var hit = CreateDamage(10, DamageType.PureDamage);
        hit.Effects.Add(Effects.Parse("effect_type Poison duration 5 tick_time 1"));
        _hero.HitReceiver.Receive(hit, new SceneObject("fire").Add<TestHitbox>());
        Assert.True(flash.IsFlashing);
        // Neither hero loses health, but for different reasons: the dash only avoids the damage,
        // while the immunity also keeps the poison away.
        Assert.Equal((1, isAffected), (_hero.Stats.Health.Fraction, _hero.EffectManager.HasEffect(EffectId.Poison)));
        Assert.False(_hero.IsStunned());
    }

    /// <summary>Stages give stars for taking few hits. A hit that sets the hero on fire counts once.</summary>
    [Fact]
    public void DamageOverTimeDoesNotCountAsHits()
    {
        _enemy.Object.ActiveSelf = false;
        var (hits, damageCount) = (0, 0);
        BattleSignals.HeroHit.Listen(_hero, _ => hits++);
        _hero.CombatEvents.Subscribe(CharacterEventType.OnTakeDamageAll, (_, _) => damageCount++);
        var hit = CreateDamage(10, DamageType.PureDamage);
        hit.Effects.Add(Effects.Parse("effect_type Burn duration 3 tick_time 1 calculation Raw value 5"));
        _hero.HitReceiver.Receive(hit, new SceneObject("fire").Add<TestHitbox>());
        _world.Step(240);
        // The hit and the burn's three ticks of one second each make four losses of health, but
        // only one hit. 240 steps are 4 seconds, enough for the burn to end.
        Assert.Equal((1, 4), (hits, damageCount));
    }

    /// <summary>In the arena, both players may use the same hero.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void OpposingHeroesHurtEachOther(bool isOpponent)
    {
        _enemy.Object.ActiveSelf = false;
        var otherHero = HeroBattle.SpawnHero(_hero.Transform.Position + new Vector3(1.2f, 0, 0));
        // This flag alone makes the other hero an opponent. Without it both are allies, so the
        // attack passes through and the search for allies finds the first hero.
        otherHero.IsBot = isOpponent;
        _world.Step(60);
        Press(Key.Z, 15);
        Assert.Equal(isOpponent, otherHero.Stats.Health.Fraction < 1);
        // The screen flashes for the player's own hero only, not when the opponent is hurt.
        Assert.False(World.Scenes.Find<HurtFlash>()!.IsFlashing);
        var allies = new List<BaseCharacterController>();
        EffectHelper.GetAlliesNear(otherHero, 5, allies);
        Assert.Equal(!isOpponent, allies.Contains(_hero));
    }

    [Fact]
    public void WallsBlockOnlyHeroAttacks()
    {
        // Both units must reach each other without a wall, or the blocked result below would prove
        // nothing.
        Assert.Equal((true, true), GetHitResults());
        // The wall is thin and high and stands halfway between the two. The step after it lets the
        // physics take notice of the new collider.
        Template.FromText("<object layer=\"Ground\" tag=\"ground\"><BoxCollider size=\"0.2 8\" /></object>")
            .Create((_hero.Transform.Position + _enemy.Transform.Position) / 2, Quaternion.Identity);
        _world.Step();
        Assert.Equal((false, true), GetHitResults());

        (bool Enemy, bool Hero) GetHitResults() => (GetHitbox(_hero).CanHit(_enemy), GetHitbox(_enemy).CanHit(_hero));

        static MeleeController GetHitbox(BaseCharacterController owner)
        {
            // Hitboxes are inactive outside an attack, so the search includes inactive objects.
            // The owner is set here because no attack has been started.
            var hitbox = owner.Object.GetInChildren<MeleeController>(includeInactive: true)!;
            hitbox.Owner = owner;
            return hitbox;
        }
    }

    /// <summary>
    /// Runs the enemy's own behaviour from choosing a target to landing a blow. The first hit has
    /// to hurt the hero without killing it.
    /// </summary>
    [Fact]
    public void EnemyAIAttacksHero()
    {
        _enemy.Object.Get<EnemyUpdater>()!.AttacksHero = true;
        _world.StepUntil(() => _hero.Stats.Health.Fraction < 1);
        Assert.False(_hero.State.IsDead);
    }

    /// <summary>
    /// The hero has so little health left that the first hit kills. The enemy's state is read in
    /// the very step of the death, when the swing would normally still be running.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void EnemyMayStopAttackingAfterKillingHero(bool stopsAfterKill)
    {
        _enemy.Object.Get<EnemyUpdater>()!.AttacksHero = true;
        _enemy.Object.GetInChildren<MeleeController>(includeInactive: true)!.StopsAfterHeroKill = stopsAfterKill;
        _hero.Stats.Health.SetFraction(0.001f);
        _world.StepUntil(() => _hero.State.IsDead);
        Assert.Equal(!stopsAfterKill, _enemy.State.IsAttacking);
    }

    /// <summary>Even a light hit throws the enemy if it kills. The death animation runs at normal speed only after the landing.</summary>
    [Fact]
    public void KillingHitThrowsEnemy()
    {
        _enemy.Stats.Health.SetFraction(0.001f);
        // Returns right after the key is released, so that the next line can find the step in
        // which the enemy dies.
        Press(Key.Z, 0);
        _world.StepUntil(() => _enemy.State.IsDead);
        _world.Step(25);
        Assert.True(_enemy.Position2D.Y > _hero.Position2D.Y + 0.5f);
        // While the body is in the air the animation runs at another speed, which has to be back
        // at 1 as soon as the enemy is grounded.
        Assert.NotEqual(1, _enemy.SkeletonAnimation.CurrentEntry(UnitAnimator.DieTrack)!.TimeScale);
        _world.StepUntil(() => _enemy.State.IsGrounded);
        Assert.Equal(1, _enemy.SkeletonAnimation.CurrentEntry(UnitAnimator.DieTrack)!.TimeScale);
    }

    /// <summary>A running enemy continues forwards, a standing one staggers back.</summary>
    [Theory]
    [InlineData(false, "die", -1)]
    [InlineData(true, "die2", 1)]
    public void EnemyKilledWithoutHitStaggers(bool isRunning, string animation, int direction)
    {
        _enemy.Statuses.Request("test", UnitStatus.Stunned);
        if (isRunning) _enemy.Animator.EnsureRunPlaying(1);
        _world.Step(10);
        var startPosition = _enemy.Position2D.X;
        // Death is caused directly, so there is no hit that could push the body. The movement has
        // to come from the way of dying.
        _enemy.OnDead(default);
        _world.Step(40);
        Assert.Equal(animation, _enemy.Animator.GetCurrentAnimation(UnitAnimator.DieTrack));
        // The sign is flipped for an enemy that faces left, so that 1 means forwards and -1
        // backwards in either direction.
        Assert.Equal(direction, MathF.Sign((_enemy.Position2D.X - startPosition) * (_enemy.State.IsFacingLeft ? -1 : 1)));
    }

    /// <summary>
    /// The unit is pushed against its walking direction while the key is still held or the enemy
    /// still wants to attack. After 15 steps it must have moved with the push, so walking can't
    /// have continued during the flinch.
    /// </summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void FlinchingUnitStopsWalking(bool isHero)
    {
        BaseCharacterController unit = isHero ? _hero : _enemy;
        // The distance gives the enemy room to walk before it would start to attack, and it keeps
        // the two apart.
        _enemy.SetPosition(_hero.Transform.Position + new Vector3(12, 0, 0));
        if (isHero) _world.Input.Hold(Key.D);
        else _enemy.Object.Get<EnemyUpdater>()!.AttacksHero = true;
        _world.StepUntil(() => unit.Movement.LastMovement.X != 0);
        var startPosition = unit.Position2D.X;
        unit.HitReaction.Flinch(HitWeight.Light, pushesLeft: isHero);
        _world.Step(15);
        Assert.Equal(isHero ? -1 : 1, MathF.Sign(unit.Position2D.X - startPosition));
    }

    /// <summary>
    /// Passes no hitbox, so the hit has no position, weight or owner from one. Tests that depend on
    /// these call the receiver with a hitbox of their own.
    /// </summary>
    private static void Hit(BaseCharacterController unit, float amount, params DamageType[] types) => unit.HitReceiver.Receive(CreateDamage(amount, types));

    /// <summary>
    /// Each type gets the full amount instead of a share: 10 with two types makes 20 in total. The
    /// attacker stays unset unless the test assigns one.
    /// </summary>
    private static AttackerDamage CreateDamage(float amount, params DamageType[] types) =>
        new() { DamageModifiers = [.. types.Select(type => HeroBattle.CreateDamage(amount, type))] };

    /// <summary>
    /// Frames are counted from the release of the key. With 0, the attack has hardly begun when the
    /// call returns.
    /// </summary>
    private void Press(Key key, int frames) => _world.Press(key, 2, framesAfterRelease: frames);

    /// <summary>
    /// A hitbox without any movement or collision of its own, which tests hand to the receiver. It
    /// counts how often the receiver reports a landed hit.
    /// </summary>
    private sealed class TestHitbox : DamageController
    {
        public int HitCount { get; private set; }

        public override void OnHitLanded(BaseCharacterController unit) => HitCount++;
    }

    /// <summary>
    /// Connects the enemy to the world's steps and frames. It has to be given its enemy when it is
    /// added, since both callbacks use it without a check.
    /// </summary>
    private sealed class EnemyUpdater : SceneComponent
    {
        public EnemyController Enemy { get; set; } = null!;

        /// <summary>Whether the enemy attacks the hero instead of standing still.</summary>
        public bool AttacksHero { get; set; }

        protected override void OnFixedStep() => Enemy.FixedUpdateCharacter();

        protected override void OnEveryFrame()
        {
            // The target is set before the update, so a change of the flag takes effect in the
            // same frame. Without a target the enemy stands still.
            Enemy.Target = AttacksHero ? World.Scenes.Find<PlayerController>() : null;
            Enemy.UpdateCharacter();
        }
    }
}
