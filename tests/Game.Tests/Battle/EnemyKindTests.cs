using System.Numerics;

namespace Eightfold.Tests;

/// <summary>All skills of every kind of enemy. The enemies are elites, since those have the most skills.</summary>
public sealed class EnemyKindTests : HeroFight
{
    /// <summary>Frames after which a hero has certainly got up from a knockdown.</summary>
    private const int Recovery = 400;

    private int _hits;
    private double _lastHit;

    public EnemyKindTests()
        : base(string.Join('\n', [.. Enumerable.Repeat("#..............................................#", 8), new string('#', 48)]), column: 20)
    {
        BattleSignals.PlayerTakeHit.Listen(_hero, _ => (_hits, _lastHit) = (_hits + 1, World.Time.Now));
        // Bosses would kill a hero of level 1.
        _hero.Object.Add<Healer>(healer => healer.Hero = _hero);
    }

    public static TheoryData<EnemyIdEnum> Kinds => [.. Enum.GetValues<EnemyIdEnum>().Where(kind =>
        File.Exists(Path.Combine(TestWorld.ContentFolder, "enemy", $"{kind.ToString().ToLowerInvariant()}.xml")))];

    /// <summary>
    /// Each skill has to hit a hero at its usual range. However it ends, the hero must be free, upright and on the
    /// ground afterwards.
    /// </summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void NothingIsLeftOfWhatItDoes(EnemyIdEnum kind)
    {
        var faults = new List<string>();
        var place = _hero.Transform.Position;
        foreach (var skill in Make(kind, 3).Skills.Select(skill => skill.Slot).Distinct())
            foreach (var end in Enum.GetValues<End>())
            {
                _hero.SetPosition(place);
                _hits = 0;
                var enemy = Make(kind, Distance(kind, skill));
                if (enemy.GetSkill(skill) is not { Info: { } info }) continue;
                if (enemy.GetSkill(skill)!.IsBackwards) enemy.ReversePlayerFlip();
                enemy.Cast(enemy.GetSkill(skill)!);
                if (end == End.PlayedOut) _world.StepUntil(() => enemy.CurrentSkill is null);
                else
                {
                    _world.Step(50);
                    if (end == End.Killed) enemy.OnDead(default);
                    else enemy.HitReaction.KnockBack(HitWeight.Heavy, isLeft: false);
                }
                _world.Step(Recovery);
                // Damaging areas on the ground may outlast the skill, and make the hero flinch.
                _world.StepUntil(() => World.Time.Now - _lastHit > 1);
                if (enemy.CurrentSkill is not null) faults.Add($"{skill} {end}: it goes on");
                if (end == End.PlayedOut && info.Damages.Count > 0 && _hits == 0) faults.Add($"{skill}: hurts nobody");
                faults.AddRange(WhatHoldsTheHero().Select(sign => $"{skill} {end}: the hero is still {sign}"));
                if (end != End.Killed && enemy.Statuses.Has(UnitStatus.Immortal | UnitStatus.Unhurtable | UnitStatus.Still | UnitStatus.Weightless))
                    faults.Add($"{skill} {end}: something holds it");
                enemy.DeSpawnSceneObject();
            }
        Assert.Empty(faults);
    }

    /// <summary>Without its animation event, an attack has no effect. Without its skeleton part, a projectile starts at the feet.</summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void WhatItsSkillsNameIsDrawn(EnemyIdEnum kind)
    {
        var enemy = Make(kind, 6);
        var figure = enemy.SkeletonAnimation;
        var named = from skill in enemy.Skills
                    from step in skill.Steps
                    from action in step.Actions
                    // Some events exist only in the animations of the second phase.
                    let events = figure.Data!.Events(step.Animation).Concat(figure.Data.Events($"{step.Animation}_phase2")).Select(happening => happening.Name)
                    let part = action switch { Shot shot => shot.SkeletonPart, Grab grip => grip.SkeletonPart, Hazard hazard => hazard.SkeletonPart,
                        AimLine trace => trace.SkeletonPart, _ => "" }
                    select (Action: $"{step.Animation}: {action.GetType().Name}", Missing: (string[])
                    [
                        .. new[] { action.StartEvent }.Where(moment => moment is not ("" or "hit" or OffscreenCharge.PassStartEvent) && !events.Contains(moment)),
                        .. new[] { part }.Where(name => name != "" && figure.Part(name) is null),
                    ]);
        Assert.Empty(named.Where(one => one.Missing.Length > 0).Select(one => $"{one.Action} {string.Join(", ", one.Missing)}"));
    }

