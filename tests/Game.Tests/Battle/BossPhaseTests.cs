using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Boss phases: health thresholds, collapses, changes of form, clones and minions.</summary>
public sealed class BossPhaseTests : HeroFight
{
    private const int Enough = 1500;

    private readonly List<EnemyController> _came = [], _died = [];

    public static TheoryData<EnemyIdEnum> Bosses => new([.. BossTests.Kinds, EnemyIdEnum.BossTowerThanatosPhase2]);

    public BossPhaseTests() : base(string.Join('\n', [.. Enumerable.Repeat("#..................#", 8), new string('#', 20)]), column: 6)
    {
        _hero.Object.Add<Nurse>(nurse => nurse.Hero = _hero);
        BattleSignals.SpawnEnemy.Listen(_hero, _came.Add);
        BattleSignals.KillEnemy.Listen(_hero, _died.Add);
    }

    /// <summary>Khazrun loses two pieces of his mask at once, but collapses once.</summary>
    [Fact]
    public void OneBlowOverTwoThresholdsIsOneFall()
    {
        var boss = Make(EnemyIdEnum.Boss6);
        var fall = boss.GetSkill(7)!;
        Assert.False(fall.CanCast());
        Hit(boss, 0.65f);
        Assert.True(fall.CanCast());
        boss.Cast(fall);
        _world.StepUntil(() => boss.CurrentSkill is null);
        _world.Step(Enough);
        Assert.Equal(2, fall.PassedThresholds);
        Assert.False(fall.CanCast());
        Hit(boss, 0.25f);
        Assert.True(fall.CanCast());
    }

    [Theory]
    [InlineData(20, true)]
    [InlineData(200, false)]
    public void WhoStaysOnVorazulBringsHimDown(int framesBetween, bool falls)
    {
        var boss = Make(EnemyIdEnum.Vorazul);
        for (var i = 0; i < 5 && boss.CurrentSkill is null; i++)
        {
            Hit(boss, 0.03f);
            _world.Step(framesBetween);
        }
        Assert.Equal(falls, boss.CurrentSkill is Collapse);
    }

    [Fact]
    public void NobodyIsCalledWhoIsThereAlready()
    {
        var boss = Make(EnemyIdEnum.Boss6);
        Hit(boss, 0.4f);
        var call = boss.GetSkill(4)!;
        Assert.True(call.CanCast());
        boss.Cast(call);
        _world.StepUntil(() => boss.CurrentSkill is null);
        call.Reset(call.Info);
        Assert.Equal((1, false), (_came.Count, call.CanCast()));
        _came[0].OnDead(default);
        Assert.True(call.CanCast());
    }

    /// <summary>The second phase spawns before the first one is dead, so that the battle isn't won in between. Clones have no second phase.</summary>
    [Fact]
    public void ThanatosWakesOnce()
    {
        var boss = Make(EnemyIdEnum.BossTowerThanatos);
        boss.Cast(boss.GetSkill(3)!);
        _world.StepUntil(() => _came.Count > 0);
        var copy = _came[0];
        Assert.True(copy.IsClone && copy.DontCountDie && !copy.HasSuccessor);
        Hit(copy, 2);
        Assert.Single(_came);
        Hit(boss, 0.6f);
        Hit(boss, 2);
        boss.OnDead(default);
        Assert.Equal([(int)EnemyIdEnum.BossTowerThanatos, (int)EnemyIdEnum.BossTowerThanatosPhase2], _came.Select(enemy => enemy.Id));
        Assert.True(_came[1].IsBoss && !_came[1].DontCountDie && !_came[1].State.IsDead);
        Assert.Single(_died, boss);
        copy.DeSpawnSceneObject();
        var again = Make(EnemyIdEnum.BossTowerThanatos);
        Assert.True(again.IsBoss && !again.IsClone && again.HasSuccessor);
    }

    /// <summary>Thanatos is invulnerable while his shade exists. Killing the shade hurts him; otherwise he absorbs it and heals.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void TheShadeOfThanatosIsAPartOfHim(bool isKilled)
    {
        DataSceneManager.Instance.TypeLevelMap = DifficultLevel.Hard;
        var boss = Make(EnemyIdEnum.BossTowerThanatosPhase2);
        Hit(boss, 0.5f);
        boss.Cast(boss.GetSkill(12)!);
        _world.StepUntil(() => _came.Count > 0);
        _world.Step(100);
        Assert.False(boss.CanTakeHits);
        if (isKilled) _came[0].OnDead(default);
        else _came[0].Cast(_came[0].GetSkill(1)!);
        _world.StepUntil(() => boss.CurrentSkill is null);
        Assert.Equal((true, true), (boss.CanTakeHits, _came[0].State.IsDead));
        Assert.InRange(boss.Stat.Health.Percent, isKilled ? 0.39f : 0.51f, isKilled ? 0.41f : 0.8f);
    }

