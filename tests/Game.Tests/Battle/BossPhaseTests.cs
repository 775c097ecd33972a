/*
 * Lets bosses use single skills in a walled arena and checks what follows for health, form,
 * helpers and the hero. SpawnBoss supplies a boss that is ready to act, Hit takes health from him,
 * and the tests cast a skill by its slot and step the world until it ends. The signals fill
 * _spawned and _killed; bosses from SpawnBoss aren't expected in _spawned, so its first entry is
 * the first helper or successor. Several tests return a boss to the pool and spawn him again to
 * find state that was carried over.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Boss phases: health thresholds, collapses, changes of form, clones and minions.</summary>
public sealed class BossPhaseTests : HeroTestBase
{
    /// <summary>
    /// Limits loops that wait for the end of a skill, to 25 seconds at 60 frames per second.
    /// </summary>
    private const int MaxSkillFrames = 1500;

    private readonly List<EnemyController> _spawned = [], _killed = [];

    public static TheoryData<EnemyIdEnum> Bosses => new([.. BossTests.BossIds, EnemyIdEnum.BossTowerThanatosPhase2]);

    /// <summary>
    /// The arena is 20 cells wide, with walls in columns 0 and 19 and a floor below eight open
    /// rows. Tests with positions near a wall depend on these numbers.
    /// </summary>
    public BossPhaseTests() : base(string.Join('\n', [.. Enumerable.Repeat("#..................#", 8), new string('#', 20)]), column: 6)
    {
        // Restores the hero in every frame, so that he survives long skills and the bosses keep a
        // target.
        _hero.Object.Add<HeroHealer>(heroHealer => heroHealer.Hero = _hero);
        BattleSignals.EnemySpawned.Listen(_hero, _spawned.Add);
        BattleSignals.EnemyKilled.Listen(_hero, _killed.Add);
    }

    /// <summary>Khazrun loses two pieces of his mask at once, but collapses once.</summary>
    [Fact]
    public void HitAcrossTwoThresholdsCausesOneCollapse()
    {
        var boss = SpawnBoss(EnemyIdEnum.Boss6);
        var collapse = boss.GetSkill(7)!;
        Assert.False(collapse.CanCast());
        // Leaves 35 percent of the health, which is below two thresholds. The single cast has to
        // use up both, as the count of 2 shows.
        Hit(boss, 0.65f);
        Assert.True(collapse.CanCast());
        boss.Cast(collapse);
        _world.StepUntil(() => boss.CurrentSkill is null);
        // Gives a cooldown ample time to run out, so that it can't be the reason why CanCast is
        // false below.
        _world.Step(MaxSkillFrames);
        Assert.Equal(2, collapse.PassedThresholdCount);
        Assert.False(collapse.CanCast());
        // Now 10 percent are left, and a further threshold is passed.
        Hit(boss, 0.25f);
        Assert.True(collapse.CanCast());
    }

    [Theory]
    [InlineData(20, true)]
    [InlineData(200, false)]
    public void RapidHitsMakeVorazulCollapse(int framesBetween, bool collapses)
    {
        var boss = SpawnBoss(EnemyIdEnum.Vorazul);
        // Five hits take 15 percent in all. With 20 frames between them, first and last are 80
        // frames apart, with 200 frames it is 800. The loop ends early when the boss starts a
        // skill.
        for (var i = 0; i < 5 && boss.CurrentSkill is null; i++)
        {
            Hit(boss, 0.03f);
            _world.Step(framesBetween);
        }
        Assert.Equal(collapses, boss.CurrentSkill is Collapse);
    }

    [Fact]
    public void KhazrunDoesNotSummonMinionThatIsAlive()
    {
        var boss = SpawnBoss(EnemyIdEnum.Boss6);
        Hit(boss, 0.4f);
        var summonSkill = boss.GetSkill(4)!;
        Assert.True(summonSkill.CanCast());
        boss.Cast(summonSkill);
        _world.StepUntil(() => boss.CurrentSkill is null);
        // With the cooldown over, only the living minion can still prevent the cast. Its death
        // must allow it at once.
        _world.StepUntil(() => summonSkill.IsCooldownOver);
        Assert.Equal((1, false), (_spawned.Count, summonSkill.CanCast()));
        _spawned[0].OnDead(default);
        Assert.True(summonSkill.CanCast());
    }

    /// <summary>The second phase spawns before the first one is dead, so that the battle isn't won in between. Clones have no second phase.</summary>
    [Fact]
    public void ThanatosHasOneSecondPhase()
    {
        var boss = SpawnBoss(EnemyIdEnum.BossTowerThanatos);
        boss.Cast(boss.GetSkill(3)!);
        _world.StepUntil(() => _spawned.Count > 0);
        var clone = _spawned[0];
        Assert.True(clone.IsClone && clone.IsOptional && !clone.HasSuccessor);
        // Twice the maximum health surely kills the clone. The list must not grow, as a clone has
        // no successor.
        Hit(clone, 2);
        Assert.Single(_spawned);
        // The first hit leaves 40 percent, the second takes more than the rest, and OnDead
        // follows. Together they must spawn one successor only. The first expected ID belongs to
        // the clone, which shares it with the boss.
        Hit(boss, 0.6f);
        Hit(boss, 2);
        boss.OnDead(default);
        Assert.Equal([(int)EnemyIdEnum.BossTowerThanatos, (int)EnemyIdEnum.BossTowerThanatosPhase2], _spawned.Select(enemy => enemy.Id));
        Assert.True(_spawned[1].IsBoss && !_spawned[1].IsOptional && !_spawned[1].State.IsDead);
        // This overload counts how often the boss occurs in the list. Other entries wouldn't make
        // it fail.
        Assert.Single(_killed, boss);
        // The next boss may be the very object that was the clone, so the flags of a clone have to
        // be reset.
        clone.ReturnToPool();
        var respawned = SpawnBoss(EnemyIdEnum.BossTowerThanatos);
        Assert.True(respawned.IsBoss && !respawned.IsClone && respawned.HasSuccessor);
    }

    /// <summary>Thanatos is invulnerable while his shade exists. Killing the shade hurts him; otherwise he absorbs it and heals.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ShadeHurtsOrHealsThanatos(bool isKilled)
    {
        BattleParameters.Instance.Difficulty = DifficultyLevel.Hard;
        var boss = SpawnBoss(EnemyIdEnum.BossTowerThanatosPhase2);
        Hit(boss, 0.5f);
        boss.Cast(boss.GetSkill(12)!);
        _world.StepUntil(() => _spawned.Count > 0);
        _world.Step(100);
        Assert.False(boss.CanTakeHits);
        // The shade either dies here or uses its own skill to be absorbed. In both cases it must
        // be dead when the boss's skill ends.
        if (isKilled) _spawned[0].OnDead(default);
        else _spawned[0].Cast(_spawned[0].GetSkill(1)!);
        _world.StepUntil(() => boss.CurrentSkill is null);
        Assert.Equal((true, true), (boss.CanTakeHits, _spawned[0].State.IsDead));
        // The boss had half of his health. Losing the shade costs him about a tenth of the
        // maximum, absorbing it must bring a visible gain.
        Assert.InRange(boss.Stats.Health.Fraction, isKilled ? 0.39f : 0.51f, isKilled ? 0.41f : 0.8f);
    }

    /// <summary>Half of the shades come out of the gate on the far side, and Thanatos doesn't move while his shade fights.</summary>
    [Theory]
    [InlineData("bosstowerthanatosgatephase2")]
    [InlineData("bosstowerthanatosphase2")]
    public void ShadePassesGateAndThanatos(string kind)
    {
        var obstacle = HeroBattle.SpawnEnemy(_hero, kind, _hero.Transform.Position + new Vector3(4, 0, 0));
        // The obstacle must stay where it is, between the shade and the hero.
        obstacle.Statuses.Request("test", UnitStatus.Stunned | UnitStatus.Rooted);
        var shade = HeroBattle.SpawnEnemy(_hero, "bosstowerthanatosghost", obstacle.Transform.Position + new Vector3(1.2f, 0, 0));
        // The shade starts a skill only after it has come past the obstacle, so the end of this
        // wait is the actual check.
        _world.StepUntil(() => shade.CurrentSkill is not null);
    }

    /// <summary>Destroying a gate always gives the player some time without one.</summary>
    [Fact]
    public void GateCooldownStartsWhenGateIsDestroyed()
    {
        var boss = SpawnBoss(EnemyIdEnum.BossTowerThanatos);
        Hit(boss, 0.2f);
        var summonSkill = boss.GetSkill(2)!;
        boss.Cast(summonSkill);
        _world.StepUntil(() => boss.CurrentSkill is null);
        boss.Target = null;
        _world.StepUntil(() => summonSkill.IsCooldownOver);
        // The cooldown is over, but the gate still stands. After its destruction the cast is still
        // refused, now because the cooldown has started again.
        Assert.False(summonSkill.CanCast());
        _spawned[0].OnDead(default);
        Assert.False(summonSkill.CanCast());
        _world.StepUntil(() => summonSkill.IsCooldownOver);
        Assert.True(summonSkill.CanCast());
    }

    /// <summary>If a skill requires less health than the boss has left at its phase change, the next phase needs the same skill.</summary>
    [Theory]
    [InlineData(EnemyIdEnum.Boss4)]
    [InlineData(EnemyIdEnum.BossTowerThanatos)]
    public void EveryBossSkillIsUsableOnEachDifficulty(EnemyIdEnum kind)
    {
        foreach (var difficulty in (ReadOnlySpan<DifficultyLevel>)[DifficultyLevel.Normal, DifficultyLevel.Hard, DifficultyLevel.Nightmare])
        {
            BattleParameters.Instance.Difficulty = difficulty;
            var boss = SpawnBoss(kind);
            var phaseChange = boss.Object.Get<SpawnOnDeath>()!;
            var nextPhase = SpawnBoss(phaseChange.Successor);
            // Leaves out skills that GetSkill doesn't return for their slot at present.
            foreach (var skill in boss.Skills.Where(skill => boss.GetSkill(skill.Slot) == skill))
            {
                // Two skills count as the same if they share the slot and the animation of the
                // first step.
                var isInNextPhase = nextPhase.GetSkill(skill.Slot)?.Steps[0].Animation == skill.Steps[0].Animation;
                // If the phase changed at 0.5, a skill allowed below 0.6 could still be used
                // before, but one allowed below 0.4 could not, and would have to exist in the next
                // phase.
                Assert.True(isInNextPhase || skill.MaxHealthFractions.ForCurrentDifficulty() > phaseChange.HealthThresholds.ForCurrentDifficulty(),
                    $"{skill.Steps[0].Animation} on {difficulty}");
            }
            boss.ReturnToPool();
            nextPhase.ReturnToPool();
        }
    }

    /// <summary>Minions from a gate die with the boss, even if the gate was destroyed before.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void GateMinionsDieWithBoss(bool isBroken)
    {
        var boss = SpawnBoss(EnemyIdEnum.BossTowerThanatosPhase2);
        boss.Cast(boss.GetSkill(7)!);
        _world.StepUntil(() => _spawned.Count > 0 && !_spawned[0].IsAppearing);
        var gate = _spawned[0];
        gate.Cast(gate.GetSkill(1)!);
        _world.StepUntil(() => _spawned.Count > 1);
        // Breaking the gate must not kill its minion. Only the boss's death may do this, with or
        // without the gate.
        if (isBroken) gate.OnDead(default);
        Assert.False(_spawned[1].State.IsDead);
        boss.OnDead(default);
        Assert.True(_spawned[1].State.IsDead);
    }

    /// <summary>The boss's death releases a grabbed hero, and the next life starts in the default state.</summary>
    [Theory]
    [MemberData(nameof(Bosses))]
    public void DeathEndsEveryBossSkill(EnemyIdEnum kind)
    {
        BattleParameters.Instance.Difficulty = DifficultyLevel.Nightmare;
        // Several skills can share a slot, which is tested once.
        var slots = SpawnBoss(kind).Skills.ConvertAll(skill => skill.Slot).Distinct().ToList();
        var initialState = "";
        foreach (var slot in slots)
        {
            // Helpers from the previous skill could otherwise disturb the hero during the next
            // one.
            foreach (var enemy in _spawned.Where(enemy => !enemy.State.IsDead)) enemy.OnDead(default);
            _hero.SetPosition(_hero.Transform.Position with { X = 7 * HeroBattle.CellSize });
            var boss = SpawnBoss(kind);
            var state =
                $"{boss.CanTakeHits} {boss.IsStunned()} {boss.Statuses.Has(UnitStatus.Weightless | UnitStatus.Immovable | UnitStatus.Rooted)} "
                    + $"{boss.IsFlyingCharacter} {boss.Animator.FormSuffix} {boss.SkeletonAnimation.TimeScale} {boss.SkeletonAnimation.Alpha}";
            // The first life provides the state that later ones are compared with. The slot is
            // part of the comparison so that a failure names the skill.
            if (initialState == "") initialState = state;
            Assert.Equal((slot, initialState), (slot, state));
            boss.Cast(boss.GetSkill(slot)!);
            // Stops as soon as the hero is grabbed, or after 200 frames, so that death interrupts
            // skills while they are still running.
            for (var i = 0; i < 200 && boss.CurrentSkill is not null && !_hero.EffectManager.HasEffect(EffectId.Grabbed); i++) _world.Step();
            boss.OnDead(default);
            Assert.False(_hero.EffectManager.HasEffect(EffectId.Grabbed), $"held by {slot}");
            boss.ReturnToPool();
            // The hero may still be thrown or stunned by the attack. This has to pass before he
            // can be checked and used again.
            _world.StepUntil(() => !_hero.HitReaction.IsKnockedOffFeet && !_hero.IsStunned());
            Assert.False(_hero.IsStunnedOrGrabbed, $"not free after {slot}");
        }
        Assert.Empty(_world.LoggedProblems);
    }

    /// <summary>The boss carries the hero on an arm that is longer than the distance to the wall.</summary>
    [Fact]
    public void GrabbedHeroIsNotMovedThroughWalls()
    {
        var boss = SpawnBoss(EnemyIdEnum.BossTowerThanatosPhase2);
        _hero.SetPosition(_hero.Transform.Position with { X = 2 });
        boss.Cast(boss.GetSkill(8)!);
        var minX = float.PositiveInfinity;
        for (var i = 0; i < MaxSkillFrames && boss.CurrentSkill is not null; i++)
        {
            _world.Step();
            minX = Math.Min(minX, _hero.Position2D.X);
        }
        // The left wall ends at one cell width and the right one begins at 19. The initial
        // infinity is outside of this range, so the test also fails if the skill never ran for a
        // frame.
        Assert.InRange(minX, HeroBattle.CellSize, 19 * HeroBattle.CellSize);
        _world.StepUntil(() => !_hero.HitReaction.IsKnockedOffFeet);
        Assert.False(_hero.IsStunned());
    }

    /// <summary>Bosses are pooled: form and stats of the second phase must not carry over, nor the light behind a hero in front of the boss.</summary>
    [Theory]
    [InlineData(EnemyIdEnum.BossTowerMagic, 5)]
    [InlineData(EnemyIdEnum.BossTowerPhysic, 6)]
    public void RespawnedBossStartsInFirstPhase(EnemyIdEnum kind, int phaseSkill)
    {
        var boss = SpawnBoss(kind);
        var initialDamage = GetTotalDamage(boss);
        Hit(boss, 0.6f);
        boss.Cast(boss.GetSkill(phaseSkill)!);
        _world.StepUntil(() => boss.CurrentSkill is null);
        Assert.Equal("_phase2", boss.Animator.FormSuffix);
        Assert.True(GetTotalDamage(boss) > initialDamage);
        var (light, heroPosition) = (boss.Object.GetInChildren<Backlight>()!.Object.Get<SpriteRenderer>()!, _hero.Transform.Position);
        // Standing at the boss makes the light behind the hero fade in, so that there is something
        // to reset.
        _hero.SetPosition(boss.Transform.Position);
        _world.StepUntil(() => light.Color.A > 0.5f);
        _hero.SetPosition(heroPosition);
        boss.OnDead(default);
        boss.ReturnToPool();
        var respawned = SpawnBoss(kind);
        // Without this, a new object would pass the following checks without proving anything
        // about reuse.
        Assert.Same(boss, respawned);
        Assert.Equal(("", 0), (respawned.Animator.FormSuffix, light.Color.A));
        Assert.Equal(initialDamage, GetTotalDamage(respawned));
    }

    /// <summary>The delay is the same in every phase and at any distance, so that players can learn the timing.</summary>
    [Theory]
    [InlineData(EnemyIdEnum.Boss5, 1, "")]
    [InlineData(EnemyIdEnum.BossTowerPhysic, 1, "_phase2")]
    [InlineData(EnemyIdEnum.BossTowerPhysic, 2, "")]
    [InlineData(EnemyIdEnum.BossTowerPhysic, 2, "_phase2")]
    [InlineData(EnemyIdEnum.BossTowerPhysic, 3, "_phase2")]
    [InlineData(EnemyIdEnum.Banshee, 1, "")]
    [InlineData(EnemyIdEnum.Mummy, 1, "")]
    public void AttackFollowsItsTelegraphAfterFixedDelay(EnemyIdEnum kind, int slot, string form)
    {
        foreach (var distance in (ReadOnlySpan<float>)[3, 8])
        {
            var (boss, delays) = (SpawnBoss(kind), new List<int>());
            boss.Animator.FormSuffix = form;
            boss.SetPosition(_hero.Transform.Position + new Vector3(distance, 0, 0));
            var skill = boss.GetSkill(slot)!;
            // -1 means that no telegraph is running. The step in which the skill becomes committed
            // sets 0, and an event in the 20th step after it records 19, because the event arrives
            // before the count goes up.
            var framesSinceTelegraph = -1;
            using var hitSubscription = boss.SkeletonAnimation.EventReached.Add(animationEvent =>
            {
                if (animationEvent.Name != "hit_on" || framesSinceTelegraph < 0) return;
                delays.Add(framesSinceTelegraph);
                // Stays negative for the rest of this telegraph, so that further hits of the same
                // attack are ignored. The count returns to -1 when the skill is no longer
                // committed.
                framesSinceTelegraph = int.MinValue;
            });
            boss.Cast(skill);
            for (var i = 0; i < MaxSkillFrames && boss.CurrentSkill is not null; i++)
            {
                _world.Step();
                framesSinceTelegraph = !skill.IsCommitted ? -1 : framesSinceTelegraph + 1;
            }
            // Assert.All would accept an empty list.
            Assert.NotEmpty(delays);
            Assert.All(delays, delay => Assert.InRange(delay, 18, 21));
            boss.ReturnToPool();
        }
    }

    /// <summary>If the sickle misses, the boss repeats the attack until the third attempt.</summary>
    [Fact]
    public void ThanatosReapsThreeTimes()
    {
        var (boss, reapCount) = (SpawnBoss(EnemyIdEnum.BossTowerThanatosPhase2), 0);
        // The hero can't be hit, so each sickle misses and the boss uses all of his attempts.
        _hero.Statuses.Request("test", UnitStatus.HitImmune);
        using var startSubscription = boss.SkeletonAnimation.Started.Add(entry => reapCount += entry.Name == "reap" ? 1 : 0);
        boss.Cast(boss.GetSkill(8)!);
        _world.StepUntil(() => boss.CurrentSkill is null);
        Assert.Equal(3, reapCount);
    }

    /// <summary>If the two overlapped, they would look like one. This could happen when the hero stands at a wall.</summary>
    [Theory]
    [InlineData(2, false)]
    [InlineData(2, true)]
    [InlineData(10, false)]
    [InlineData(15, false)]
    [InlineData(18, false)]
    [InlineData(18, true)]
    public void ThanatosKeepsDistanceFromHisClone(int column, bool facesLeft)
    {
        var boss = SpawnBoss(EnemyIdEnum.BossTowerThanatosPhase2);
        _hero.SetPosition(_hero.Transform.Position with { X = column * HeroBattle.CellSize });
        _hero.SetFacingLeft(facesLeft);
        // Places the boss on the side with more room, so that he doesn't start inside a wall.
        boss.SetPosition(_hero.Transform.Position + new Vector3(column < 10 ? 3 : -3, 0, 0));
        boss.Cast(boss.GetSkill(8)!);
        _world.StepUntil(() => _spawned.Count > 0);
        Assert.True(MathF.Abs(boss.Position2D.X - _spawned[0].Position2D.X) > 2);
    }

    /// <summary>The moths spawn above the boss, on both sides. Higher difficulties have more pairs.</summary>
    [Theory]
    [InlineData(DifficultyLevel.Normal, 8)]
    [InlineData(DifficultyLevel.Nightmare, 12)]
    public void MothsSpawnInPairs(DifficultyLevel difficulty, int pairs)
    {
        BattleParameters.Instance.Difficulty = difficulty;
        var (boss, knownMoths) = (SpawnBoss(EnemyIdEnum.BossTowerMagic), new HashSet<Bullet>());
        _hero.Statuses.Request("test", UnitStatus.HitImmune);
        var (leftCount, rightCount, maxPerFrame, moths) = (0, 0, 0, new List<Bullet>());
        boss.Cast(boss.GetSkill(3)!);
        for (var i = 0; i < 240; i++)
        {
            _world.Step();
            moths.Clear();
            World.Scenes.FindAll(moths);
            // Forgets bullets that are gone, so that one reused from a pool counts as a new moth.
            knownMoths.IntersectWith(moths);
            // Add returns false for known bullets, which are removed. New ones stay in the list
            // and become known in the same step.
            moths.RemoveAll(moth => !knownMoths.Add(moth));
            maxPerFrame = Math.Max(maxPerFrame, moths.Count);
            foreach (var moth in moths)
            {
                Assert.True(moth.Transform.Position.Y > boss.Position2D.Y + 4);
                if (moth.Transform.Position.X < boss.Position2D.X) leftCount++;
                else rightCount++;
            }
        }
        // On normal difficulty this means 8 moths on either side, with no more than two new ones
        // in a frame.
        Assert.Equal((pairs, pairs, 2), (leftCount, rightCount, maxPerFrame));
    }

    /// <summary>The burning ground has damage of its own, also when its object is reused.</summary>
    [Theory]
    [InlineData(EnemyIdEnum.Boss6, 6, "khazrun_flare", 8)]
    [InlineData(EnemyIdEnum.Burner, 1, "burner_fireball", 3)]
    public void ProjectilesSetGroundOnFire(EnemyIdEnum kind, int slot, string projectile, int fireSlot)
    {
        var (enemy, fires) = (SpawnBoss(kind), new List<RepeatingDamageArea>());
        // The second round can get the objects of the first one back, and the fire must have the
        // right damage then as well.
        for (var i = 0; i < 2; i++)
        {
            var flare = BattleFx.Instance.Play("effects/enemy/" + projectile, enemy.Middle);
            enemy.GetSkill(slot)!.Runner.SetDamageOwner(flare);
            flare.Get<Bullet>()!.Fly(_hero.Middle);
            _world.StepUntil(() => FindFire() != null);
            _world.Step();
            // The fire's damage comes from fireSlot, not from the slot of the skill that owns the
            // projectile.
            Assert.Equal(enemy.GetDamage(fireSlot).DamageModifiers, FindFire()!.GetDamage()!.DamageModifiers);
            _world.StepUntil(() => FindFire() == null);
        }

        RepeatingDamageArea? FindFire()
        {
            fires.Clear();
            World.Scenes.FindAll(fires);
            return fires.FirstOrDefault();
        }
    }

    /// <summary>An attack that has already begun also follows when the player switches heroes.</summary>
    [Theory]
    [InlineData(EnemyIdEnum.Boss4, 1, 20)]
    [InlineData(EnemyIdEnum.BossTowerMagic, 3, 140)]
    public void BossAttackTargetsHeroWhoIsSwitchedIn(EnemyIdEnum kind, int slot, int frames)
    {
        var (boss, newHero, hits) = (SpawnBoss(kind), HeroBattle.SpawnHero(_hero.Transform.Position + new Vector3(10, 0, 0)), 0);
        _world.StepUntil(() => newHero.State.IsControlled);
        BattleSignals.HeroHit.Listen(newHero, hero => hits += hero == newHero ? 1 : 0);
        boss.Cast(boss.GetSkill(slot)!);
        _world.Step(frames);
        // The attack is under way but hasn't hit the second hero yet, so hits counted later belong
        // to the time after the switch.
        Assert.Equal(0, hits);
        _hero.Object.ActiveSelf = false;
        boss.Target = newHero;
        _world.Step(400);
        Assert.NotEqual(0, hits);
    }

    /// <summary>
    /// The sum lets the same test serve bosses with physical and with magical damage.
    /// </summary>
    private static float GetTotalDamage(EnemyController boss) =>
        boss.Stats.StatCollection.GetValue(StatType.PhysicalDamage) + boss.Stats.StatCollection.GetValue(StatType.MagicalDamage);

    /// <summary>
    /// The fraction refers to the maximum, not to the health left, so 2 is deadly at any health.
    /// OnHpLost is called afterwards, when the health has already been reduced.
    /// </summary>
    private static void Hit(EnemyController boss, float healthFraction)
    {
        var amount = boss.Stats.Health.Max * healthFraction;
        boss.HealthAndEndurance.ReduceHealth(amount, default);
        boss.OnHpLost(amount);
    }

    /// <summary>
    /// Takes the boss from the pool and cuts his entrance short by clearing the appearing state,
    /// animation tracks and statuses, so that tests can cast at once. He stands 5 units to the
    /// right of the hero and faces him.
    /// </summary>
    private EnemyController SpawnBoss(EnemyIdEnum kind)
    {
        var boss = SmartPool.Instance.Spawn<EnemyController>(kind.Template(), _hero.Transform.Position + new Vector3(5, 0, 0), Quaternion.Identity);
        boss.SetStatLevel(1);
        boss.OnSpawn();
        boss.SetAppearing(false);
        boss.Animator.ClearTracks();
        boss.Statuses.Clear();
        boss.SetFacingLeft(true);
        boss.Target = _hero;
        return boss;
    }

    /// <summary>
    /// Keeps the hero alive during the tests. Hero must be set when the component is added, before
    /// its first frame.
    /// </summary>
    private sealed class HeroHealer : SceneComponent
    {
        public PlayerController Hero { get; set; } = null!;

        protected override void OnEveryFrame() => Hero.ReviveWithFullHealth();
    }
}
