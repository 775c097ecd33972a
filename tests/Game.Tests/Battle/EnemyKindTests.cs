using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Every kind of enemy with all that it can do, as an elite, which can do most.</summary>
public sealed class EnemyKindTests : HeroFight
{
    /// <summary>Frames in which whoever was thrown is on his feet again.</summary>
    private const int Recovery = 400;

    private int _hits;
    private double _lastHit;

    public EnemyKindTests()
        : base(string.Join('\n', [.. Enumerable.Repeat("#..............................................#", 8), new string('#', 48)]), column: 20)
    {
        BattleSignals.PlayerTakeHit.Listen(_hero, _ => (_hits, _lastHit) = (_hits + 1, World.Time.Now));
        // Bosses are made for somebody who has grown.
        _hero.Object.Add<Healer>(healer => healer.Hero = _hero);
    }

    public static TheoryData<EnemyIdEnum> Kinds => [.. Enum.GetValues<EnemyIdEnum>().Where(kind =>
        File.Exists(Path.Combine(TestWorld.ContentFolder, "enemy", $"{kind.ToString().ToLowerInvariant()}.xml")))];

    /// <summary>Whatever it does reaches who stands where it is used. However it ends, the hero is free, upright and on the ground afterwards.</summary>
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
                // He reels each time that a pool burns him, and some last longer.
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

    /// <summary>A blow whose event never comes hurts nobody, and a shot from a hand that isn't drawn leaves the feet.</summary>
    [Theory]
    [MemberData(nameof(Kinds))]
    public void WhatItsSkillsNameIsDrawn(EnemyIdEnum kind)
    {
        var enemy = Make(kind, 6);
        var figure = enemy.SkeletonAnimation;
        var named = from skill in enemy.Skills
                    from step in skill.Steps
                    from cue in step.Actions
                    // Some happens only in their second form.
                    let events = figure.Data!.Events(step.Animation).Concat(figure.Data.Events($"{step.Animation}_phase2")).Select(happening => happening.Name)
                    let part = cue switch { Shot shot => shot.SkeletonPart, Grab grip => grip.SkeletonPart, Hazard hazard => hazard.SkeletonPart,
                        AimLine trace => trace.SkeletonPart, _ => "" }
                    select (What: $"{step.Animation}: {cue.GetType().Name}", Isnt: (string[])
                    [
                        .. new[] { cue.StartEvent }.Where(moment => moment is not ("" or "hit" or OffscreenCharge.PassStartEvent) && !events.Contains(moment)),
                        .. new[] { part }.Where(name => name != "" && figure.Part(name) is null),
                    ]);
        Assert.Empty(named.Where(one => one.Isnt.Length > 0).Select(one => $"{one.What} {string.Join(", ", one.Isnt)}"));
    }

    /// <summary>Whoever is held, stunned or thrown gets free, whatever puts an end to it: he stands on the ground, upright, and feels blows.</summary>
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

    /// <summary>Who turns at a wall stays out of it: in there no ground would carry him.</summary>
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

    /// <summary>Whoever becomes another one, is more than one or calls others is one step to the victory, and each death is told once.</summary>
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