    /// <summary>Destroying a gate always gives the player some time without one.</summary>
    [Fact]
    public void AGateIsMissedOnlySinceItIsBroken()
    {
        var boss = Make(EnemyIdEnum.BossTowerThanatos);
        Hit(boss, 0.2f);
        var call = boss.GetSkill(2)!;
        boss.Cast(call);
        _world.StepUntil(() => boss.CurrentSkill is null);
        boss.Target = null;
        _world.StepUntil(() => call.IsCooldownOver);
        Assert.False(call.CanCast());
        _came[0].OnDead(default);
        Assert.False(call.CanCast());
        _world.StepUntil(() => call.IsCooldownOver);
        Assert.True(call.CanCast());
    }

    /// <summary>If a skill requires less health than the boss has left at its phase change, the next phase needs the same skill.</summary>
    [Theory]
    [InlineData(EnemyIdEnum.Boss4)]
    [InlineData(EnemyIdEnum.BossTowerThanatos)]
    public void AllThatABossCanDoIsSeenOnEachDifficulty(EnemyIdEnum kind)
    {
        foreach (var difficulty in (ReadOnlySpan<DifficultLevel>)[DifficultLevel.Normal, DifficultLevel.Hard, DifficultLevel.Nightmare])
        {
            DataSceneManager.Instance.TypeLevelMap = difficulty;
            var boss = Make(kind);
            var change = boss.Object.Get<SpawnOnDead>()!;
            var next = Make(change.TurnIntoId);
            foreach (var skill in boss.Skills.Where(skill => boss.GetSkill(skill.Slot) == skill))
            {
                var isSeenLater = next.GetSkill(skill.Slot)?.Steps[0].Animation == skill.Steps[0].Animation;
                Assert.True(isSeenLater || skill.MaxHealthFraction.ForCurrentDifficulty() > change.HealthThresholds.ForCurrentDifficulty(),
                    $"{skill.Steps[0].Animation} on {difficulty}");
            }
            boss.DeSpawnSceneObject();
            next.DeSpawnSceneObject();
        }
    }

    /// <summary>Minions from a gate die with the boss, even if the gate was destroyed before.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void NobodyOutOfAGateOutlivesWhoOpenedIt(bool isBroken)
    {
        var boss = Make(EnemyIdEnum.BossTowerThanatosPhase2);
        boss.Cast(boss.GetSkill(7)!);
        _world.StepUntil(() => _came.Count > 0 && !_came[0].IsShowTime);
        var gate = _came[0];
        gate.Cast(gate.GetSkill(1)!);
        _world.StepUntil(() => _came.Count > 1);
        if (isBroken) gate.OnDead(default);
        Assert.False(_came[1].State.IsDead);
        boss.OnDead(default);
        Assert.True(_came[1].State.IsDead);
    }

    /// <summary>The boss's death releases a grabbed hero, and the next life starts in the default state.</summary>
    [Theory]
    [MemberData(nameof(Bosses))]
    public void DeathEndsAllThatABossCanDo(EnemyIdEnum kind)
    {
        DataSceneManager.Instance.TypeLevelMap = DifficultLevel.Nightmare;
        var slots = Make(kind).Skills.ConvertAll(skill => skill.Slot).Distinct().ToList();
        var life = "";
        foreach (var slot in slots)
        {
            foreach (var enemy in _came.Where(enemy => !enemy.State.IsDead)) enemy.OnDead(default);
            _hero.SetPosition(_hero.Transform.Position with { X = 7 * HeroBattle.Cell });
            var boss = Make(kind);
            var now =
                $"{boss.CanTakeHits} {boss.IsStunned()} {boss.Statuses.Has(UnitStatus.Weightless | UnitStatus.Still | UnitStatus.Rooted)} {boss.IsFlyingCharacter} {boss.SpineController.FormSuffix} {boss.SkeletonAnimation.TimeScale} {boss.SkeletonAnimation.Alpha}";
            if (life == "") life = now;
            Assert.Equal((slot, life), (slot, now));
            boss.Cast(boss.GetSkill(slot)!);
            for (var i = 0; i < 200 && boss.CurrentSkill is not null && !_hero.EffectManager.HaveEffect(EffectId.Grabbed); i++) _world.Step();
            boss.OnDead(default);
            Assert.False(_hero.EffectManager.HaveEffect(EffectId.Grabbed), $"held by {slot}");
            boss.DeSpawnSceneObject();
            _world.StepUntil(() => !_hero.HitReaction.IsDown && !_hero.IsStunned());
            Assert.False(_hero.IsReceivedCC, $"not free after {slot}");
        }
        Assert.Empty(_world.Complaints);
    }

