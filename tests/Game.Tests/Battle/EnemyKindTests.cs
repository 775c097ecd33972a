/*
 * Casts enemy skills at a hero in a walled arena and checks who is hit, how often, and in what
 * state both sides are left. Most tests follow one path: SpawnEnemy takes an enemy from the pool
 * and steps the world until it stands, the test casts a skill itself, and further steps run until
 * CurrentSkill is null. Hits on the hero arrive through the HeroHit signal, which feeds the shared
 * _hitCount and _lastHitTime. HitEnemy strikes in the other direction, and FindRestrictions lists
 * what still hinders the hero. The broad theories run over Kinds, while the others pin down single
 * skills at chosen distances.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>All skills of every kind of enemy. The enemies are elites, since those have the most skills.</summary>
public sealed class EnemyKindTests : HeroTestBase
{
    /// <summary>Frames after which a hero has certainly got up from a knockdown.</summary>
    private const int RecoveryFrames = 400;

    /// <summary>
    /// Counts hits on the hero. The test framework creates a new instance for each case, so it
    /// starts at zero, but a test that runs several rounds has to reset it itself.
    /// </summary>
    private int _hitCount;
    /// <summary>
    /// World time of the latest hit, used to wait until the hero has been left alone for more than
    /// a second.
    /// </summary>
    private double _lastHitTime;

    /// <summary>
    /// Builds an arena of eight open rows between two walls, above a solid bottom row of 48 cells.
    /// Column 20 leaves more room on the right of the hero, where SpawnEnemy puts the enemies, than
    /// on the left.
    /// </summary>
    public EnemyKindTests()
        : base(string.Join('\n', [.. Enumerable.Repeat("#..............................................#", 8), new string('#', 48)]), column: 20)
    {
        // Both fields change in one assignment, so the time belongs to the hit that was counted
        // last.
        BattleSignals.HeroHit.Listen(_hero, _ => (_hitCount, _lastHitTime) = (_hitCount + 1, World.Time.Now));
        // Bosses would kill a hero of level 1.
        _hero.Object.Add<Healer>(healer => healer.Hero = _hero);
    }

    /// <summary>
    /// Takes only enum values that have a content file named after them in lower case. A new enemy
    /// joins the theories as soon as it has both its enum value and its file; a value without a
    /// file is left out.
    /// </summary>
    public static TheoryData<EnemyIdEnum> Kinds => [.. Enum.GetValues<EnemyIdEnum>().Where(kind =>
        File.Exists(Path.Combine(TestWorld.ContentFolder, "enemy", $"{kind.ToString().ToLowerInvariant()}.xml")))];

    /// <summary>
    /// Each skill has to hit a hero at its usual range. However it ends, the hero must be free, upright and on the
    /// ground afterwards.
    /// </summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void SkillsHitHeroAndEndCompletely(EnemyIdEnum kind)
    {
        // Faults are collected and asserted at the end, so that one run names every failing pair
        // of skill and ending instead of stopping at the first.
        var faults = new List<string>();
        var startPosition = _hero.Transform.Position;
        // The enemy spawned here serves to list the slots. Several skills can share a slot, and
        // Distinct keeps such a slot from being run twice.
        foreach (var skill in SpawnEnemy(kind, 3).Skills.Select(skill => skill.Slot).Distinct())
            foreach (var end in Enum.GetValues<SkillEnd>())
            {
                // The previous round may have thrown the hero elsewhere, which would change the
                // cast distance, and its hits would make a harmless skill look like one that
                // works.
                _hero.SetPosition(startPosition);
                _hitCount = 0;
                var enemy = SpawnEnemy(kind, GetCastDistance(kind, skill));
                // A slot that yields no skill, or a skill without a table row, is passed over.
                // Otherwise the pattern also binds the row for the damage check below.
                if (enemy.GetSkill(skill) is not { Info: { } info }) continue;
                // SpawnEnemy leaves the enemy facing the hero, so for a backwards skill it has to
                // turn its back to him first.
                if (enemy.GetSkill(skill)!.IsBackwards) enemy.TurnRound();
                enemy.Cast(enemy.GetSkill(skill)!);
                if (end == SkillEnd.Completed) _world.StepUntil(() => enemy.CurrentSkill is null);
                else
                {
                    // Fifty steps let the skill get under way, so that the death or knockback
                    // interrupts it instead of preventing it.
                    _world.Step(50);
                    if (end == SkillEnd.Killed) enemy.OnDead(default);
                    else enemy.HitReaction.KnockBack(HitWeight.Heavy, pushesLeft: false);
                }
                _world.Step(RecoveryFrames);
                // Damaging areas on the ground may outlast the skill, and make the hero flinch.
                _world.StepUntil(() => World.Time.Now - _lastHitTime > 1);
                if (enemy.CurrentSkill is not null) faults.Add($"{skill} {end}: it goes on");
                // Only a completed skill must have hit, because an interruption may come before
                // the blow. Skills without damage rows are exempt.
                if (end == SkillEnd.Completed && info.Damages.Count > 0 && _hitCount == 0) faults.Add($"{skill}: hurts nobody");
                faults.AddRange(FindRestrictions().Select(restriction => $"{skill} {end}: the hero is still {restriction}"));
                // A skill that gives its own enemy one of these statuses has to take it back, both
                // when it completes and when a knockback cuts it short. A killed enemy is not
                // asked for this.
                if (end != SkillEnd.Killed && enemy.Statuses.Has(UnitStatus.HitImmune | UnitStatus.Invulnerable | UnitStatus.Immovable | UnitStatus.Weightless))
                    faults.Add($"{skill} {end}: something holds it");
                // Takes the enemy out of the arena before the next round, so that its hits and its
                // body don't mix with those of the next one.
                enemy.ReturnToPool();
            }
        Assert.Empty(faults);
    }

    /// <summary>Each hit has the damage of its row in the skill table, and lands as often as the attack shows it.</summary>
    [Theory]
    [InlineData(EnemyIdEnum.Burner, 1, 4, "1 3 3 3")]
    [InlineData(EnemyIdEnum.Runner, 1, 3.2f, "1")]
    [InlineData(EnemyIdEnum.Scarecrow, 1, 1.5f, "1 2")]
    [InlineData(EnemyIdEnum.Executioner, 2, 3, "2 2 2")]
    [InlineData(EnemyIdEnum.BossTowerPhysic, 2, 2.7f, "2")]
    [InlineData(EnemyIdEnum.BossTowerPhysic, 2, 3.5f, "2")]
    [InlineData(EnemyIdEnum.BossTowerMagic, 4, 0.5f, "")]
    [InlineData(EnemyIdEnum.BossTowerMagic, 4, 3, "4")]
    [InlineData(EnemyIdEnum.BossTowerThanatosPhase2, 8, 3, "8 10 10 10")]
    public void HitsFollowSkillTable(EnemyIdEnum kind, int slot, float distance, string expected)
    {
        // Collects the damage row of each hit in the order of landing. For the Burner at distance
        // 4, "1 3 3 3" means one hit from row 1 followed by three from row 3, so a wrong row,
        // count or order fails.
        var rows = new List<int>();
        _hero.CombatEvents.Subscribe(CharacterEventType.OnTakeHitAttack, (_, damage) => rows.Add(damage!.SourceHit.SourceHitbox!.DamageIndex));
        var enemy = SpawnEnemy(kind, distance);
        enemy.Cast(enemy.GetSkill(slot)!);
        _world.StepUntil(() => enemy.CurrentSkill is null);
        // The waiting goes on after the skill has ended, so that late hits, such as those of
        // projectiles or burning ground, are recorded too.
        _world.Step(RecoveryFrames);
        Assert.Equal(expected, string.Join(' ', rows));
    }

    /// <summary>These attacks turn to a hero who has dashed past the enemy, before they continue. Some are only used in the second form.</summary>
    [Theory]
    [InlineData(EnemyIdEnum.BossTowerPhysic, 1, 6)]
    [InlineData(EnemyIdEnum.BossTowerPhysic, 2, 6)]
    [InlineData(EnemyIdEnum.BossTowerPhysic, 4, 6)]
    [InlineData(EnemyIdEnum.BossTowerThanatosGhost, 1, -1)]
    [InlineData(EnemyIdEnum.Flyer, 0, -1)]
    [InlineData(EnemyIdEnum.Runner, 1, -1)]
    [InlineData(EnemyIdEnum.RasDescendent, 3, -1)]
    [InlineData(EnemyIdEnum.Banshee, 1, -1)]
    [InlineData(EnemyIdEnum.Mage, 1, -1)]
    [InlineData(EnemyIdEnum.Freezer, 0, -1)]
    [InlineData(EnemyIdEnum.Lamia, 2, -1)]
    public void EnemyTurnsDuringAttack(EnemyIdEnum kind, int slot, int formChangeSlot)
    {
        var enemy = SpawnEnemy(kind, 3);
        // If GetSkill finds nothing for formChangeSlot, no form change is cast and the wait below
        // ends at once. Otherwise the form change has to finish first, so that the attack is cast
        // in the second form.
        if (enemy.GetSkill(formChangeSlot) is { } formChange) enemy.Cast(formChange);
        _world.StepUntil(() => enemy.CurrentSkill is null);
        enemy.Cast(enemy.GetSkill(slot)!);
        // The enemy stands on the hero's right and faces left. Putting the hero 4 to the right of
        // it places him behind its back, so facing right after 70 steps proves that it has turned.
        _hero.SetPosition(enemy.Transform.Position + new Vector3(4, 0, 0));
        _world.Step(70);
        Assert.False(enemy.State.IsFacingLeft);
    }

    /// <summary>The second slash of Sword and Thanatos, and the wave of an elite Sword.</summary>
    [Theory]
    [InlineData(EnemyIdEnum.Sword, 0, 60, 2)]
    [InlineData(EnemyIdEnum.Sword, 2, 20, 1)]
    [InlineData(EnemyIdEnum.BossTowerThanatos, 0, 20, 1)]
    [InlineData(EnemyIdEnum.BossTowerThanatosPhase2, 0, 20, 1)]
    public void EnemyStrikesHeroWhoHasDashedPastIt(EnemyIdEnum kind, int slot, int framesBeforeDash, int expectedHits)
    {
        var enemy = SpawnEnemy(kind, 2);
        // Sets the chance of the first step to 1, so that the outcome doesn't depend on luck.
        enemy.GetSkill(slot)!.Steps[0].Chance = 1;
        enemy.Cast(enemy.GetSkill(slot)!);
        _world.Step(framesBeforeDash);
        _hero.SetPosition(enemy.Transform.Position + new Vector3(3, 0, 0));
        _world.StepUntil(() => enemy.CurrentSkill is null);
        // The total covers hits before and after the move. Sword's slot 0 with 60 steps before the
        // dash has to reach 2, whereas the cases with 20 steps have to reach 1.
        Assert.Equal(expectedHits, _hitCount);
    }

    /// <summary>The hit throws the hero out of the light. It has to be over when the hero falls back into it.</summary>
    [Fact]
    public void NumeasGazeHitsJumpingHeroOnce()
    {
        var boss = SpawnEnemy(EnemyIdEnum.BossTowerMagic, 3);
        boss.Cast(boss.GetSkill(4)!);
        _world.Step(20);
        _world.Press(Key.Space, 20);
        _world.StepUntil(() => boss.CurrentSkill is null);
        // Exactly one hit is demanded, so the test also fails if the jump carries the hero clear
        // of the gaze.
        Assert.Equal(1, _hitCount);
    }

    /// <summary>A hit can throw a jumping hero out of the ray for 0.22 seconds. The ray has to be over by then.</summary>
    [Fact]
    public void RayOfThanatosHitsHeroOnce()
    {
        // The tuple is evaluated from left to right, so the position is read after the steps that
        // SpawnEnemy takes.
        var (boss, position) = (SpawnEnemy(EnemyIdEnum.BossTowerThanatosPhase2, 6), _hero.Transform.Position);
        // Plays the ray's effect directly on the hero instead of casting the skill, which fixes
        // the place and the moment. The runner of skill 9 then gives its damage the boss as owner.
        boss.GetSkill(9)!.Runner.SetDamageOwner(BattleFx.Instance.Play("effects/enemy/thanatos_beam_down", _hero.Position2D));
        _world.StepUntil(() => _hitCount > 0);
        _hero.SetPosition(position + new Vector3(-5, 0, 0));
        // At 60 steps a second, 13 steps make 0.217 seconds, the time that a hit can keep the hero
        // out of the ray. The 40 steps after his return would reveal a second hit.
        _world.Step(13);
        _hero.SetPosition(position);
        _world.Step(40);
        Assert.Equal(1, _hitCount);
    }

    /// <summary>She turns only once to a hero behind her, even if her staff reaches beyond the hero.</summary>
    [Fact]
    public void AimingWitchFacesHero()
    {
        var witch = SpawnEnemy(EnemyIdEnum.Witch, 4);
        witch.Cast(witch.GetSkill(0)!);
        _world.Step(12);
        _hero.SetPosition(witch.Transform.Position + new Vector3(1, 0, 0));
        // Checks after each step instead of once at the end, so that turning back for even a
        // single frame fails. The first check comes one step after the hero has moved, so she has
        // to have turned by then.
        for (var i = 0; i < 20; i++)
        {
            _world.Step();
            Assert.False(witch.State.IsFacingLeft);
        }
    }

    /// <summary>The safe area between the rays is as wide as the distance that Thanatos keeps from a hero who stands close to him.</summary>
    [Fact]
    public void RaysOnBothSidesSpareHeroNextToThanatos()
    {
        var boss = SpawnEnemy(EnemyIdEnum.BossTowerThanatosPhase2, 0.5f);
        // Gives the movement update time to bring about the distance between the two before the
        // rays start at the boss's position.
        _world.Step(60);
        boss.GetSkill(9)!.Runner.SetDamageOwner(BattleFx.Instance.Play("effects/enemy/thanatos_beam_sides", boss.Position2D));
        _world.Step(90);
        Assert.Equal(0, _hitCount);
        // This second run is the counterproof. The effect is centred 3 to the right of the hero,
        // which puts him under one of the rays, and the hit shows that the zero above isn't due to
        // a harmless effect.
        boss.GetSkill(9)!.Runner.SetDamageOwner(BattleFx.Instance.Play("effects/enemy/thanatos_beam_sides", _hero.Position2D + new Vector2(3, 0)));
        _world.Step(90);
        Assert.Equal(1, _hitCount);
    }

    /// <summary>A Hell Dog's fire doesn't end in the ledge on which the hero stands. Attacks of elites don't pass over a hero below them.</summary>
    [Theory]
    [InlineData(EnemyIdEnum.HellDog, 0, 5, 2)]
    [InlineData(EnemyIdEnum.Executioner, 1, 2.5f, -0.8f)]
    [InlineData(EnemyIdEnum.SerpentSoldier, 0, 3, -0.8f)]
    [InlineData(EnemyIdEnum.Centaur, 0, 3, -1.2f)]
    public void AttackReachesHeroOnOtherLevel(EnemyIdEnum kind, int slot, float distance, float heroHeight)
    {
        // The sign decides who stands higher. A positive height puts the ledge under the hero, as
        // with 2 for the Hell Dog; a negative one puts it at the enemy's place, as with -0.8 at
        // distance 2.5 for the Executioner. The offset of half the height makes the box rest on
        // the ground.
        var ledgeHeight = MathF.Abs(heroHeight);
        Template.FromText($"""<object layer="Ground" tag="ground"><BoxCollider size="2 {ledgeHeight}" offset="0 {ledgeHeight / 2}" /></object>""")
            .Create(_hero.Transform.Position + new Vector3(heroHeight > 0 ? 0 : distance, 0, 0), Quaternion.Identity);
        // A ledge created at the hero's place encloses him. He has to be lifted out before
        // SpawnEnemy, which takes his position as its origin and steps the world.
        _hero.Movement.LiftOutOfGround();
        var enemy = SpawnEnemy(kind, distance);
        enemy.Cast(enemy.GetSkill(slot)!);
        // Stops at the first hit or, if the attack misses, at the end of the skill.
        _world.StepUntil(() => _hitCount > 0 || enemy.CurrentSkill is null);
        Assert.Equal(1, _hitCount);
    }

    /// <summary>A hero who jumps when the attack begins lands in the fire.</summary>
    [Fact]
    public void FireOfHellDogFliesAlongGround()
    {
        var dog = SpawnEnemy(EnemyIdEnum.HellDog, 5);
        _world.Press(Key.Space, 12);
        dog.Cast(dog.GetSkill(0)!);
        _world.StepUntil(() => dog.CurrentSkill is null);
        Assert.Equal(1, _hitCount);
    }

    /// <summary>A Scarecrow whose thrust has missed goes on with an empty fork, and can be attacked.</summary>
    [Fact]
    public void ScarecrowThrowsOnlyAfterHit()
    {
        var enemy = SpawnEnemy(EnemyIdEnum.Scarecrow, 1.5f);
        // HitsFollowSkillTable shows that this skill hits with rows 1 and 2 from the same
        // distance. Immunity during the first 60 steps makes the thrust miss; after that the hero
        // can be hit again, so a count of zero means that no throw followed.
        _hero.Statuses.Request("test", UnitStatus.HitImmune);
        enemy.Cast(enemy.GetSkill(1)!);
        _world.Step(60);
        _hero.Statuses.Release("test");
        _world.StepUntil(() => enemy.CurrentSkill is null);
        Assert.Equal(0, _hitCount);
    }

    /// <summary>
    /// Without its animation event, an attack has no effect. Several actions of a type need one event each. Without its
    /// skeleton part, a projectile starts at the feet.
    /// </summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void SkeletonsContainEventsAndPartsOfSkills(EnemyIdEnum kind)
    {
        var enemy = SpawnEnemy(kind, 6);
        var skeleton = enemy.SkeletonAnimation;
        // The query pairs each action with the names that its skeleton lacks. It runs only when
        // the assertion below enumerates it, and that drops the entries with nothing missing.
        var missingNames = from skill in enemy.Skills
                    from step in skill.Steps
                    from action in step.Actions
                    // Some events exist only in the animations of the second phase.
                    let events = skeleton.Data!.Events(step.Animation).Concat(skeleton.Data.Events($"{step.Animation}_phase2"))
                        .Select(animationEvent => animationEvent.Name)
                    let part = action switch { Shot shot => shot.SkeletonPart, Grab grab => grab.SkeletonPart, Hazard hazard => hazard.SkeletonPart,
                        AimLine aimLine => aimLine.SkeletonPart, _ => "" }
                    // An event is missing if there are no more of that name than earlier actions
                    // that use it up. For the third shot with the same event, CountPrevious gives
                    // 2, so three events are needed. A simultaneous action or a looping step needs
                    // just one. The names excluded by the pattern aren't looked up at all.
                    select (Action: $"{step.Animation}: {action.GetType().Name}", Missing: (string[])
                    [
                        .. new[] { action.StartEvent }.Where(eventName => eventName is not ("" or "hit" or OffscreenCharge.PassStartEvent)
                            && events.Count(name => name == eventName) <= (action.IsSimultaneous || step.LoopSeconds != 0 ? 0 : CountPrevious(step, action))),
                        .. new[] { part }.Where(name => name != "" && skeleton.Part(name) is null),
                    ]);
        Assert.Empty(missingNames.Where(entry => entry.Missing.Length > 0).Select(entry => $"{entry.Action} {string.Join(", ", entry.Missing)}"));

        // Counts the actions before this one in the step that have the same type and start event.
        // Simultaneous ones are left out, since they share an event instead of using one up.
        static int CountPrevious(AttackStep step, AttackAction action) => step.Actions.TakeWhile(other => other != action)
            .Count(other => !other.IsSimultaneous && other.StartEvent == action.StartEvent && other.GetType() == action.GetType());
    }

    /// <summary>However the enemy's skill is interrupted, the hero has to end up free, upright, on the ground and vulnerable.</summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void HeroRecoversWhenSkillIsInterrupted(EnemyIdEnum kind)
    {
        var faults = new List<string>();
        var startPosition = _hero.Transform.Position;
        foreach (var slot in SpawnEnemy(kind, 3).Skills.Select(skill => skill.Slot).Distinct())
            foreach (var interruption in Enum.GetValues<Interruption>())
            {
                _hero.SetPosition(startPosition);
                var enemy = SpawnEnemy(kind, GetCastDistance(kind, slot));
                // Without a table row, no interruption could be tested for this slot, so the loop
                // over the interruptions is left and the next slot follows.
                if (enemy.GetSkill(slot) is not { Info: not null } skill) break;
                enemy.Cast(skill);
                // Waits for the moment when the skill has a hold on the hero, since an
                // interruption is most likely to leave him stuck then. The end of the skill stops
                // the wait for skills that never restrain him.
                _world.StepUntil(() => _hero.IsStunnedOrGrabbed || _hero.HitReaction.IsKnockedOffFeet || enemy.CurrentSkill is null);
                // Stored because the interruption and the steps after it change the hero's state,
                // while the decision to break is made later.
                var isRestrained = _hero.IsStunnedOrGrabbed || _hero.HitReaction.IsKnockedOffFeet;
                if (isRestrained) InterruptSkill(interruption, enemy);
                if (_hero.EffectManager.HasEffect(EffectId.Grabbed)) faults.Add($"{slot} {interruption}: the hero hangs in nobody's hand");
                // After EnemyRemoved the enemy is already back in the pool, and it must not be
                // returned twice.
                if (enemy.Object.IsActive) enemy.ReturnToPool();
                // A skill that didn't restrain the hero offers nothing to interrupt, so the other
                // interruptions are skipped. This comes after the return to the pool, so that the
                // enemy doesn't stay behind.
                if (!isRestrained) break;
                _world.Step(RecoveryFrames);
                faults.AddRange(FindRestrictions().Select(restriction => $"{slot} {interruption}: the hero is still {restriction}"));
            }
        Assert.Empty(faults);
    }

    /// <summary>Inside a wall, no ground would support the enemy.</summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void EnemyDoesNotTurnIntoWall(EnemyIdEnum kind)
    {
        var enemy = SpawnEnemy(kind, 3);
        // Both facings are tried, because a body that isn't centred on its origin may fit beside a
        // wall one way and reach into it after turning.
        foreach (var facesLeft in (bool[])[true, false])
        {
            enemy.SetFacingLeft(facesLeft);
            enemy.Movement.MoveWithCollisions(new Vector2(99, 0));
            enemy.TurnRound();
            Assert.False(enemy.Movement.OverlapsGround);
        }
    }

    /// <summary>Only one death counts towards victory, including further phases, clones and minions. Each death is reported once.</summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void EnemyCountsOnceTowardsVictory(EnemyIdEnum kind)
    {
        // The deaths carry the unit's Guid besides the unit itself, because a pooled object can
        // die several times in different lives, and those must not pass for one death reported
        // twice.
        var (alive, deaths) = (new List<EnemyController>(), new List<(EnemyController Unit, Guid Life, bool Counts)>());
        BattleSignals.EnemySpawned.Listen(_hero, alive.Add);
        BattleSignals.EnemyKilled.Listen(_hero, dead => deaths.Add((dead, dead.UnitGuid, !dead.IsOptional)));
        _hero.Statuses.Request("test", UnitStatus.HitImmune);
        // The listener collects the enemies that the signal announces, such as minions and later
        // phases. The first enemy is added by hand and stays at index 0, on which the loop below
        // relies.
        alive.Add(SpawnEnemy(kind, 4));
        foreach (var skill in alive[0].Skills.Where(skill => skill.Steps.Exists(step => step.Actions.Exists(action => action is SummonMinions))))
        {
            alive[0].Cast(skill);
            _world.StepUntil(() => alive[0].CurrentSkill is null);
        }
        // An index is needed here: a death can spawn a further phase, which the listener appends
        // to this list during the loop. A foreach would throw then, and the new enemy has to be
        // killed as well.
        for (var i = 0; i < alive.Count; i++)
        {
            // Some may have died already, for instance together with their summoner, and a second
            // OnDead would falsify the number of reports.
            if (!alive[i].State.IsDead) alive[i].OnDead(default);
            _world.Step(150);
        }
        // With a boss and two minions, all three numbers have to be 3. Fewer distinct deaths mean
        // that one went unreported; a larger plain count means that one was reported twice.
        Assert.Equal(alive.Count, deaths.Distinct().Count());
        Assert.Equal(alive.Count, deaths.Count);
        Assert.Single(deaths, death => death.Counts);
    }

    /// <summary>An enemy from the pool must be in the same state each time. Each of its deaths is reported once.</summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void PooledEnemyRespawnsInInitialState(EnemyIdEnum kind)
    {
        var deaths = new List<EnemyController>();
        BattleSignals.EnemyKilled.Listen(_hero, deaths.Add);
        _hero.Statuses.Request("test", UnitStatus.HitImmune);
        var (initialState, initialAppearance) = ("", "");
        // The rounds leave different traces for the next spawn: even ones cast a skill, the fifth
        // puts the enemy to sleep, and the ninth removes it after 5 steps instead of 70.
        for (var spawnCount = 1; spawnCount <= 10; spawnCount++)
        {
            var enemy = SpawnEnemy(kind, 6);
            // Puts the values that a previous life could have changed into one text, so that a
            // failed comparison shows which of them differs. It is taken before any cast.
            var state =
                $"{enemy.Stats.Health.Fraction} {enemy.Stats.MoveSpeed.Value} {enemy.IsFlyingCharacter} {enemy.State.IsGrounded} "
                    + $"{enemy.Transform.LocalScale} {enemy.SkeletonAnimation.Glow} {enemy.SkeletonAnimation.TimeScale} "
                    + $"{enemy.Animator.FormSuffix} {enemy.CanTakeHits} {enemy.IsOptional} "
                    + string.Join(',', enemy.Skills.Select(skill => enemy.GetSkill(skill.Slot)?.CanCast()));
            if (spawnCount == 1) initialState = state;
            Assert.Equal(initialState, state);
            if (spawnCount % 2 == 0 && enemy.Skills is [var skill, ..]) enemy.Cast(skill);
            _world.Step(20);
            if (spawnCount == 1) initialAppearance = Appearance.Describe(enemy.Object);
            // Only odd rounds are compared, since a skill cast in an even round changes the
            // appearance by itself. Round 3 thus shows what the skill of round 2 has left behind.
            if (spawnCount % 2 == 1) Assert.Equal(initialAppearance, Appearance.Describe(enemy.Object));
            if (spawnCount == 5) enemy.FallAsleep();
            enemy.OnDead(default);
            // One enemy is removed during its death animation.
            _world.Step(spawnCount == 9 ? 5 : 70);
            enemy.ReturnToPool();
            // The number can match only if the pool hands out the same object each time, so this
            // checks both the reuse and the single report of each death.
            Assert.Equal(spawnCount, deaths.Count(dead => dead == enemy));
        }
    }

    /// <summary>Minions that outlive their summoner don't keep the next enemy of its kind from summoning.</summary>
    [Theory]
    [InlineData(EnemyIdEnum.BellRinger, 1)]
    [InlineData(EnemyIdEnum.Mage, 2)]
    public void PooledEnemySummonsAgain(EnemyIdEnum kind, int slot)
    {
        var enemy = SpawnEnemy(kind, 6);
        Assert.True(enemy.GetSkill(slot)!.CanCast());
        for (var i = 0; i < 2; i++)
        {
            enemy.Cast(enemy.GetSkill(slot)!);
            _world.StepUntil(() => enemy.CurrentSkill is null);
        }
        // Only the summoner dies here. Its minions are left in the arena, so the enemy spawned
        // next starts while they still exist.
        enemy.OnDead(default);
        enemy.ReturnToPool();
        Assert.True(SpawnEnemy(kind, 6).GetSkill(slot)!.CanCast());
    }

    /// <summary>An enemy that was knocked into a hole has never landed. The next one from the pool must not wait for a landing when it dies.</summary>
    [Fact]
    public void CorpseDisappearsAfterPreviousFallIntoHole()
    {
        var enemy = SpawnEnemy(EnemyIdEnum.Sword, 6);
        enemy.HitReaction.KnockBack(HitWeight.Heavy, pushesLeft: false);
        // Five steps are too few for a landing, so the enemy dies and returns to the pool while
        // still in the air.
        _world.Step(5);
        enemy.OnDead(default);
        enemy.ReturnToPool();
        // The result isn't needed: the pool is expected to hand out the object just returned, so
        // the variable enemy now stands for its next life.
        SpawnEnemy(EnemyIdEnum.Sword, 6);
        enemy.Animator.PlayRun();
        _world.Step(20);
        enemy.OnDead(default);
        _world.Step(400);
        Assert.False(enemy.Object.IsActive);
    }

    /// <summary>
    /// The enemy faces the hero after spawning, so the first hit meets the guard and costs no
    /// health. Turned to the right, it is hit in the back and has to lose some.
    /// </summary>
    [Theory]
    [InlineData(EnemyIdEnum.ArmoredSoul)]
    [InlineData(EnemyIdEnum.Sword)]
    [InlineData(EnemyIdEnum.Centaur)]
    public void GuardBlocksOnlyFrontalHits(EnemyIdEnum kind)
    {
        var enemy = SpawnEnemy(kind, 2);
        HitEnemy(enemy);
        Assert.Equal(1, enemy.Stats.Health.Fraction);
        // A blocked hit can set off a counterattack, which has to end before the enemy is turned,
        // or it could affect the facing or the second hit.
        enemy.CurrentSkill?.Stop();
        enemy.SetFacingLeft(false);
        HitEnemy(enemy);
        Assert.True(enemy.Stats.Health.Fraction < 1);
    }

    /// <summary>An enemy whose guard is broken is stunned and vulnerable.</summary>
    [Fact]
    public void RepeatedHitsBreakGuard()
    {
        var enemy = SpawnEnemy(EnemyIdEnum.ArmoredSoul, 2);
        for (var hitNumber = 1; hitNumber <= 5; hitNumber++)
        {
            // This is checked before each of the five hits, so the guard has to withstand four of
            // them and break at the fifth.
            Assert.False(enemy.IsStunned());
            HitEnemy(enemy);
            _world.Step(12);
        }
        Assert.True(enemy.IsStunned());
        // Compared with the current value and not with 1, because the hits on the guard may have
        // cost some health already.
        var before = enemy.Stats.Health.Fraction;
        HitEnemy(enemy);
        Assert.True(enemy.Stats.Health.Fraction < before);
    }

    /// <summary>The melee counterattack doesn't reach a distant hero.</summary>
    [Theory]
    [InlineData(2, false, 3)]
    [InlineData(6, false, 2)]
    [InlineData(2, true, null)]
    public void EliteCountersBlockedHitUnlessStunned(float distance, bool isStunned, int? expectedSlot)
    {
        var enemy = SpawnEnemy(EnemyIdEnum.Sword, distance);
        enemy.Stats.ReduceEndurance(float.MaxValue);
        enemy.HealthAndEndurance.ReduceHealth(1, default);
        // An empty list replaces the effects that the attack would bring along, so an enemy in the
        // cases without a stun isn't stunned by accident. The other case adds a stun with a
        // duration of 1.
        HitEnemy(enemy, isStunned ? [new EffectData { Values = { [ModifierParam.EffectType] = (int)EffectId.Stun, [ModifierParam.Duration] = 1 } }] : []);
        // Comparing both values at once also makes sure that the enemy is free in the first two
        // cases. There, slot 3 answers a hero at distance 2 and slot 2 one at distance 6.
        Assert.Equal((isStunned, expectedSlot), (enemy.IsStunned(), enemy.CurrentSkill?.Slot));
    }

    /// <summary>
    /// Takes 70 percent of the maximum range, but at least 0.2 more than the minimum and at most 6.
    /// A range of 1 to 5 gives 3.5, and a maximum of 10 gives 6 instead of 7. Math.Clamp throws if
    /// the lower bound exceeds 6, so the minimum range may be 5.8 at most. Without a row, the
    /// distance is 2.
    /// </summary>
    private static float GetCastDistance(EnemyIdEnum kind, int slot) =>
        GameAssetPaths.EnemySkills.Get()!.GetSkill((int)kind, slot, DifficultyLevel.Normal, isElite: true) is { } row
            ? Math.Clamp(row.MaxRange * 0.7f, row.MinRange + 0.2f, 6)
            : 2;

    /// <summary>The Bell Ringer's damage bonus lasts for some seconds after the bell has stopped.</summary>
    [Theory]
    [InlineData(EnemyIdEnum.Sword, StatType.PhysicalDamage)]
    [InlineData(EnemyIdEnum.Bishop, StatType.MagicalDamage)]
    public void BellRingerStrengthensAllies(EnemyIdEnum allyKind, StatType damage)
    {
        var (ringer, ally) = (SpawnEnemy(EnemyIdEnum.BellRinger, 4), SpawnEnemy(allyKind, 7));
        // Read before the bell is rung, since both later comparisons need the value without the
        // bonus: first 1.3 times as much, then the same again.
        var initialDamage = ally.Stats.StatCollection.GetValue(damage);
        ringer.Cast(ringer.GetSkill(1)!);
        _world.StepUntil(() => ringer.CurrentSkill is null);
        Assert.Equal(1.3f * initialDamage, ally.Stats.StatCollection.GetValue(damage), 0.1f);
        // With the ringer dead, nothing can renew the bonus, so it has to run out within the 320
        // steps.
        ringer.OnDead(default);
        _world.Step(320);
        Assert.Equal(initialDamage, ally.Stats.StatCollection.GetValue(damage), 0.1f);
    }

    /// <summary>The number of living minions never exceeds the value in the skill table.</summary>
    [Fact]
    public void BossReplacesOnlyDeadMinions()
    {
        var (boss, minions) = (SpawnEnemy(EnemyIdEnum.Vorazul, 14), new List<EnemyController>());
        // Registered after the boss has been spawned, so the list contains only what appears
        // later. It keeps dead minions too and therefore counts all that were ever summoned.
        BattleSignals.EnemySpawned.Listen(_hero, minions.Add);
        _hero.Statuses.Request("test", UnitStatus.HitImmune);
        Summon();
        var maxMinions = boss.GetSkill(2)!.Info!.MinionCount;
        Assert.Equal(maxMinions, minions.Count);
        minions[0].OnDead(default);
        Summon();
        // If the table allows 3, the first cast brings the total to 3. After one death, the second
        // cast may replace just that one, which makes 4.
        Assert.Equal(maxMinions + 1, minions.Count);

        void Summon()
        {
            boss.Cast(boss.GetSkill(2)!);
            _world.StepUntil(() => boss.CurrentSkill is null);
        }
    }

    /// <summary>Oremus turns into his second form when he dies.</summary>
    [Fact]
    public void SecondFormDealsMoreDamage()
    {
        var (firstForm, secondForm) = (SpawnEnemy(EnemyIdEnum.Boss4, 6), default(EnemyController));
        BattleSignals.EnemySpawned.Listen(_hero, enemy => secondForm = enemy);
        var initialDamage = firstForm.Stats.StatCollection.GetValue(StatType.PhysicalDamage);
        firstForm.OnDead(default);
        // No step lies between the death and this line, so OnDead itself has to spawn the second
        // form. Otherwise the variable would still be null here.
        Assert.Equal(1.15f * initialDamage, secondForm!.Stats.StatCollection.GetValue(StatType.PhysicalDamage), 0.1f);
    }

    /// <summary>The second mode unlocks an attack at close range, and ends when the hero moves away.</summary>
    [Fact]
    public void RepeatedHitsActivateSecondMode()
    {
        var enemy = SpawnEnemy(EnemyIdEnum.BigGuy, 2);
        var (groundPound, startPosition) = (enemy.GetSkill(3)!, _hero.Transform.Position);
        Assert.False(groundPound.CanCast());
        // Runs once more than the threshold, so a threshold of 5 gives six hits. Full health is
        // restored before each one, or the enemy could die before the mode changes.
        for (var hit = 0; hit <= enemy.SecondMode!.HitThreshold; hit++)
        {
            enemy.ReviveWithFullHealth();
            HitEnemy(enemy);
        }
        _world.StepUntil(() => !enemy.IsStunned());
        // EnemyMover runs only the fixed update, so the update that decides on the mode has to be
        // called by hand, here and after the hero has moved away.
        enemy.UpdateCharacter();
        Assert.True(enemy.SecondMode.IsActive && groundPound.CanCast());
        // The update may have started a skill, and a running one could by itself keep the ground
        // pound from being castable.
        enemy.CurrentSkill?.Stop();
        _hero.SetPosition(startPosition - new Vector3(8, 0, 0));
        enemy.UpdateCharacter();
        Assert.False(groundPound.CanCast());
    }

    /// <summary>
    /// The skill has to stay locked until all projectiles are in orbit. The throw then uses up the
    /// set, and each of the three hits the hero.
    /// </summary>
    [Fact]
    public void FreezerThrowsOnlyFullSetOfProjectiles()
    {
        var enemy = SpawnEnemy(EnemyIdEnum.Freezer, 5);
        var (throwSkill, projectiles) = (enemy.GetSkill(0)!, enemy.Object.GetInChildren<OrbitingProjectiles>()!);
        Assert.False(throwSkill.CanCast());
        _world.StepUntil(() => projectiles.IsFull);
        Assert.True(throwSkill.CanCast());
        enemy.Cast(throwSkill);
        _world.StepUntil(() => enemy.CurrentSkill is null);
        Assert.Equal((false, 3), (projectiles.IsFull, _hitCount));
    }

    /// <summary>The witch escapes even if there is a wall close behind her.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(23)]
    public void WeakenedWitchEscapesAfterHit(float distance)
    {
        var witch = SpawnEnemy(EnemyIdEnum.Witch, distance);
        // At full health a hit must not trigger the escape. This shows that the later one is due
        // to the lost health.
        HitEnemy(witch);
        Assert.Null(witch.CurrentSkill);
        witch.HealthAndEndurance.ReduceHealth(witch.Stats.Health.Max * 0.6f, default);
        var startPosition = witch.Position2D.X;
        HitEnemy(witch);
        Assert.Equal(3, witch.CurrentSkill?.Slot);
        Assert.True(witch.IsCCImmune);
        _world.StepUntil(() => witch.CurrentSkill is null);
        // The distance is taken without its sign, because she may escape to either side. At
        // distance 23 the wall behind her leaves little room there.
        Assert.InRange(MathF.Abs(witch.Position2D.X - startPosition), 3, 8.5f);
    }

    /// <summary>Elite Crawlers are larger and need more space for the leap.</summary>
    [Theory]
    [InlineData(false, 6, false)]
    [InlineData(false, 8, true)]
    [InlineData(true, 8, false)]
    [InlineData(true, 12, true)]
    public void CrawlerLeapsOnlyWithEnoughSpaceAhead(bool isElite, float distanceToWall, bool leaps)
    {
        var crawler = SpawnEnemy(EnemyIdEnum.Crawler, 5);
        crawler.SetStatLevel(1, isElite);
        // SpawnEnemy has already made the Crawler an elite, so the level is set again and OnSpawn
        // repeated for the wanted variant, before the space is measured.
        crawler.OnSpawn();
        // Places the Crawler by its distance from the left wall and lets it face that wall. At
        // distance 8, a normal one has enough room and an elite one doesn't.
        crawler.SetPosition(new Vector3(Terrain.FindWalls(_hero).Left + distanceToWall, _hero.Position2D.Y, 0));
        crawler.SetFacingLeft(true);
        Assert.Equal(leaps, crawler.GetSkill(1)!.CanCast());
    }

    /// <summary>
    /// After the first hit, the hero is moved out by 5 and back in turn, four times each with 20
    /// steps in between. Returning to the web must not count as a new hit.
    /// </summary>
    [Fact]
    public void WebCatchesHeroOnlyOnce()
    {
        var crawler = SpawnEnemy(EnemyIdEnum.Crawler, 5);
        crawler.Cast(crawler.GetSkill(2)!);
        _world.StepUntil(() => _hitCount > 0);
        _hitCount = 0;
        var startPosition = _hero.Transform.Position;
        for (var i = 0; i < 8; i++)
        {
            _hero.SetPosition(startPosition + new Vector3(i % 2 == 0 ? -5 : 0, 0, 0));
            _world.Step(20);
        }
        Assert.Equal(0, _hitCount);
    }

    /// <summary>Lady Midday changes her form once, below half her health.</summary>
    [Fact]
    public void LadyMiddayInterruptsSkillToChangeForm()
    {
        var lady = SpawnEnemy(EnemyIdEnum.LadyMidday, 2);
        var formChange = lady.GetSkill(1)!;
        lady.Cast(lady.GetSkill(0)!);
        _world.Step(10);
        // Taking 60 percent leaves 40, which is below the half. This has to happen before
        // OnHpLost, which reacts to the loss.
        lady.HealthAndEndurance.ReduceHealth(lady.Stats.Health.Max * 0.6f, default);
        lady.OnHpLost(lady.Stats.Health.Max * 0.6f);
        // No step is taken in between, so the form change has to replace the running skill
        // immediately, not wait for its end.
        Assert.Same(formChange, lady.CurrentSkill);
        _world.StepUntil(() => lady.CurrentSkill is null);
        Assert.Equal(("_wild", false), (lady.Animator.FormSuffix, formChange.CanCast()));
    }

    /// <summary>
    /// A freeze has to delay the form change without cancelling it. After the loss of health she
    /// neither moves nor casts for 30 steps, and changes once the freeze is over.
    /// </summary>
    [Fact]
    public void LadyMiddayChangesFormOnlyAfterFreeze()
    {
        // The form change has to come about by itself while the world runs. The local SpawnEnemy
        // isn't used, because its EnemyMover leaves the AI out.
        var lady = HeroBattle.SpawnEnemy(_hero, "ladymidday", _hero.Transform.Position + new Vector3(2, 0, 0), isElite: true);
        _world.StepUntil(() => lady.State.IsGrounded);
        lady.EffectManager.GetOrCreateEffect(EffectId.Freeze, _hero.UnitGuid)!.ApplyEffect(lady, new EffectData { Values = { [ModifierParam.Duration] = 1 } });
        _world.Step(10);
        var startPosition = lady.Position2D;
        lady.HealthAndEndurance.ReduceHealth(lady.Stats.Health.Max * 0.6f, default);
        lady.OnHpLost(lady.Stats.Health.Max * 0.6f);
        _world.Step(30);
        Assert.Equal((startPosition, null), (lady.Position2D, lady.CurrentSkill));
        _world.StepUntil(() => lady.Animator.FormSuffix == "_wild");
    }

    /// <summary>
    /// The Banshee is raised to her hover height first, so that she has a way to drop. She may
    /// drift sideways by 0.3 at most until she lands.
    /// </summary>
    [Fact]
    public void BansheeDropsVertically()
    {
        var banshee = SpawnEnemy(EnemyIdEnum.Banshee, 6);
        banshee.SetPosition(banshee.Transform.Position + new Vector3(0, banshee.HoverHeight, 0));
        var startPosition = banshee.Position2D.X;
        banshee.Cast(banshee.GetSkill(1)!);
        _world.StepUntil(() => banshee.State.IsGrounded);
        Assert.Equal(startPosition, banshee.Position2D.X, 0.3f);
    }

    /// <summary>The Bishop's tentacle emerges where the hero looks, so the player can turn away from it. In a wall, it couldn't be seen.</summary>
    [Theory]
    [InlineData(10, true, -3)]
    [InlineData(10, false, 3)]
    [InlineData(1.5f, true, -0.5f)]
    public void TentacleEmergesInFrontOfHero(float distanceToWall, bool facesLeft, float expectedOffset)
    {
        // The left wall is one cell wide, so the distance counts from its inner face. At 1.5 the
        // usual offset of 3 would end inside the wall; the expected -0.5 keeps the tentacle 1 away
        // from it.
        _hero.SetPosition(_hero.Transform.Position with { X = HeroBattle.CellSize + distanceToWall });
        var bishop = SpawnEnemy(EnemyIdEnum.Bishop, 5);
        _hero.SetFacingLeft(facesLeft);
        bishop.Cast(bishop.GetSkill(1)!);
        var tentacle = WaitForHazard(hazard => hazard.Object.Get<SkeletonEffect>() != null);
        Assert.Equal(expectedOffset, tentacle.Transform.Position.X - _hero.Position2D.X, 0.1f);
    }

    /// <summary>A hero can jump over the quake, also at a wall or on higher ground.</summary>
    [Theory]
    [InlineData(10, 0)]
    [InlineData(3, 0)]
    [InlineData(10, 2)]
    public void QuakeLiesOnTheGround(float distanceToWall, float heightAhead)
    {
        var bellRinger = SpawnEnemy(EnemyIdEnum.BellRinger, 5);
        // The wall lies to the left, where the Bell Ringer faces, and the hero stands 1 in front
        // of him. The block, if there is one, begins 3 ahead of him and is 6 wide, so the hero
        // isn't inside it. The quake has to lie on its top.
        bellRinger.SetPosition(bellRinger.Transform.Position with { X = HeroBattle.CellSize + distanceToWall });
        _hero.SetPosition(_hero.Transform.Position with { X = bellRinger.Position2D.X - 1 });
        if (heightAhead > 0)
            Template.FromText($"""<object layer="Ground" tag="ground"><BoxCollider size="6 {heightAhead}" offset="-6 {heightAhead / 2}" /></object>""")
                .Create(bellRinger.Transform.Position, Quaternion.Identity);
        bellRinger.Cast(bellRinger.GetSkill(0)!);
        Assert.Equal(bellRinger.Position2D.Y + heightAhead, WaitForHazard(hazard => hazard.Name.StartsWith("quake")).Transform.Position.Y, 0.1f);
    }

    /// <summary>
    /// Steps the world until a matching damage area exists and returns the first match. The list
    /// outlives the lambda, so the result of the last search is still there when the wait ends.
    /// </summary>
    private DamageController WaitForHazard(Predicate<DamageController> isExpected)
    {
        var hazards = new List<DamageController>();
        _world.StepUntil(() =>
        {
            World.Scenes.FindAll(hazards);
            return hazards.Exists(isExpected);
        });
        return hazards.Find(isExpected)!;
    }

    /// <summary>
    /// Reads the hero's state at the time of the call and returns words that complete "the hero is
    /// still ...". An empty result means that he is free. He counts as bent when his right axis
    /// rises by more than 0.01, which is a tilt of about 0.6 degrees.
    /// </summary>
    private IEnumerable<string> FindRestrictions()
    {
        (bool IsActive, string Name)[] restrictions =
        [
            (_hero.State.IsDead, "dead"), (_hero.IsStunned(), "stunned"), (_hero.HitReaction.IsKnockedOffFeet, "lying"),
            (!_hero.State.IsGrounded, "in the air"), (!_hero.CanTakeHits, "safe"), (MathF.Abs(_hero.Transform.Right.Y) > 0.01f, "bent"),
            (_hero.Statuses.Has(UnitStatus.Weightless | UnitStatus.Immovable | UnitStatus.InputBlocked | UnitStatus.Rooted), "held"),
        ];
        return restrictions.Where(restriction => restriction.IsActive).Select(restriction => restriction.Name);
    }

    /// <summary>Hits an enemy from the hero's position.</summary>
    private void HitEnemy(EnemyController enemy, List<EffectData>? effects = null)
    {
        // A Walker is spawned for each hit just to supply ordinary damage data. SpawnEnemy steps
        // the world until it stands, so some time passes in each call before the blow lands.
        var attack = SpawnEnemy(EnemyIdEnum.Walker, 8).GetDamage(0);
        // Inactive objects are included, because the hero isn't attacking and his hitbox may be
        // switched off.
        var hitbox = _hero.Object.GetInChildren<DamageController>(includeInactive: true)!;
        hitbox.SetOwner(_hero);
        (attack.Attacker, attack.SourceHitbox, attack.Effects) = (_hero, hitbox, effects ?? attack.Effects);
        // By now the hero is the attacker and his hitbox the source, so guards and counterattacks
        // judge the hit by him and not by the Walker. The Walker's effects remain unless the
        // caller passes a list, even an empty one.
        enemy.HitReceiver.Receive(attack, hitbox);
    }

    /// <summary>
    /// Waits 4 steps so that the hold on the hero is established, carries out the interruption, and
    /// gives both sides another 30 steps to react before the caller looks at the result.
    /// </summary>
    private void InterruptSkill(Interruption interruption, EnemyController enemy)
    {
        _world.Step(4);
        switch (interruption)
        {
            case Interruption.EnemyKilled: enemy.OnDead(default); break;
            case Interruption.EnemyKnockedBack: enemy.HitReaction.KnockBack(HitWeight.Heavy, pushesLeft: false); break;
            case Interruption.EnemyRemoved: enemy.ReturnToPool(); break;
            case Interruption.HeroRevivedLate or Interruption.HeroRevivedEarly:
                _hero.OnDead(Vector3.UnitX);
                // In a battle, everything else stops until the hero is revived.
                _world.Step(interruption == Interruption.HeroRevivedLate ? 60 : 24);
                _hero.Revive();
                break;
            case Interruption.HeroSwitchedOut:
                // Control ends while the hero is still active. After his return he is lifted out
                // of the ground before he enters the battle again, since the arena has gone on
                // without him for 60 steps.
                _hero.EndControl();
                _hero.Object.ActiveSelf = false;
                _world.Step(60);
                _hero.Object.ActiveSelf = true;
                _hero.Movement.LiftOutOfGround();
                _hero.EnterBattle();
                break;
        }
        _world.Step(30);
    }

    /// <summary>Spawns an enemy from the pool that stands on the ground and faces the hero.</summary>
    private EnemyController SpawnEnemy(EnemyIdEnum kind, float distance)
    {
        var enemy = SmartPool.Instance.Spawn<EnemyController>(kind.Template(), _hero.Transform.Position + new Vector3(distance, 0, 0), Quaternion.Identity);
        // As an elite, Ostrane only has the skill of riding through the arena.
        enemy.SetStatLevel(1, isElite: kind != EnemyIdEnum.Ostrane);
        // Has to follow SetStatLevel, so that the spawn already uses the values of the level and
        // the elite rank.
        enemy.OnSpawn();
        // Ends the appearing phase and removes the animations and statuses that come with
        // spawning, so that the enemy can be hit and can cast at once.
        enemy.SetAppearing(false);
        enemy.Animator.ClearTracks();
        enemy.Statuses.Clear();
        enemy.SetFacingLeft(true);
        enemy.Target = _hero;
        // The component stays on a pooled object. A second one would update the movement twice in
        // each step.
        if (enemy.Object.Get<EnemyMover>() == null) enemy.Object.Add<EnemyMover>(enemyMover => enemyMover.Enemy = enemy);
        // Flying enemies may never touch the ground, so they don't have to be waited for.
        _world.StepUntil(() => enemy.State.IsGrounded || enemy.IsFlyingCharacter);
        return enemy;
    }

    /// <summary>
    /// The ways in which SkillsHitHeroAndEndCompletely ends a cast. It runs through all values, and
    /// one without a branch of its own would be treated like KnockedBack.
    /// </summary>
    private enum SkillEnd
    {
        Completed,
        Killed,
        KnockedBack,
    }

    /// <summary>
    /// HeroRecoversWhenSkillIsInterrupted runs through all values. A new one needs its own case in
    /// InterruptSkill, or it would only wait. The late revival follows 60 steps after the death,
    /// the early one 24.
    /// </summary>
    private enum Interruption
    {
        EnemyKilled,
        EnemyKnockedBack,
        EnemyRemoved,
        HeroRevivedLate,
        HeroRevivedEarly,
        HeroSwitchedOut,
    }

    /// <summary>
    /// Restores full health in each frame, so that damage doesn't add up over a test. The hits
    /// themselves are still reported and counted.
    /// </summary>
    private sealed class Healer : SceneComponent
    {
        public PlayerController Hero { get; set; } = null!;

        protected override void OnEveryFrame() => Hero.ReviveWithFullHealth();
    }

    /// <summary>Updates the enemy's movement, but not its AI.</summary>
    private sealed class EnemyMover : SceneComponent
    {
        /// <summary>
        /// Set by the callback passed to Add, so it is null only until then.
        /// </summary>
        public EnemyController Enemy { get; set; } = null!;

        protected override void OnFixedStep() => Enemy.FixedUpdateCharacter();
    }
}
