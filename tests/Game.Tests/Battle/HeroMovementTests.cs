/*
 * Runs the hero's movement on small text maps and measures running, dashing, jumping, falling,
 * forces and the camera that follows. StartBattle builds the map, stores the hero in _hero and
 * steps the world until he is under control, so tests call it before they touch _hero. They then
 * hold keys or set position and velocity directly, step frame by frame and compare positions with
 * multiples of CellSize. The nested classes at the end count collisions, drive a crowd of heroes,
 * record paths and supply input. SameInputGivesSamePathAtAnyFrameRate is the exception: it
 * disposes _world and runs worlds of its own.
 */
using System.Numerics;

namespace Eightfold.Tests;

public sealed class HeroMovementTests : IDisposable
{
    private const float CellSize = HeroBattle.CellSize;
    /// <summary>
    /// Height of a hero who stands on the lowest map row: the top of one cell plus the gap that the
    /// movement keeps from surfaces.
    /// </summary>
    private const float GroundY = CellSize + UnitMovement.SkinWidth;

    private readonly GameWorld _world = new();
    private PlayerController _hero = null!;

    private float HeroY => _hero.Transform.Position.Y;

    public void Dispose() => _world.Dispose();

    /// <summary>
    /// The map is also placed 5000 units to either side, where neighbouring float values are about
    /// 0.0005 apart, so rounding errors in the collision code would show.
    /// </summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-5000)]
    [InlineData(5000)]
    public void HeroStaysGroundedOnSlopes(float x)
    {
        StartBattle("""
            .../##\....
            ../####\...
            ###########
            """, x);
        var maxHeight = 0f;
        _world.Input.Hold(Key.D);
        // The loop ends after 12 units or 200 frames. The check of X behind it tells a hero who
        // arrived from one who ran out of frames.
        for (var frame = 0; frame < 200 && _hero.Transform.Position.X < x + 12; frame++)
        {
            _world.Step();
            Assert.True(_hero.State.IsGrounded, $"it left the ground at {_hero.Transform.Position}");
            maxHeight = Math.Max(maxHeight, HeroY);
        }
        Assert.True(_hero.Transform.Position.X > x + 11.9f, $"it got stuck at {_hero.Transform.Position}");
        // The hill is two rows high, so the hero must have reached its top, 2.56 units above the
        // ground, and be down again at the end.
        Assert.Equal(GroundY + 2 * CellSize, maxHeight, 0.01f);
        Assert.Equal(GroundY, HeroY, 0.005f);
    }

    [Fact]
    public void DashSlowsDownEvenlyToRun()
    {
        StartBattle("..............................\n##############################");
        _world.Input.Hold(Key.D);
        _world.Step(20);
        _world.Press(Key.X, 4, framesAfterRelease: 8);
        Assert.True(_hero.PlayerState.IsDashing);
        // With an infinite first speed, the first comparison has no upper limit. The position used
        // is the drawn one, so uneven motion on the screen counts as well.
        var (x, speed) = (_hero.Transform.DrawnPosition.X, float.PositiveInfinity);
        for (var frame = 0; frame < 50; frame++)
        {
            _world.Step();
            var previous = (X: x, Speed: speed);
            (x, speed) = (_hero.Transform.DrawnPosition.X, _hero.Transform.DrawnPosition.X - previous.X);
            // The speed per frame may fall but hardly rise, and it must not drop below 0.05, as
            // the hero goes on running after the dash.
            Assert.InRange(speed, 0.05f, previous.Speed + 0.01f);
        }
        Assert.False(_hero.PlayerState.IsDashing);
    }

    /// <summary>Some enemies carry a hero lying. Then the feet are beside the hero, not below.</summary>
    [Fact]
    public void CameraStaysInPlaceWhenHeroIsLaidDown()
    {
        StartBattle("...\n###");
        var target = HeroCameraTarget.GetOrCreate(_hero);
        _world.Step(5);
        _hero.Statuses.Request(this, UnitStatus.Immovable);
        _hero.SetPosition(_hero.Transform.Position + Vector3.UnitY);
        // The camera target gets a second to settle at the raised hero, so that a later change can
        // come only from the tilt.
        _world.Step(60);
        var position = target.Position;
        Assert.True(_hero.Tilt.RotateUnit(80));
        // The target is compared twice: directly after the turn, before a frame has passed, and
        // again after the next frame.
        Assert.Equal(position, target.Position);
        _world.Step();
        Assert.InRange(Vector3.Distance(position, target.Position), 0, 0.01f);
    }