    /// <summary>The boss carries the hero on an arm that is longer than the distance to the wall.</summary>
    [Fact]
    public void NobodyIsCarriedThroughAWall()
    {
        var boss = Make(EnemyIdEnum.BossTowerThanatosPhase2);
        _hero.SetPosition(_hero.Transform.Position with { X = 2 });
        boss.Cast(boss.GetSkill(8)!);
        var least = float.PositiveInfinity;
        for (var i = 0; i < Enough && boss.CurrentSkill is not null; i++)
        {
            _world.Step();
            least = Math.Min(least, _hero.Position2D.X);
        }
        Assert.InRange(least, HeroBattle.Cell, 19 * HeroBattle.Cell);
        _world.StepUntil(() => !_hero.HitReaction.IsDown);
        Assert.False(_hero.IsStunned());
    }

    /// <summary>Bosses are pooled: form and stats of the second phase must not carry over.</summary>
    [Theory]
    [InlineData(EnemyIdEnum.BossTowerMagic, 5)]
    [InlineData(EnemyIdEnum.BossTowerPhysic, 6)]
    public void AnotherLifeBeginsAsTheFirst(EnemyIdEnum kind, int change)
    {
        var boss = Make(kind);
        var strength = Strength(boss);
        Hit(boss, 0.6f);
        boss.Cast(boss.GetSkill(change)!);
        _world.StepUntil(() => boss.CurrentSkill is null);
        Assert.Equal("_phase2", boss.SpineController.FormSuffix);
        Assert.True(Strength(boss) > strength);
        boss.OnDead(default);
        boss.DeSpawnSceneObject();
        var again = Make(kind);
        Assert.Same(boss, again);
        Assert.Equal("", again.SpineController.FormSuffix);
        Assert.Equal(strength, Strength(again));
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
    public void TheLightTellsWhenItStrikes(EnemyIdEnum kind, int slot, string form)
    {
        foreach (var distance in (ReadOnlySpan<float>)[3, 8])
        {
            var (boss, waits) = (Make(kind), new List<int>());
            boss.SpineController.FormSuffix = form;
            boss.SetPosition(_hero.Transform.Position + new Vector3(distance, 0, 0));
            var skill = boss.GetSkill(slot)!;
            var lit = -1;
            using var blows = boss.SkeletonAnimation.EventReached.Add(happened =>
            {
                if (happened.Name != "hit_on" || lit < 0) return;
                waits.Add(lit);
                lit = int.MinValue;
            });
            boss.Cast(skill);
            for (var i = 0; i < Enough && boss.CurrentSkill is not null; i++)
            {
                _world.Step();
                lit = !skill.IsCommitted ? -1 : lit + 1;
            }
            Assert.NotEmpty(waits);
            Assert.All(waits, wait => Assert.InRange(wait, 18, 21));
            boss.DeSpawnSceneObject();
        }
    }

    /// <summary>If the sickle misses, the boss repeats the attack until the third attempt.</summary>
    [Fact]
    public void ThanatosTriesThreeTimes()
    {
        var (boss, reaps) = (Make(EnemyIdEnum.BossTowerThanatosPhase2), 0);
        _hero.Statuses.Request("test", UnitStatus.Immortal);
        using var started = boss.SkeletonAnimation.Started.Add(entry => reaps += entry.Name == "reap" ? 1 : 0);
        boss.Cast(boss.GetSkill(8)!);
        _world.StepUntil(() => boss.CurrentSkill is null);
        Assert.Equal(3, reaps);
    }

    /// <summary>If the two overlapped, they would look like one. This could happen when the hero stands at a wall.</summary>
    [Theory]
    [InlineData(2, false)]
    [InlineData(2, true)]
    [InlineData(10, false)]
    [InlineData(15, false)]
    [InlineData(18, false)]
    [InlineData(18, true)]
    public void ThanatosStandsApartFromHisDouble(int column, bool looksLeft)
    {
        var boss = Make(EnemyIdEnum.BossTowerThanatosPhase2);
        _hero.SetPosition(_hero.Transform.Position with { X = column * HeroBattle.Cell });
        _hero.SetPlayerFlip(looksLeft);
        boss.SetPosition(_hero.Transform.Position + new Vector3(column < 10 ? 3 : -3, 0, 0));
        boss.Cast(boss.GetSkill(8)!);
        _world.StepUntil(() => _came.Count > 0);
        Assert.True(MathF.Abs(boss.Position2D.X - _came[0].Position2D.X) > 2);
    }

    /// <summary>The moths spawn above the boss, on both sides. Higher difficulties have more pairs.</summary>
    [Theory]
    [InlineData(DifficultLevel.Normal, 8)]
    [InlineData(DifficultLevel.Nightmare, 12)]
    public void MothsComeInPairs(DifficultLevel difficulty, int pairs)
    {
        DataSceneManager.Instance.TypeLevelMap = difficulty;
        var (boss, seen) = (Make(EnemyIdEnum.BossTowerMagic), new HashSet<Bullet>());
        _hero.Statuses.Request("test", UnitStatus.Immortal);
        var (left, right, most, moths) = (0, 0, 0, new List<Bullet>());
        boss.Cast(boss.GetSkill(3)!);
        for (var i = 0; i < 240; i++)
        {
            _world.Step();
            moths.Clear();
            World.Scenes.FindAll(moths);
            seen.IntersectWith(moths);
            moths.RemoveAll(moth => !seen.Add(moth));
            most = Math.Max(most, moths.Count);
            foreach (var moth in moths)
            {
                Assert.True(moth.Transform.Position.Y > boss.Position2D.Y + 4);
                if (moth.Transform.Position.X < boss.Position2D.X) left++;
                else right++;
            }
        }
        Assert.Equal((pairs, pairs, 2), (left, right, most));
    }

    /// <summary>An attack that has already begun also follows when the player switches heroes.</summary>
    [Theory]
    [InlineData(EnemyIdEnum.Boss4, 1, 20)]
    [InlineData(EnemyIdEnum.BossTowerMagic, 3, 140)]
    public void WhoComesInForAnotherHeroIsFoughtAtOnce(EnemyIdEnum kind, int slot, int frames)
    {
        var (boss, other, hits) = (Make(kind), HeroBattle.Make(_hero.Transform.Position + new Vector3(10, 0, 0)), 0);
        _world.StepUntil(() => other.State.IsControlled);
        BattleSignals.PlayerTakeHit.Listen(other, hero => hits += hero == other ? 1 : 0);
        boss.Cast(boss.GetSkill(slot)!);
        _world.Step(frames);
        Assert.Equal(0, hits);
        _hero.Object.ActiveSelf = false;
        boss.Target = other;
        _world.Step(400);
        Assert.NotEqual(0, hits);
    }

    private static float Strength(EnemyController boss) =>
        boss.Stat.StatCollection.GetValue(StatType.PhysicalDamage) + boss.Stat.StatCollection.GetValue(StatType.MagicalDamage);

    private static void Hit(EnemyController boss, float share)
    {
        var amount = boss.Stat.Health.Max * share;
        boss.ProcessHealth.ReduceHealth(amount, default);
        boss.OnHpLost(amount);
    }

    private EnemyController Make(EnemyIdEnum kind)
    {
        var boss = SmartPool.Instance.Spawn<EnemyController>(kind.Template(), _hero.Transform.Position + new Vector3(5, 0, 0), Quaternion.Identity);
        boss.InitStatLevel(1);
        boss.OnSpawn();
        boss.SetShowTime(false);
        boss.SpineController.ClearTracks();
        boss.Statuses.Clear();
        boss.SetPlayerFlip(true);
        boss.Target = _hero;
        return boss;
    }

    private sealed class Nurse : SceneComponent
    {
        public PlayerController Hero { get; set; } = null!;

        protected override void OnEveryFrame() => Hero.RecoveryFullHP();
    }
}
