using System.Numerics;

namespace Eightfold.Bench;

/// <summary>
/// Vuru in the midst of sixty enemies of the costliest kinds: all walk, strike, are hit and fall by the rules of the game.
/// Beside the time that a frame has. None of it may leave anything for the garbage collector.
/// </summary>
internal sealed class Brawl() : Measure("Vuru against 60 enemies in a logic frame", 0.25)
{
    private const int Enemies = 60;
    private const int Frames = 60;

    private static readonly EnemyIdEnum[] Kinds =
        [EnemyIdEnum.Runner, EnemyIdEnum.Anubis, EnemyIdEnum.ArmoredSoul, EnemyIdEnum.SerpentSoldier, EnemyIdEnum.Crawler, EnemyIdEnum.Scarecrow];

    private static int _hits;

    public override double Run()
    {
        World.Start(new WorldOptions("content"));
        World.Assets.Register(typeof(EnemyController).Assembly);
        // The same fight each time.
        RandNumber.ResetRandom(1);
        var fight = new SceneObject("fight").Add<Fight>();
        fight.Rehearse();
        // By then most have felt each of his blows, and bear what is seen of it.
        for (var i = 0; i < 100 * Frames; i++) World.Frame(draw: false);
        _hits = 0;
        var (ours, _) = Medians(21, Second, () => { });
        // Few of a crowd come close at a time.
        if (_hits < Enemies / 3) throw new InvalidOperationException($"only {_hits} hits");
        if (Garbage.Of(Second) is > 0 and var left) throw new InvalidOperationException($"{left} bytes of garbage in a second");
        World.Stop();
        return ours / Frames / Clock.FrameLength;
    }

    private static void Second()
    {
        for (var i = 0; i < Frames; i++) World.Frame(draw: false);
    }

    private sealed class Fight : SceneComponent, IPlayerAIController
    {
        private readonly List<EnemyController> _enemies = [];
        private PlayerController _hero = null!;

        public float MoveInput => World.Time.FrameNumber / 200 % 2 == 0 ? 0.1f : -0.1f;

        public bool IsAttack => true;

        public bool IsJump => false;

        public SkillInput SkillInput => SkillInput.None;

        protected override void OnCreated()
        {
            var ground = new SceneObject("ground") { Layer = World.Collisions.Layers["Ground"] };
            ground.Transform.Position = new Vector3(0, -0.5f, 0);
            ground.Add<BoxCollider>(box => box.Size = new Vector2(200, 1));
            World.Assets.Template("effects/battle")!.Create();
            _hero = TrainingScene.Create(TestHeroes.CreateHero(0), new Vector3(0, UnitMovement.SkinWidth, 0));
            _hero.PlayerAIController = this;
            _hero.GamePlayStart();
            // Nobody dies, and nothing keeps him from striking: the crowd stays as it is, and feels him.
            _hero.Stat.SetNewValueToHealth(1e9f);
            _hero.Statuses.Request(nameof(Brawl), UnitStatus.CCImmune);
            _hero.CharacterTriggerEvent.RegisterTrigger(CharacterEventType.OnDealHitAttack, (_, _) => _hits++);
            for (var i = 0; i < Enemies; i++) _enemies.Add(Make(i));
        }

        /// <summary>Few strike at a time. What each needs for its first blow is there when it is measured.</summary>
        public void Rehearse()
        {
            for (var skill = 0; skill < _enemies.Max(enemy => enemy.Skills.Count); skill++)
            {
                foreach (var enemy in _enemies)
                    if (skill < enemy.Skills.Count && enemy.GetSkill(enemy.Skills[skill].Slot) is { Info: not null } deed)
                        enemy.Cast(deed);
                for (var i = 0; i < 3 * Frames; i++) World.Frame(draw: false);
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

        private EnemyController Make(int number)
        {
            var enemy = Kinds[number % Kinds.Length].Template().Create(new Vector3(number * 0.3f - 9, UnitMovement.SkinWidth, 0), Quaternion.Identity).Get<EnemyController>()!;
            enemy.OnSpawn();
            enemy.Stat.SetNewValueToHealth(1e9f);
            enemy.Target = _hero;
            return enemy;
        }
    }
}