    /// <summary>A ledge below the hero raises the ground suddenly, and in the second jump the camera has to rise with the hero.</summary>
    [Fact]
    public void CameraFollowsDoubleJumpOntoLedgeSmoothly()
    {
        const float MaxSpeedChange = 0.12f;
        StartBattle("""
            .....##########
            .....##########
            .....##########
            ###############
            """);
        var rig = Template.FromText("""<object name="camera"><Camera /><CameraRig offset="0 1.95" smoothingSeconds="0.14 0.16" maxLag="0.8" /></object>""")
            .Create().Get<CameraRig>()!;
        var target = rig.Target = HeroCameraTarget.GetOrCreate(_hero);
        _world.Step(60);
        var (height, speed) = (rig.Center.Y, 0f);
        _world.Input.Hold(Key.D);
        for (var frame = 0; frame < 120; frame++)
        {
            // Space is held in frames 1 to 15 and again from 20 to 35, so the second jump starts
            // in the air.
            if (frame is 1 or 20) _world.Input.Hold(Key.Space);
            else if (frame is 16 or 36) _world.Input.Release(Key.Space);
            _world.Step();
            var nextSpeed = rig.Center.Y - height;
            // Speed here is the change of the camera's height per frame. Comparing it with the
            // speed of the frame before limits the acceleration, so a sudden jerk fails even if
            // the camera ends up in the right place.
            Assert.Equal(speed, nextSpeed, MaxSpeedChange);
            (height, speed) = (rig.Center.Y, nextSpeed);
            // Frame 30 lies in the second jump. After the pause, height and speed still hold the
            // values from before it, so the view also has to resume at its old pace.
            if (frame != 30) continue;
            // Strong hits stop the time for some frames. The view has to stop, too.
            World.Time.Scale.Request("hit", 0);
            _world.Step(6);
            World.Time.Scale.Release("hit");
            Assert.Equal(height, rig.Center.Y, 0.001f);
        }
        Assert.Equal(GroundY + 3 * CellSize, HeroY, 0.01f);

        // A hero who is switched in appears in another place than before.
        target.Object.ActiveSelf = false;
        target.Object.ActiveSelf = true;
        _hero.SetPosition(new Vector3(CellSize, GroundY, 0));
        _world.Step();
        // The hero has moved down three rows, 3.84 units, in one step. The target has to be within
        // 0.05 after a single frame, so it must jump there and not glide.
        Assert.Equal(GroundY, target.Position.Y, 0.05f);
    }

    /// <summary>Icicles, frost and silk can slow the hero at the same time.</summary>
    [Fact]
    public void SlowedHeroNeverMovesBackwards()
    {
        StartBattle("##########");
        // Three reductions of 0.4 add up to 1.2, which would turn the speed factor into 1 - 1.2 =
        // -0.2 without a lower limit. Each effect has an ID of its own, so that they count
        // separately.
        for (var i = 0; i < 3; i++)
            _hero.EffectManager.AddEffect(Effects.Parse("effect_type StatChanger stat_id MoveSpeed calculation PercentAdd value -0.4"), Guid.NewGuid());
        var startX = _hero.Position2D.X;
        _world.Input.Hold(Key.D);
        _world.Step(20);
        // The hero must not move forwards either: the position is compared exactly.
        Assert.Equal(startX, _hero.Position2D.X);
    }

    [Fact]
    public void WallStopsHeroAndIsReportedOncePerStep()
    {
        StartBattle("""
            ....#.
            ....#.
            ######
            """, controller: "WallCounter");
        var counter = (WallCounter)_hero;
        _world.Input.Hold(Key.D);
        _world.Step(90);
        // The wall begins at column 4, x = 5.12. The hero's centre stops 0.25 plus the skin width
        // before it.
        Assert.Equal(4 * CellSize - 0.25f - UnitMovement.SkinWidth, _hero.Transform.Position.X, 0.002f);
        var before = counter.CollisionCount;
        _world.Step(60);
        // Sixty frames last one second, which holds 50 fixed steps. A report per frame would give
        // 60, and two per step 100.
        Assert.Equal(50, counter.CollisionCount - before);
        Assert.True(_hero.State.IsGrounded);
    }

    [Fact]
    public void HeroJumpsOntoPlatformAndDropsThroughIt()
    {
        StartBattle("""
            .==.
            ....
            ####
            """);
        _world.Press(Key.Space, 30);
        _world.Step(40);
        // The platform is two rows above the ground, and he can land on it because it lets him
        // pass from below.
        Assert.Equal(GroundY + 2 * CellSize, HeroY, 0.005f);
        Assert.True(_hero.Movement.IsOnPlatform);
        _world.Press(Key.S, 3);
        _world.Step(60);
        Assert.Equal(GroundY, HeroY, 0.005f);
    }