    /// <summary>However the enemy's skill is interrupted, the hero has to end up free, upright, on the ground and vulnerable.</summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void WhoeverIsHeldGetsFree(EnemyIdEnum kind)
    {
        var faults = new List<string>();
        var place = _hero.Transform.Position;
        foreach (var slot in Make(kind, 3).Skills.Select(skill => skill.Slot).Distinct())
            foreach (var rescue in Enum.GetValues<Rescue>())
            {
                _hero.SetPosition(place);
                var enemy = Make(kind, Distance(kind, slot));
                if (enemy.GetSkill(slot) is not { Info: not null } skill) break;
                enemy.Cast(skill);
                _world.StepUntil(() => _hero.IsReceivedCC || _hero.HitReaction.IsDown || enemy.CurrentSkill is null);
                var isHeld = _hero.IsReceivedCC || _hero.HitReaction.IsDown;
                if (isHeld) Free(rescue, enemy);
                if (_hero.EffectManager.HaveEffect(EffectId.Grabbed)) faults.Add($"{slot} {rescue}: the hero hangs in nobody's hand");
                if (enemy.Object.IsActive) enemy.DeSpawnSceneObject();
                if (!isHeld) break;
                _world.Step(Recovery);
                faults.AddRange(WhatHoldsTheHero().Select(sign => $"{slot} {rescue}: the hero is still {sign}"));
            }
        Assert.Empty(faults);
    }

    /// <summary>Inside a wall, no ground would support the enemy.</summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void NobodyTurnsIntoAWall(EnemyIdEnum kind)
    {
        var enemy = Make(kind, 3);
        foreach (var looksLeft in (bool[])[true, false])
        {
            enemy.SetPlayerFlip(looksLeft);
            enemy.Movement.MoveWithCollisions(new Vector2(99, 0));
            enemy.ReversePlayerFlip();
            Assert.False(enemy.Movement.OverlapsGround);
        }
    }

    /// <summary>Only one death counts towards victory, including further phases, clones and minions. Each death is reported once.</summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void EachCountsOnce(EnemyIdEnum kind)
    {
        var (alive, deaths) = (new List<EnemyController>(), new List<(EnemyController Unit, Guid Life, bool Counts)>());
        BattleSignals.SpawnEnemy.Listen(_hero, alive.Add);
        BattleSignals.KillEnemy.Listen(_hero, dead => deaths.Add((dead, dead.UnitGuid, !dead.DontCountDie)));
        _hero.Statuses.Request("test", UnitStatus.Immortal);
        alive.Add(Make(kind, 4));
        foreach (var skill in alive[0].Skills.Where(skill => skill.Steps.Exists(step => step.Actions.Exists(cue => cue is SummonMinions))))
        {
            alive[0].Cast(skill);
            _world.StepUntil(() => alive[0].CurrentSkill is null);
        }
        for (var i = 0; i < alive.Count; i++)
        {
            if (!alive[i].State.IsDead) alive[i].OnDead(default);
            _world.Step(150);
        }
        Assert.Equal(alive.Count, deaths.Distinct().Count());
        Assert.Equal(alive.Count, deaths.Count);
        Assert.Single(deaths, death => death.Counts);
    }

