using System.Numerics;

namespace Eightfold.Bench;

/// <summary>
/// Benchmark of the battle logic: a hero against sixty enemies of the kinds that take the most time, by the rules of
/// the game. The result is the fraction of the frame time that a logic frame takes. Fails if the fight allocates
/// memory.
/// </summary>
internal sealed class HeroBattleBenchmark() : Benchmark("Vuru against 60 enemies in a logic frame", 0.25)
{
    private const int EnemyCount = 60;
    private const int FramesPerSecond = 60;

    private static readonly EnemyIdEnum[] EnemyKinds =
        [EnemyIdEnum.Runner, EnemyIdEnum.Anubis, EnemyIdEnum.ArmoredSoul, EnemyIdEnum.SerpentSoldier, EnemyIdEnum.Crawler, EnemyIdEnum.Scarecrow];

    private static int _hits;

    public override double Run()
    {
        World.Start(new WorldOptions("content"));
        World.Assets.Register(typeof(EnemyController).Assembly);
        // A fixed seed gives the same fight each time.
        RandNumber.ResetRandom(1);
        var fight = new SceneObject("fight").Add<BattleScene>();
        fight.WarmUpSkills();
        // Warm-up: by then, most enemies have been hit by each of the hero's attacks, and the effects of these hits exist.
        for (var i = 0; i < 100 * FramesPerSecond; i++) World.RunFrame(draw: false);
        _hits = 0;
        var (seconds, _) = Medians(21, RunSecond, () => { });
        // Only a few enemies approach the hero at a time, so not all of them are hit.
        if (_hits < EnemyCount / 3) throw new InvalidOperationException($"only {_hits} hits");
        if (Garbage.Measure(RunSecond) is > 0 and var bytes) throw new InvalidOperationException($"{bytes} bytes of garbage in a second");
        World.Stop();
        return seconds / FramesPerSecond / Clock.FrameLength;
    }

    private static void RunSecond()
    {
        for (var i = 0; i < FramesPerSecond; i++) World.RunFrame(draw: false);
    }

    private sealed class BattleScene : SceneComponent, IHeroInputSource
    {
        private readonly List<EnemyController> _enemies = [];
        private PlayerController _hero = null!;

        public float MoveInput => World.Time.FrameNumber / 200 % 2 == 0 ? 0.1f : -0.1f;

        public bool IsAttackRequested => true;

        public bool IsJumpRequested => false;

        public SkillInput SkillInput => SkillInput.None;

        protected override void OnCreated()
        {
            var ground = new SceneObject("ground") { Layer = World.Collisions.Layers["Ground"] };
            ground.Transform.Position = new Vector3(0, -0.5f, 0);
            ground.Add<BoxCollider>(box => box.Size = new Vector2(200, 1));
            World.Assets.Template("effects/battle")!.Create();
            _hero = ManagerModeBase.CreateHero(TestHeroes.CreateHero(0), new Vector3(0, UnitMovement.SkinWidth, 0));
            _hero.CustomAI = this;
            _hero.EnterBattle();
            // Neither the hero nor the enemies can die, and crowd control doesn't affect the hero. This keeps the fight going unchanged.
            _hero.Stats.ReplaceMaxHealth(1e9f);
            _hero.Statuses.Request(nameof(HeroBattleBenchmark), UnitStatus.CCImmune);
            _hero.CombatEvents.Subscribe(CharacterEventType.OnDealHitAttack, (_, _) => _hits++);
            for (var i = 0; i < EnemyCount; i++) _enemies.Add(CreateEnemy(i));
        }

        /// <summary>Lets each enemy use all its skills once, so that nothing is loaded for the first use of a skill during the measurement.</summary>
        public void WarmUpSkills()
        {
            for (var skill = 0; skill < _enemies.Max(enemy => enemy.Skills.Count); skill++)
            {
                foreach (var enemy in _enemies)
                    if (skill < enemy.Skills.Count && enemy.GetSkill(enemy.Skills[skill].Slot) is { Info: not null } skillToCast)
                        enemy.Cast(skillToCast);
                for (var i = 0; i < 3 * FramesPerSecond; i++) World.RunFrame(draw: false);
            }
        }

        protected override void OnFixedStep()
        {
            _hero.FixedUpdateCharacter();
            foreach (var enemy in _enemies) enemy.FixedUpdateCharacter();
        }

        protected override void OnEveryFrame()
        {
            _hero.UpdateCharacter();
            foreach (var enemy in _enemies) enemy.UpdateCharacter();
        }

        private EnemyController CreateEnemy(int number)
        {
            var enemy = EnemyKinds[number % EnemyKinds.Length].Template()
                .Create(new Vector3(number * 0.3f - 9, UnitMovement.SkinWidth, 0), Quaternion.Identity).Get<EnemyController>()!;
            enemy.OnSpawn();
            enemy.Stats.ReplaceMaxHealth(1e9f);
            enemy.Target = _hero;
            return enemy;
        }
    }
}