    /// <summary>A short press gives a low jump. A third press in the air has no effect.</summary>
    [Fact]
    public void HeroCanJumpTwiceAndJumpLow()
    {
        StartBattle("####");
        var jumps = new List<string>();
        _hero.SkeletonAnimation.Started.Add(entry => jumps.Add(entry.Name));
        var singleJumpHeight = MeasureJumpHeight(pressFrames: [0], holdFrames: 20);
        Assert.InRange(singleJumpHeight, 3, 3.2f);
        Assert.InRange(MeasureJumpHeight(pressFrames: [0], holdFrames: 2), 0.5f, 1.5f);
        // The presses in frames 0, 24 and 40 must lift him at least one unit higher than a single
        // jump, but to no more than twice its height.
        Assert.InRange(MeasureJumpHeight(pressFrames: [0, 24, 40], holdFrames: 12), singleJumpHeight + 1, 2 * singleJumpHeight);
        // The three measurements start 1 + 1 + 2 jumps. The third press of the last one must not
        // add a fifth.
        Assert.Equal(4, jumps.Count(name => name is "jump_start" or "double_jump"));

        // Plays the given presses for 100 frames and returns the greatest height above the ground.
        // The calls follow one another in the same world, so the hero has to be back on the ground
        // when a call ends.
        float MeasureJumpHeight(int[] pressFrames, int holdFrames)
        {
            var maxHeight = 0f;
            for (var frame = 0; frame < 100; frame++)
            {
                if (Array.Exists(pressFrames, pressFrame => pressFrame == frame)) _world.Input.Hold(Key.Space);
                if (Array.Exists(pressFrames, pressFrame => pressFrame + holdFrames == frame)) _world.Input.Release(Key.Space);
                _world.Step();
                maxHeight = Math.Max(maxHeight, HeroY - GroundY);
            }
            return maxHeight;
        }
    }

    /// <summary>
    /// The limit belongs to the hard landings: -0.9 is hard, -0.89 is not.
    /// </summary>
    [Theory]
    [InlineData(-0.89f, false)]
    [InlineData(-0.9f, true)]
    public void FastFallCausesHardLanding(float velocityY, bool isHard)
    {
        StartBattle("####");
        _hero.SetPosition(_hero.Transform.Position + new Vector3(0, 0.5f, 0));
        // The hero was lifted by hand, so the grounded state is cleared by hand too, before the
        // falling speed is set.
        _hero.State.IsGrounded = false;
        _hero.Movement.Velocity.Y = velocityY;
        _world.Step(2);
        Assert.True(_hero.State.IsGrounded);
        Assert.Equal(isHard, _hero.Movement.IsHardLanding);
    }

    /// <summary>Forces continue to act on a flying hero, even close to the ground.</summary>
    [Fact]
    public void FlyingHeroIsNotGrounded()
    {
        StartBattle("########");
        (_hero.IsFlyingCharacter, _hero.State.IsGrounded) = (true, false);
        _hero.Movement.SetFalling(false);
        _hero.Movement.Stop();
        // The force lasts half a second and ten frames take about 0.17 seconds, so it must still
        // be there at the end unless something cancelled it.
        _hero.Movement.AddForceOverTime(new Curve(new Curve.Key(0, 0.05f), new Curve.Key(0.5f, 0.05f)), ForceAxis.X);
        _world.Step(10);
        Assert.Equal((false, true), (_hero.State.IsGrounded, _hero.Movement.HasForce(ForceAxis.X)));
    }

    /// <summary>Without gravity, the prediction stops at five seconds.</summary>
    [Fact]
    public void TimeToTopOfJumpIsPredicted()
    {
        StartBattle("####");
        _world.Input.Hold(Key.Space);
        _world.Step(5);
        var (predictedSeconds, frames) = (_hero.Movement.PredictSecondsToTop(), 0);
        // Counts the frames until the hero stops rising. The prediction was made before the loop
        // and may be off by 0.04 seconds, a little over two frames.
        for (; _hero.Movement.Velocity.Y > 0; frames++) _world.Step();
        Assert.Equal(frames / 60f, predictedSeconds, 0.04f);
        Assert.Equal(0, _hero.Movement.PredictSecondsToTop());
        _hero.Statuses.Request("test", UnitStatus.Weightless);
        _hero.Movement.Velocity.Y = 1;
        Assert.Equal(5, _hero.Movement.PredictSecondsToTop(), 0.1f);
    }