    /// <summary>An enemy from the pool must be in the same state each time. Each of its deaths is reported once.</summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void TenLivesAreAlike(EnemyIdEnum kind)
    {
        var deaths = new List<EnemyController>();
        BattleSignals.KillEnemy.Listen(_hero, deaths.Add);
        _hero.Statuses.Request("test", UnitStatus.Immortal);
        var first = "";
        for (var life = 1; life <= 10; life++)
        {
            var enemy = Make(kind, 6);
            var now =
                $"{enemy.Stat.Health.Percent} {enemy.Stat.MoveSpeed.Value} {enemy.IsFlyingCharacter} {enemy.Transform.LocalScale} {enemy.SkeletonAnimation.Glow} {enemy.SpineController.FormSuffix} {enemy.CanTakeHits} {enemy.DontCountDie} "
                    + string.Join(',', enemy.Skills.Select(skill => enemy.GetSkill(skill.Slot)?.CanCast()));
            if (life == 1) first = now;
            Assert.Equal(first, now);
            if (life % 2 == 0 && enemy.Skills is [var skill, ..]) enemy.Cast(skill);
            _world.Step(20);
            enemy.OnDead(default);
            // One enemy is removed during its death animation.
            _world.Step(life == 9 ? 5 : 70);
            enemy.DeSpawnSceneObject();
            Assert.Equal(life, deaths.Count(dead => dead == enemy));
        }
    }

    [Theory]
    [InlineData(EnemyIdEnum.ArmoredSoul)]
    [InlineData(EnemyIdEnum.Sword)]
    [InlineData(EnemyIdEnum.Centaur)]
    public void AGuardHasABack(EnemyIdEnum kind)
    {
        var enemy = Make(kind, 2);
        Strike(enemy);
        Assert.Equal(1, enemy.Stat.Health.Percent);
        enemy.CurrentSkill?.Stop();
        enemy.SetPlayerFlip(false);
        Strike(enemy);
        Assert.True(enemy.Stat.Health.Percent < 1);
    }

