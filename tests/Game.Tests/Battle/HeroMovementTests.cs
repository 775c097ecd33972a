using System.Numerics;

namespace Eightfold.Tests;

public sealed class HeroMovementTests : IDisposable
{
    private const float Cell = HeroBattle.Cell;
    private const float Ground = Cell + UnitMovement.SkinWidth;

    private readonly GameWorld _world = new();
    private PlayerController _hero = null!;

    private float Height => _hero.Transform.Position.Y;

    public void Dispose() => _world.Dispose();

    [Theory]
    [InlineData(0)]
    [InlineData(-5000)]
    [InlineData(5000)]
    public void AHeroKeepsToTheGroundUphillAndDownhill(float x)
    {
        Begin("""
            .../##\....
            ../####\...
            ###########
            """, x);
        var highest = 0f;
        _world.Input.Hold(Key.D);
        for (var frame = 0; frame < 200 && _hero.Transform.Position.X < x + 12; frame++)
        {
            _world.Step();
            Assert.True(_hero.State.IsGrounded, $"it left the ground at {_hero.Transform.Position}");
            highest = Math.Max(highest, Height);
        }
        Assert.True(_hero.Transform.Position.X > x + 11.9f, $"it got stuck at {_hero.Transform.Position}");
        Assert.Equal(Ground + 2 * Cell, highest, 0.01f);
        Assert.Equal(Ground, Height, 0.005f);
    }

    [Fact]
    public void AWallStopsAHeroAndIsFeltOnceAStep()
    {
        Begin("""
            ....#.
            ....#.
            ######
            """, controller: "WallCounter");
        var counter = (WallCounter)_hero;
        _world.Input.Hold(Key.D);
        _world.Step(90);
        Assert.Equal(4 * Cell - 0.25f - UnitMovement.SkinWidth, _hero.Transform.Position.X, 0.002f);
        var before = counter.Bumps;
        _world.Step(60);
        Assert.Equal(50, counter.Bumps - before);
        Assert.True(_hero.State.IsGrounded);
    }

    [Fact]
    public void AHeroJumpsThroughAPlatformOntoItAndDropsBack()
    {
        Begin("""
            .==.
            ....
            ####
            """);
        _world.Press(Key.Space, 30);
        _world.Step(40);
        Assert.Equal(Ground + 2 * Cell, Height, 0.005f);
        Assert.True(_hero.Movement.IsOnPlatform);
        _world.Press(Key.S, 3);
        _world.Step(60);
        Assert.Equal(Ground, Height, 0.005f);
    }

    /// <summary>A short press gives a low jump. A third press in the air has no effect.</summary>
    [Fact]
    public void AHeroJumpsTwiceAndAShortPressIsALowJump()
    {
        Begin("####");
        var jumps = new List<string>();
        _hero.SkeletonAnimation.Started.Add(entry => jumps.Add(entry.Name));
        var single = MeasureJumpHeight(pressFrames: [0], held: 20);
        Assert.InRange(single, 3, 3.2f);
        Assert.InRange(MeasureJumpHeight(pressFrames: [0], held: 2), 0.5f, 1.5f);
        Assert.InRange(MeasureJumpHeight(pressFrames: [0, 24, 40], held: 12), single + 1, 2 * single);
        Assert.Equal(4, jumps.Count(name => name is "jump_start" or "double_jump"));

        float MeasureJumpHeight(int[] pressFrames, int held)
        {
            var highest = 0f;
            for (var frame = 0; frame < 100; frame++)
            {
                if (Array.Exists(pressFrames, at => at == frame)) _world.Input.Hold(Key.Space);
                if (Array.Exists(pressFrames, at => at + held == frame)) _world.Input.Release(Key.Space);
                _world.Step();
                highest = Math.Max(highest, Height - Ground);
            }
            return highest;
        }
    }

    [Theory]
    [InlineData(-0.89f, false)]
    [InlineData(-0.9f, true)]
    public void WhoComesDownFastLandsHard(float velocityY, bool isHard)
    {
        Begin("####");
        _hero.SetPosition(_hero.Transform.Position + new Vector3(0, 0.5f, 0));
        _hero.State.IsGrounded = false;
        _hero.Movement.MoveVelocity.Y = velocityY;
        _world.Step(2);
        Assert.True(_hero.State.IsGrounded);
        Assert.Equal(isHard, _hero.Movement.IsHardLanding);
    }

    /// <summary>Forces continue to act on a flying hero, even close to the ground.</summary>
    [Fact]
    public void TheGroundDoesntCatchWhoHovers()
    {
        Begin("########");
        (_hero.IsFlyingCharacter, _hero.State.IsGrounded) = (true, false);
        _hero.Movement.SetFall(false);
        _hero.Movement.Stop();
        _hero.Movement.AddForceOverTime(new Curve(new Curve.Key(0, 0.05f), new Curve.Key(0.5f, 0.05f)), ForceType.X);
        _world.Step(10);
        Assert.Equal((false, true), (_hero.State.IsGrounded, _hero.Movement.HaveForce(ForceType.X)));
    }

    /// <summary>Without gravity, the prediction stops at five seconds.</summary>
    [Fact]
    public void AHeroKnowsWhenHeIsAtTheTop()
    {
        Begin("####");
        _world.Input.Hold(Key.Space);
        _world.Step(5);
        var (told, frames) = (_hero.Movement.PredictSecondsToTop(), 0);
        for (; _hero.Movement.MoveVelocity.Y > 0; frames++) _world.Step();
        Assert.Equal(frames / 60f, told, 0.04f);
        Assert.Equal(0, _hero.Movement.PredictSecondsToTop());
        _hero.Statuses.Request("test", UnitStatus.Weightless);
        _hero.Movement.MoveVelocity.Y = 1;
        Assert.Equal(5, _hero.Movement.PredictSecondsToTop(), 0.1f);
    }