    /// <summary>The hero is lifted up to free space, if there is any within a limited distance.</summary>
    [Theory]
    [InlineData(2, 2)]
    [InlineData(40, 21)]
    public void HeroInsideGroundIsLiftedOut(int depth, float maxLift)
    {
        // The map is solid, and the hero is put at the top of its lowest row. With 2 rows the
        // surface is at 2.56, and he must end between 2 and 2.67. With 40 rows it is at 51.2, out
        // of reach, and the lift must end between 21 and 22.28.
        StartBattle(string.Join('\n', Enumerable.Repeat("####", depth)));
        _hero.SetPosition(new Vector3(2 * CellSize, CellSize + UnitMovement.SkinWidth, 0));
        _hero.Movement.LiftOutOfGround();
        Assert.InRange(HeroY, Math.Min(depth * CellSize, maxLift), Math.Min(depth * CellSize + 0.11f, maxLift + CellSize));
    }

    /// <summary>The last value of the force's curve still applies, and the end is reported once. The curve may begin later.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(0.2f)]
    public void ForceEndsWithItsCurve(float startTime)
    {
        StartBattle("########");
        var endCount = 0;
        var distances = new List<float>();
        _hero.Movement.AddForceOverTime(
            new Curve(new Curve.Key(startTime, 0.1f), new Curve.Key(startTime + 0.1f, 0.3f)), ForceAxis.X, onEnded: () => endCount++);
        // Twenty frames are a third of a second, enough for the later curve too, which ends at 0.3
        // seconds.
        for (var frame = 0; frame < 20; frame++)
        {
            var before = _hero.Movement.LastMovement;
            _world.Step();
            // Some frames pass without a fixed step and leave LastMovement as it was. They are
            // skipped, as are steps without a push to the right, so the last entry is the force's
            // final step.
            if (_hero.Movement.LastMovement != before && _hero.Movement.LastMovement.X > 0) distances.Add(_hero.Movement.LastMovement.X);
        }
        Assert.Equal(1, endCount);
        Assert.Equal(0.3f, distances[^1], 0.0001f);
        Assert.False(_hero.Movement.HasForce(ForceAxis.X));
    }

    /// <summary>
    /// The attacks lunge at the enemy beyond the hole. Their last steps are longer than the distance kept from the edge. At a
    /// high attack speed, the attacks end before their lunges.
    /// </summary>
    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public void LungeStopsAtHole(float attackSpeed)
    {
        StartBattle("########~~####");
        _hero.LoadHero(new PlayerHero(5));
        _hero.RecalculateStats();
        // The attack speed is set after the stats were calculated, so that the calculation cannot
        // replace it.
        _hero.Stats.StatCollection.InitStat(StatType.AttackSpeed, attackSpeed);
        HeroBattle.SpawnEnemy(_hero, "walker", new Vector3(11 * CellSize, GroundY, 0)).Statuses.Request("test", UnitStatus.Stunned);
        // The hole begins at column 8. The attacks start from seven distances, 0.4 to 2.8 units
        // before the edge, so that different steps of the lunge come close to it.
        for (var distance = 0.4f; distance < 3; distance += 0.4f)
        {
            _hero.SetPosition(new Vector3(8 * CellSize - distance, GroundY, 0));
            // The key is held for 80 frames, and 60 more let the last attack run out before the
            // check.
            _world.Press(Key.Z, 80, framesAfterRelease: 60);
            Assert.True(_hero.State.IsGrounded, $"{distance} before the hole: she has fallen to {_hero.Position2D}");
        }
    }

    /// <summary>Sixty heroes run back and forth.</summary>
    [Fact]
    public void RunningHeroesAllocateNoMemory()
    {
        StartBattle("#" + new string('.', 60) + "#\n" + new string('#', 62));
        new SceneObject("crowd").Add<HeroCrowd>();
        // The first 15 seconds are not measured, so that memory allocated once at the start does
        // not count.
        _world.Step(900);
        Assert.Equal(0, Garbage.Measure(() => _world.Step(60)));
    }