    /// <summary>An enemy whose guard is broken is stunned and vulnerable.</summary>
    [Fact]
    public void AGuardGivesWay()
    {
        var enemy = Make(EnemyIdEnum.ArmoredSoul, 2);
        for (var hitNumber = 1; hitNumber <= 5; hitNumber++)
        {
            Assert.False(enemy.IsStunned());
            Strike(enemy);
            _world.Step(12);
        }
        Assert.True(enemy.IsStunned());
        var before = enemy.Stat.Health.Percent;
        Strike(enemy);
        Assert.True(enemy.Stat.Health.Percent < before);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void WhoIsDazedDoesntAnswer(bool isDazed)
    {
        var enemy = Make(EnemyIdEnum.Sword, 2);
        enemy.Stat.ReduceEndurance(float.MaxValue);
        enemy.ProcessHealth.ReduceHealth(1, default);
        Strike(enemy, isDazed ? [new EffectData { Statics = { [OptParamType.EffectType] = (int)EffectId.Stun, [OptParamType.Duration] = 1 } }] : []);
        Assert.Equal((isDazed, isDazed ? null : 3), (enemy.IsStunned(), enemy.CurrentSkill?.Slot));
    }

    private static float Distance(EnemyIdEnum kind, int slot) =>
        GameLoaders.SkillEnemies.Get()!.GetSkillEnemy((int)kind, slot, DifficultLevel.Normal, isMiniBoss: true) is { } row
            ? Math.Clamp(row.MaxRange * 0.7f, row.MinRange + 0.2f, 6)
            : 2;

    /// <summary>The Bell Ringer's damage bonus lasts for some seconds after the bell has stopped.</summary>
    [Fact]
    public void ABellSpursOthersOn()
    {
        var (ringer, ally) = (Make(EnemyIdEnum.BellRinger, 4), Make(EnemyIdEnum.Sword, 7));
        var strength = ally.Stat.StatCollection.GetValue(StatType.PhysicalDamage);
        ringer.Cast(ringer.GetSkill(1)!);
        _world.StepUntil(() => ringer.CurrentSkill is null);
        Assert.Equal(1.3f * strength, ally.Stat.StatCollection.GetValue(StatType.PhysicalDamage), 0.1f);
        ringer.OnDead(default);
        _world.Step(320);
        Assert.Equal(strength, ally.Stat.StatCollection.GetValue(StatType.PhysicalDamage), 0.1f);
    }

    /// <summary>The number of living minions never exceeds the value in the skill table.</summary>
    [Fact]
    public void ABossReplacesOnlyWhomHeHasLost()
    {
        var (boss, called) = (Make(EnemyIdEnum.Vorazul, 14), new List<EnemyController>());
        BattleSignals.SpawnEnemy.Listen(_hero, called.Add);
        _hero.Statuses.Request("test", UnitStatus.Immortal);
        Summon();
        var most = boss.GetSkill(2)!.Info!.SummonMinionNumber;
        Assert.Equal(most, called.Count);
        called[0].OnDead(default);
        Summon();
        Assert.Equal(most + 1, called.Count);

        void Summon()
        {
            boss.Cast(boss.GetSkill(2)!);
            _world.StepUntil(() => boss.CurrentSkill is null);
        }
    }

    /// <summary>Oremus turns into his second form when he dies.</summary>
    [Fact]
    public void ASecondFormIsStronger()
    {
        var (whole, secondForm) = (Make(EnemyIdEnum.Boss4, 6), default(EnemyController));
        BattleSignals.SpawnEnemy.Listen(_hero, enemy => secondForm = enemy);
        var strength = whole.Stat.StatCollection.GetValue(StatType.PhysicalDamage);
        whole.OnDead(default);
        Assert.Equal(1.15f * strength, secondForm!.Stat.StatCollection.GetValue(StatType.PhysicalDamage), 0.1f);
    }

    /// <summary>The second mode unlocks an attack at close range, and ends when the hero moves away.</summary>
    [Fact]
    public void WhoIsStruckTooOftenStandsHisGround()
    {
        var enemy = Make(EnemyIdEnum.BigGuy, 2);
        var (pounding, place) = (enemy.GetSkill(3)!, _hero.Transform.Position);
        Assert.False(pounding.CanCast());
        for (var hit = 0; hit <= enemy.SecondMode!.MaxHit; hit++)
        {
            enemy.RecoveryFullHP();
            Strike(enemy);
        }
        _world.StepUntil(() => !enemy.IsStunned());
        enemy.UpdateCharacter();
        Assert.True(enemy.SecondMode.IsActive && pounding.CanCast());
        enemy.CurrentSkill?.Stop();
        _hero.SetPosition(place - new Vector3(8, 0, 0));
        enemy.UpdateCharacter();
        Assert.False(pounding.CanCast());
    }

    [Fact]
    public void AFreezerThrowsWhenAllIsThere()
    {
        var enemy = Make(EnemyIdEnum.Freezer, 5);
        var (throws, ring) = (enemy.GetSkill(0)!, enemy.Object.GetInChildren<OrbitingProjectiles>()!);
        Assert.False(throws.CanCast());
        _world.StepUntil(() => ring.IsFull);
        Assert.True(throws.CanCast());
        enemy.Cast(throws);
        _world.StepUntil(() => enemy.CurrentSkill is null);
        Assert.Equal((false, 3), (ring.IsFull, _hits));
    }

    /// <summary>The witch escapes even if there is a wall close behind her.</summary>
    [Theory]
    [InlineData(3)]
    [InlineData(23)]
    public void AWitchEscapesFromBlowsWhenSheIsWeak(float distance)
    {
        var witch = Make(EnemyIdEnum.Witch, distance);
        Strike(witch);
        Assert.Null(witch.CurrentSkill);
        witch.ProcessHealth.ReduceHealth(witch.Stat.Health.Max * 0.6f, default);
        var place = witch.Position2D.X;
        Strike(witch);
        Assert.Equal(3, witch.CurrentSkill?.Slot);
        Assert.True(witch.IsCCImmune);
        _world.StepUntil(() => witch.CurrentSkill is null);
        Assert.InRange(MathF.Abs(witch.Position2D.X - place), 3, 8.5f);
    }

    /// <summary>Elite Crawlers are larger and need more space for the leap.</summary>
    [Theory]
    [InlineData(false, 6, false)]
    [InlineData(false, 8, true)]
    [InlineData(true, 8, false)]
    [InlineData(true, 12, true)]
    public void ACrawlerLeapsWithRoomAhead(bool isElite, float room, bool leaps)
    {
        var crawler = Make(EnemyIdEnum.Crawler, 5);
        crawler.InitStatLevel(1, isElite);
        crawler.OnSpawn();
        crawler.SetPosition(new Vector3(Terrain.FindWalls(_hero).Left + room, _hero.Position2D.Y, 0));
        crawler.SetPlayerFlip(true);
        Assert.Equal(leaps, crawler.GetSkill(1)!.CanCast());
    }

    [Fact]
    public void AWebCatchesOnce()
    {
        var crawler = Make(EnemyIdEnum.Crawler, 5);
        crawler.Cast(crawler.GetSkill(2)!);
        _world.StepUntil(() => _hits > 0);
        _hits = 0;
        var place = _hero.Transform.Position;
        for (var i = 0; i < 8; i++)
        {
            _hero.SetPosition(place + new Vector3(i % 2 == 0 ? -5 : 0, 0, 0));
            _world.Step(20);
        }
        Assert.Equal(0, _hits);
    }

    /// <summary>Lady Midday changes her form once, below half her health.</summary>
    [Fact]
    public void LadyMiddayDoesntFinishHerDance()
    {
        var lady = Make(EnemyIdEnum.LadyMidday, 2);
        var change = lady.GetSkill(1)!;
        lady.Cast(lady.GetSkill(0)!);
        _world.Step(10);
        lady.ProcessHealth.ReduceHealth(lady.Stat.Health.Max * 0.6f, default);
        lady.OnHpLost(lady.Stat.Health.Max * 0.6f);
        Assert.Same(change, lady.CurrentSkill);
        _world.StepUntil(() => lady.CurrentSkill is null);
        Assert.Equal(("_wild", false), (lady.SpineController.FormSuffix, change.CanCast()));
    }

    [Fact]
    public void LadyMiddayChangesWhenTheIceIsGone()
    {
        var lady = HeroBattle.Bring(_hero, "ladymidday", _hero.Transform.Position + new Vector3(2, 0, 0), isElite: true);
        _world.StepUntil(() => lady.State.IsGrounded);
        lady.EffectManager.GetOrCreateEffect(EffectId.Freeze, _hero.UnitGuid)!.ApplyEffect(lady, new EffectData { Statics = { [OptParamType.Duration] = 1 } });
        _world.Step(10);
        var place = lady.Position2D;
        lady.ProcessHealth.ReduceHealth(lady.Stat.Health.Max * 0.6f, default);
        lady.OnHpLost(lady.Stat.Health.Max * 0.6f);
        _world.Step(30);
        Assert.Equal((place, null), (lady.Position2D, lady.CurrentSkill));
        _world.StepUntil(() => lady.SpineController.FormSuffix == "_wild");
    }

    [Fact]
    public void ABansheeFallsStraight()
    {
        var banshee = Make(EnemyIdEnum.Banshee, 6);
        banshee.SetPosition(banshee.Transform.Position + new Vector3(0, banshee.HoverHeight, 0));
        var place = banshee.Position2D.X;
        banshee.Cast(banshee.GetSkill(1)!);
        _world.StepUntil(() => banshee.State.IsGrounded);
        Assert.Equal(place, banshee.Position2D.X, 0.3f);
    }

    /// <summary>The Bishop's tentacle emerges where the hero looks, so the player can turn away from it.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ATentacleComesOutAheadOfTheHero(bool isLeft)
    {
        var bishop = Make(EnemyIdEnum.Bishop, 5);
        _hero.SetPlayerFlip(isLeft);
        bishop.Cast(bishop.GetSkill(1)!);
        var hurting = new List<DamageController>();
        var tentacle = default(DamageController);
        for (var i = 0; i < 120 && tentacle == null; i++)
        {
            _world.Step();
            World.Scenes.FindAll(hurting);
            tentacle = hurting.Find(hit => hit.Object.Get<SkeletonEffect>() != null);
        }
        Assert.Equal(isLeft ? -3 : 3, tentacle!.Transform.Position.X - _hero.Position2D.X, 0.1f);
    }

    private IEnumerable<string> WhatHoldsTheHero()
    {
        (bool IsActive, string Name)[] signs =
        [
            (_hero.State.IsDead, "dead"), (_hero.IsStunned(), "stunned"), (_hero.HitReaction.IsDown, "lying"),
            (!_hero.State.IsGrounded, "in the air"), (!_hero.CanTakeHits, "safe"), (MathF.Abs(_hero.Transform.Right.Y) > 0.01f, "bent"),
            (_hero.Statuses.Has(UnitStatus.Weightless | UnitStatus.Still | UnitStatus.InputBlocked | UnitStatus.Rooted), "held"),
        ];
        return signs.Where(sign => sign.IsActive).Select(sign => sign.Name);
    }

    /// <summary>Hits an enemy from the hero's position.</summary>
    private void Strike(EnemyController enemy, List<EffectData>? brings = null)
    {
        var blow = Make(EnemyIdEnum.Walker, 8).GetDamage(0);
        var blade = _hero.Object.GetInChildren<DamageController>(includeInactive: true)!;
        blade.SetController(_hero);
        (blow.Unit, blow.SourceDamageController, blow.ListEffect) = (_hero, blade, brings ?? blow.ListEffect);
        enemy.TakeDamage.Execute(blow, blade);
    }

    private void Free(Rescue rescue, EnemyController enemy)
    {
        _world.Step(4);
        switch (rescue)
        {
            case Rescue.Killed: enemy.OnDead(default); break;
            case Rescue.Thrown: enemy.HitReaction.KnockBack(HitWeight.Heavy, isLeft: false); break;
            case Rescue.Gone: enemy.DeSpawnSceneObject(); break;
            case Rescue.HeroDead or Rescue.HeroRevived:
                _hero.OnDead(Vector3.UnitX);
                // In a battle, everything else stops until the hero is revived.
                _world.Step(rescue == Rescue.HeroDead ? 60 : 24);
                _hero.Revive();
                break;
            case Rescue.HeroAway:
                _hero.FinishGamePlay();
                _hero.Object.ActiveSelf = false;
                _world.Step(60);
                _hero.Object.ActiveSelf = true;
                _hero.Movement.LiftOutOfGround();
                _hero.GamePlayStart();
                break;
        }
        _world.Step(30);
    }

    /// <summary>Spawns an enemy from the pool that stands on the ground and faces the hero.</summary>
    private EnemyController Make(EnemyIdEnum kind, float distance)
    {
        var enemy = SmartPool.Instance.Spawn<EnemyController>(kind.Template(), _hero.Transform.Position + new Vector3(distance, 0, 0), Quaternion.Identity);
        // As an elite, Ostrane only has the skill of riding through the arena.
        enemy.InitStatLevel(1, isSpecial: kind != EnemyIdEnum.Ostrane);
        enemy.OnSpawn();
        enemy.SetShowTime(false);
        enemy.SpineController.ClearTracks();
        enemy.Statuses.Clear();
        enemy.SetPlayerFlip(true);
        enemy.Target = _hero;
        if (enemy.Object.Get<Driver>() == null) enemy.Object.Add<Driver>(driver => driver.Enemy = enemy);
        _world.StepUntil(() => enemy.State.IsGrounded || enemy.IsFlyingCharacter);
        return enemy;
    }

    private enum End
    {
        PlayedOut,
        Killed,
        Thrown,
    }

    private enum Rescue
    {
        Killed,
        Thrown,
        Gone,
        HeroDead,
        HeroRevived,
        HeroAway,
    }

    private sealed class Healer : SceneComponent
    {
        public PlayerController Hero { get; set; } = null!;

        protected override void OnEveryFrame() => Hero.RecoveryFullHP();
    }

    /// <summary>Updates the enemy's movement, but not its AI.</summary>
    private sealed class Driver : SceneComponent
    {
        public EnemyController Enemy { get; set; } = null!;

        protected override void OnFixedStep() => Enemy.FixedUpdateCharacter();
    }
}