    /// <summary>The hero is lifted up to free space, if there is any within a limited distance.</summary>
    [Theory]
    [InlineData(2, 2)]
    [InlineData(40, 21)]
    public void WhoStandsInTheGroundIsLiftedOutOfIt(int depth, float most)
    {
        Begin(string.Join('\n', Enumerable.Repeat("####", depth)));
        _hero.SetPosition(new Vector3(2 * Cell, Cell + UnitMovement.SkinWidth, 0));
        _hero.Movement.LiftOutOfGround();
        Assert.InRange(Height, Math.Min(depth * Cell, most), Math.Min(depth * Cell + 0.11f, most + Cell));
    }

    /// <summary>The last value of the force's curve still applies, and the end is reported once.</summary>
    [Fact]
    public void AForceEndsWithTheEndOfItsCurve()
    {
        Begin("########");
        var ends = 0;
        var distances = new List<float>();
        _hero.Movement.AddForceOverTime(new Curve(new Curve.Key(0, 0.1f), new Curve.Key(0.1f, 0.3f)), ForceType.X, onEndForce: () => ends++);
        for (var frame = 0; frame < 20; frame++)
        {
            var before = _hero.Movement.LastMoved;
            _world.Step();
            if (_hero.Movement.LastMoved != before && _hero.Movement.LastMoved.X > 0) distances.Add(_hero.Movement.LastMoved.X);
        }
        Assert.Equal(1, ends);
        Assert.Equal(0.3f, distances[^1], 0.0001f);
        Assert.False(_hero.Movement.HaveForce(ForceType.X));
    }

    /// <summary>Sixty heroes run back and forth.</summary>
    [Fact]
    public void ACrowdLeavesNothingToCollect()
    {
        Begin("#" + new string('.', 60) + "#\n" + new string('#', 62));
        new SceneObject("crowd").Add<Crowd>();
        _world.Step(900);
        Assert.Equal(0, Garbage.Of(() => _world.Step(60)));
    }

    /// <summary>Half a minute of input at three frame rates.</summary>
    [Fact]
    public void TheSameInputLeadsTheSameWayOnEveryDisplay()
    {
        _world.Dispose();
        var ways = new[] { 30, 60, 144 }.Select(RecordPath).ToArray();
        Assert.True(ways[0].Distinct().Count() > 500, "hardly a way at all");
        Assert.Equal(ways[0], ways[1]);
        Assert.Equal(ways[0], ways[2]);

        static List<Vector3> RecordPath(int hertz)
        {
            const int Frames = 1800;
            World.Start(new WorldOptions(TestWorld.ContentFolder, Input: new Recording()));
            World.Assets.Register(typeof(GameManager).Assembly);
            var hero = HeroBattle.Begin("""
                #..................#
                #.......==.........#
                #...==......./##\..#
                #......(((#######\.#
                ####################
                """).Hero;
            var way = new List<Vector3>(Frames);
            new SceneObject("recorder").Add<Recorder>(recorder => recorder.Record = () => way.Add(hero.Transform.Position));
            while (way.Count < Frames) World.Advance(1.0 / hertz);
            World.Stop();
            return way[..Frames];
        }
    }

    private void Begin(string map, float x = 0, string controller = "PlayerController")
    {
        World.Assets.Register(typeof(WallCounter).Assembly);
        _hero = HeroBattle.Begin(map, x, controller: controller).Hero;
        _world.StepUntil(() => _hero.State.IsControlled);
    }

    public sealed class WallCounter : PlayerController
    {
        public int Bumps { get; private set; }

        public override void OnMoveRightCollideWall() => Bumps++;
    }

    private sealed class Crowd : SceneComponent
    {
        private readonly PlayerController[] _heroes =
            [.. Enumerable.Range(0, 60).Select(i => HeroBattle.Make(new Vector3(2 + i, Ground, 0), ai: new Restless(i)))];

        protected override void OnFixedStep()
        {
            foreach (var hero in _heroes) hero.FixedUpdateCharacter();
        }

        protected override void OnEveryFrame()
        {
            foreach (var hero in _heroes) hero.UpdateCharacter();
        }
    }

    private sealed class Restless(int number) : IPlayerAIController
    {
        public float MoveInput => (World.Time.FrameNumber + number * 7) / 40 % 2 == 0 ? 1 : -1;

        public bool IsAttack => false;

        public bool IsJump => false;

        public SkillInput SkillInput => SkillInput.None;
    }

    private sealed class Recorder : SceneComponent
    {
        public Action Record { get; set; } = () => { };

        protected override void OnLateFrame() => Record();
    }

    /// <summary>Random key presses with a fixed seed. They depend on the number of reads, not on the time.</summary>
    private sealed class Recording : IInputSource
    {
        private static readonly Key[] Keys = [Key.A, Key.D, Key.D, Key.Space, Key.X, Key.Z, Key.S];

        private readonly Random _random = new(8);
        private readonly int[] _left = new int[Keys.Length];
        private readonly bool[] _isHeld = new bool[Keys.Length];

        public string Clipboard { get; set; } = "";

        public void Read(InputSnapshot into)
        {
            for (var i = 0; i < Keys.Length; i++)
            {
                if (_left[i]-- <= 0) (_isHeld[i], _left[i]) = (!_isHeld[i], _random.Next(2, _isHeld[i] ? 90 : 40));
                if (_isHeld[i]) into.Keys[Keys[i]] = true;
            }
        }
    }
}