    /// <summary>Half a minute of input at three frame rates.</summary>
    [Fact]
    public void SameInputGivesSamePathAtAnyFrameRate()
    {
        // RecordPath starts and stops worlds of its own, so the one from the field has to end
        // first. xUnit calls Dispose once more after the test.
        _world.Dispose();
        var paths = new[] { 30, 60, 144 }.Select(RecordPath).ToArray();
        // A hero who stands still would give equal paths at any rate. More than 500 different
        // positions show that there is something to compare.
        Assert.True(paths[0].Distinct().Count() > 500, "hardly a way at all");
        Assert.Equal(paths[0], paths[1]);
        Assert.Equal(paths[0], paths[2]);

        static List<Vector3> RecordPath(int hertz)
        {
            const int Frames = 1800;
            // A new RandomInput per run starts again from the same seed, so the three runs get the
            // same key presses.
            World.Start(new WorldOptions(TestWorld.ContentFolder, Input: new RandomInput()));
            World.Assets.Register(typeof(GameManager).Assembly);
            var hero = HeroBattle.Start("""
                #..................#
                #.......==.........#
                #...==......./##\..#
                #......(((#######\.#
                ####################
                """).Hero;
            var path = new List<Vector3>(Frames);
            new SceneObject("recorder").Add<Recorder>(recorder => recorder.Record = () => path.Add(hero.Transform.Position));
            while (path.Count < Frames) World.Advance(1.0 / hertz);
            World.Stop();
            // One call of Advance can run more than one frame, so the list may have grown past the
            // limit and is cut to equal length.
            return path[..Frames];
        }
    }

    private void StartBattle(string map, float x = 0, string controller = "PlayerController")
    {
        // The template in HeroBattle names the controller class as text, so this assembly is
        // registered before the battle starts.
        World.Assets.Register(typeof(WallCounter).Assembly);
        _hero = HeroBattle.Start(map, x, controllerClass: controller).Hero;
        _world.StepUntil(() => _hero.State.IsControlled);
    }

    /// <summary>
    /// Stands in for the normal controller and counts how often the movement reports a wall on the
    /// right.
    /// </summary>
    public sealed class WallCounter : PlayerController
    {
        public int CollisionCount { get; private set; }

        public override void OnBlockedOnRight() => CollisionCount++;
    }

    /// <summary>
    /// Spawns sixty heroes one unit apart and updates them in the fixed step and in the frame, as
    /// HeroBattle does for its single hero.
    /// </summary>
    private sealed class HeroCrowd : SceneComponent
    {
        private readonly PlayerController[] _heroes =
            [.. Enumerable.Range(0, 60).Select(i => HeroBattle.SpawnHero(new Vector3(2 + i, GroundY, 0), ai: new RunningAI(i)))];

        protected override void OnFixedStep()
        {
            foreach (var hero in _heroes) hero.FixedUpdateCharacter();
        }

        protected override void OnEveryFrame()
        {
            foreach (var hero in _heroes) hero.UpdateCharacter();
        }
    }

    private sealed class RunningAI(int index) : IHeroInputSource
    {
        /// <summary>
        /// Changes direction after 40 frames by integer division, and each hero is 7 frames ahead
        /// of the one before. In frame 0, hero 5 gets 35 / 40 = 0 and runs right, while hero 6 gets
        /// 42 / 40 = 1 and runs left.
        /// </summary>
        public float MoveInput => (World.Time.FrameNumber + index * 7) / 40 % 2 == 0 ? 1 : -1;

        public bool IsAttackRequested => false;

        public bool IsJumpRequested => false;

        public SkillInput SkillInput => SkillInput.None;
    }

    private sealed class Recorder : SceneComponent
    {
        public Action Record { get; set; } = () => { };

        /// <summary>
        /// Records in the late part of the frame, after the hero's update in OnEveryFrame.
        /// </summary>
        protected override void OnLateFrame() => Record();
    }

    /// <summary>Random key presses with a fixed seed. They depend on the number of reads, not on the time.</summary>
    private sealed class RandomInput : IInputSource
    {
        /// <summary>
        /// D is listed twice with separate timers and counts as held if either entry is, so the
        /// hero tends to the right.
        /// </summary>
        private static readonly Key[] Keys = [Key.A, Key.D, Key.D, Key.Space, Key.X, Key.Z, Key.S];

        private readonly Random _random = new(8);
        private readonly int[] _remainingReads = new int[Keys.Length];
        private readonly bool[] _isHeld = new bool[Keys.Length];

        public string Clipboard { get; set; } = "";

        public void Read(InputSnapshot into)
        {
            for (var i = 0; i < Keys.Length; i++)
            {
                // The right side still sees the old state: a key that was held is now released for
                // a draw of 2 to 89, and one that was up is held for 2 to 39. A draw of 2 lasts
                // three reads, this one and two more. The counters start at 0, so the first read
                // presses all keys.
                if (_remainingReads[i]-- <= 0) (_isHeld[i], _remainingReads[i]) = (!_isHeld[i], _random.Next(2, _isHeld[i] ? 90 : 40));
                if (_isHeld[i]) into.Keys[Keys[i]] = true;
            }
        }
    }
}
