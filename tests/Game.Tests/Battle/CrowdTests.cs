using System.Numerics;

namespace Eightfold.Tests;

/// <summary>As many units as the largest battles have, all busy.</summary>
public sealed class CrowdTests : IDisposable
{
    private const int Units = 60;
    private const int Frames = 600;

    /// <summary>Bytes of the record that each beginning animation hands to whoever asked for it.</summary>
    private const int Record = 100;

    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>Animations that begin are all that it leaves for the garbage collector.</summary>
    [Fact]
    public void ABusyCrowdLeavesNoGarbage()
    {
        var crowd = HeroBattle.Begin("########################################").Object.Add<Crowd>();
        for (var i = 0; i < Units; i++) crowd.Add(i);
        // Until every list and pool has found its size.
        _world.Step(900);
        var (begun, before) = (crowd.Begun, GC.GetAllocatedBytesForCurrentThread());
        _world.Step(Frames);
        var garbage = GC.GetAllocatedBytesForCurrentThread() - before;
        begun = crowd.Begun - begun;
        Assert.InRange(begun, Units * 5, Units * 200);
        Assert.True(garbage <= begun * Record, $"{garbage} bytes for {begun} animations");
    }

    private sealed class Crowd : SceneComponent
    {
        private readonly List<PlayerController> _units = [];

        /// <summary>Animations so far.</summary>
        public int Begun { get; private set; }

        public void Add(int number)
        {
            var unit = World.Assets.Template($"Player/controller/Char_{number % 2}")!.Create(
                new Vector3(3 + number * 0.7f, HeroBattle.Cell + UnitMovement.Gap, 0), Quaternion.Identity).Get<PlayerController>()!;
            unit.LoadDataHero(new PlayerHero(number % 2));
            unit.UpdateInfo();
            (unit.IsHeroAI, unit.PlayerAIController) = (true, new Restless(number));
            unit.SkeletonAnimation.Started.Add(_ => Begun++);
            unit.GamePlayStart();
            _units.Add(unit);
        }

        protected override void OnFixedStep()
        {
            foreach (var unit in _units) unit.FixedUpdateCharacter();
        }

        protected override void OnEveryFrame()
        {
            foreach (var unit in _units) unit.UpdateCharacter(World.Time.Delta);
        }
    }

    /// <summary>Runs to and fro, and does all it can on the way.</summary>
    private sealed class Restless(int number) : IPlayerAIController
    {
        public float MoveInput => (Turn & 64) == 0 ? 1 : -1;

        public bool IsAttack => Turn % 50 is 0 or 20;

        public bool IsJump => Turn % 90 is 30 or 50;

        public SkillInput SkillInput => Turn % 170 == 0 ? SkillInput.Dash : SkillInput.None;

        private long Turn => (long)(World.Time.Now * 60) + number * 7;
    }
}
