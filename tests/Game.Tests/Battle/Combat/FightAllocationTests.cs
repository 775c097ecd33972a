/*
 * Lets one hero and six enemies brawl for a minute of game time, then measures how many bytes the
 * test thread allocates while the fight goes on. The nested component sets up the battle when it
 * is added to the scene, acts as the hero's input source and passes the world's steps and frames
 * on to the enemies. The warm-up must come before the measurement, because caches and lists still
 * fill up during the first hits.
 */
using System.Numerics;

namespace Eightfold.Tests;

/// <summary>Checks that an endless fight allocates no memory.</summary>
public sealed class FightAllocationTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>Covers hits, damage numbers, blood, poison, debuffs and life steal.</summary>
    [Fact]
    public void FightAllocatesNoMemory()
    {
        var fight = new SceneObject("brawl").Add<EndlessFight>();
        _world.Step(3600);
        // An idle scene would allocate nothing either, so the result only counts if blows were
        // really exchanged.
        Assert.True(fight.HitCount > 60, $"only {fight.HitCount} hits");
        // Lists may still grow occasionally, so the median of half-second intervals counts.
        var allocatedBytes = new long[41];
        for (var i = 0; i < allocatedBytes.Length; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            _world.Step(30);
            allocatedBytes[i] = GC.GetAllocatedBytesForCurrentThread() - before;
        }
        // After sorting, index 20 of the 41 values is the median. It is 0 only if at least 21
        // intervals allocated nothing, so up to 20 may contain a growing list.
        Array.Sort(allocatedBytes);
        Assert.Equal(0, allocatedBytes[allocatedBytes.Length / 2]);
    }

    private sealed class EndlessFight : SceneComponent, IHeroInputSource
    {
        private readonly List<EnemyController> _enemies = [];
        private PlayerController _hero = null!;

        public int HitCount { get; set; }

        /// <summary>
        /// Integer division changes the sign every 200 frames: 0.1 for frames 0 to 199, -0.1 for
        /// 200 to 399. The hero sways around its start and stays among the enemies.
        /// </summary>
        public float MoveInput => World.Time.FrameNumber / 200 % 2 == 0 ? 0.1f : -0.1f;

        public bool IsAttackRequested => true;

        public bool IsJumpRequested => false;

        public SkillInput SkillInput => SkillInput.None;

        protected override void OnCreated()
        {
            World.Assets.Template("effects/battle")!.Create();
            _hero = HeroBattle.Start("##############################", column: 15).Hero;
            _hero.CustomAI = this;
            _hero.PlayerHero.Equipment[1] = new EquipmentPiece { Id = 1005 };
            _hero.RecalculateStats();
            _hero.Stats.ReplaceMaxHealth(1e9f);
            foreach (var effect in (string[])
            [
                "effect_type Poison duration 1 tick 0.25 damage_type PureDamage calculation Raw value 10 chance_apply 0.5",
                "effect_type StatChanger duration 0.5 stat_id PhysicalDefense value -1 stack 3 stack_type RESET_TIME_STACK_VALUE",
            ])
                _hero.ModifierRouter.ApplyModifier(Effects.Parse($"affect_type Attack {effect}"));
            _hero.Stats.StatCollection.InitStat(StatType.LifeSteal, 0.1f);
            _hero.CombatEvents.Subscribe(CharacterEventType.OnDealHitAttack, (_, _) => HitCount++);
            for (var i = 0; i < 6; i++)
            {
                // Enemies 0 and 3 carry swords. The offsets run from -5 to 5 in steps of 2, so
                // three enemies stand on either side.
                var enemy = World.Assets.Template(i % 3 == 0 ? "enemy/sword" : "enemy/walker")!
                    .Create(_hero.Transform.Position + new Vector3(2 * i - 5, 0, 0), Quaternion.Identity).Get<EnemyController>()!;
                enemy.SetStatLevel(1, isElite: i == 0);
                enemy.OnSpawn();
                enemy.SetAppearing(false);
                enemy.Stats.ReplaceMaxHealth(1e9f);
                enemy.Target = _hero;
                _enemies.Add(enemy);
            }
        }

        protected override void OnFixedStep()
        {
            foreach (var enemy in _enemies) enemy.FixedUpdateCharacter();
        }

        protected override void OnEveryFrame()
        {
            foreach (var enemy in _enemies) enemy.UpdateCharacter();
        }
    }
}