    /// <summary>Whoever comes out of the pool for the tenth time is as he was, and each of his deaths was told once.</summary>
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
            // One is taken away before its end has been seen.
            _world.Step(life == 9 ? 5 : 70);
            enemy.DeSpawnSceneObject();
            Assert.Equal(life, deaths.Count(dead => dead == enemy));
        }
    }

    /// <summary>Who stands before it achieves nothing, who stands behind it does.</summary>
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

    /// <summary>Who strikes on and on breaks it, and then has time.</summary>
    [Fact]
    public void AGuardGivesWay()
    {
        var enemy = Make(EnemyIdEnum.ArmoredSoul, 2);
        for (var blow = 1; blow <= 5; blow++)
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

    /// <summary>An elite answers each blow that it has stopped, unless that has dazed it.</summary>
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

    /// <summary>Whoever hears the bell is stronger while it rings, and for a while after that.</summary>
    [Fact]
    public void ABellSpursOthersOn()
    {
        var (ringer, other) = (Make(EnemyIdEnum.BellRinger, 4), Make(EnemyIdEnum.Sword, 7));
        var strength = other.Stat.StatCollection.GetValue(StatType.PhysicalDamage);
        ringer.Cast(ringer.GetSkill(1)!);
        _world.StepUntil(() => ringer.CurrentSkill is null);
        Assert.Equal(1.3f * strength, other.Stat.StatCollection.GetValue(StatType.PhysicalDamage), 0.1f);
        ringer.OnDead(default);
        _world.Step(320);
        Assert.Equal(strength, other.Stat.StatCollection.GetValue(StatType.PhysicalDamage), 0.1f);
    }

    /// <summary>However often he calls, there are never more than his row says.</summary>
    [Fact]
    public void ABossReplacesOnlyWhomHeHasLost()
    {
        var (boss, called) = (Make(EnemyIdEnum.Vorazul, 14), new List<EnemyController>());
        BattleSignals.SpawnEnemy.Listen(_hero, called.Add);
        _hero.Statuses.Request("test", UnitStatus.Immortal);
        Call();
        var most = boss.GetSkill(2)!.Info!.SummonMinionNumber;
        Assert.Equal(most, called.Count);
        called[0].OnDead(default);
        Call();
        Assert.Equal(most + 1, called.Count);

        void Call()
        {
            boss.Cast(boss.GetSkill(2)!);
            _world.StepUntil(() => boss.CurrentSkill is null);
        }
    }

    /// <summary>What is left of Oremus strikes harder than he did.</summary>
    [Fact]
    public void ASecondFormIsStronger()
    {
        var (whole, other) = (Make(EnemyIdEnum.Boss4, 6), default(EnemyController));
        BattleSignals.SpawnEnemy.Listen(_hero, enemy => other = enemy);
        var strength = whole.Stat.StatCollection.GetValue(StatType.PhysicalDamage);
        whole.OnDead(default);
        Assert.Equal(1.15f * strength, other!.Stat.StatCollection.GetValue(StatType.PhysicalDamage), 0.1f);
    }

    /// <summary>Struck on and on, he stands his ground and pounds it, until one keeps away from him.</summary>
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

    /// <summary>What it throws has to gather around it first, each time anew.</summary>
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

    /// <summary>She is gone before a second blow, even where a wall is close behind her.</summary>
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

    /// <summary>Near a wall one is safe from the leap of a Crawler, and farther from it before one that is larger.</summary>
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

    /// <summary>Its silk wraps whoever steps into it once, and then lies there no more.</summary>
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

    /// <summary>With half her health gone she breaks off whatever she is about, and has another face, once.</summary>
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

    /// <summary>What stands in ice doesn't stir, whatever it loses meanwhile; that comes afterwards.</summary>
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

    /// <summary>A Banshee drops to the ground where she is, and screams there.</summary>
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

    /// <summary>The tentacle of a Bishop comes out where the hero looks: whoever turns round has it behind him.</summary>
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
        (bool IsWrong, string What)[] signs =
        [
            (_hero.State.IsDead, "dead"), (_hero.IsStunned(), "stunned"), (_hero.HitReaction.IsDown, "lying"),
            (!_hero.State.IsGrounded, "in the air"), (!_hero.CanTakeHits, "safe"), (MathF.Abs(_hero.Transform.Right.Y) > 0.01f, "bent"),
            (_hero.Statuses.Has(UnitStatus.Weightless | UnitStatus.Still | UnitStatus.InputBlocked | UnitStatus.Rooted), "held"),
        ];
        return signs.Where(sign => sign.IsWrong).Select(sign => sign.What);
    }

    /// <summary>From where the hero stands.</summary>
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
                // A battle stands still from then on until he is there again.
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

    /// <summary>Out of the pool, on its feet, looking at the hero.</summary>
    private EnemyController Make(EnemyIdEnum kind, float distance)
    {
        var enemy = SmartPool.Instance.Spawn<EnemyController>(kind.Template(), _hero.Transform.Position + new Vector3(distance, 0, 0), Quaternion.Identity);
        // One that only rides through can do least.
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

    /// <summary>It moves, and has no mind.</summary>
    private sealed class Driver : SceneComponent
    {
        public EnemyController Enemy { get; set; } = null!;

        protected override void OnFixedStep() => Enemy.FixedUpdateCharacter();
    }
}
