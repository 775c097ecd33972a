using System.Numerics;

namespace Eightfold.Bench;

/// <summary>
/// Benchmark of animations and collisions: each unit of a crowd runs, attacks, sweeps its collider through the world
/// four times per step and touches others. The result is the fraction of the frame time that a logic frame takes.
/// </summary>
internal sealed class CrowdBenchmark() : Benchmark("60 fighting units in a logic frame", 0.25)
{
    private const int UnitCount = 60;
    private const int FramesPerSecond = 60;

    private static readonly string[] Units = ["vuru", "runner", "walker", "sword", "witch", "flyer", "exploder", "helldog"];

    private static int _contacts;

    public override double Run()
    {
        World.Start(new WorldOptions("content"));
        AddCrowd();
        for (var i = 0; i < 2 * FramesPerSecond; i++) World.RunFrame(draw: false);
        var (seconds, _) = Medians(41, RunSecond, () => { });
        if (_contacts < 3 * UnitCount) throw new InvalidOperationException($"only {_contacts} contacts in a step");
        World.Stop();
        return seconds / FramesPerSecond / Clock.FrameLength;
    }

    /// <summary>Adds the crowd to the running world.</summary>
    public static void AddCrowd()
    {
        var ground = new SceneObject("ground");
        ground.Transform.Position = new Vector3(0, -0.5f, 0);
        ground.Add<BoxCollider>(box => box.Size = new Vector2(100, 1));
        for (var i = 0; i < UnitCount; i++) AddUnit(Units[i % Units.Length], i * 0.25f - 7);
    }

    private static void RunSecond()
    {
        for (var i = 0; i < FramesPerSecond; i++) World.RunFrame(draw: false);
    }

    private static void AddUnit(string unit, float x)
    {
        var unitObject = new SceneObject(unit);
        unitObject.Transform.Position = new Vector3(x, 0.91f, 0);
        unitObject.Add<BoxCollider>(box => (box.Size, box.IsTrigger) = (new Vector2(0.8f, 1.8f), true));
        var skeleton = unitObject.Add<Skeleton>(s => s.Data = World.Assets.Get<SkeletonData>(unit));
        skeleton.Play(0, "run", loop: true);
        skeleton.Play(1, unit == "vuru" ? "attack_d" : "attack", loop: true);
        unitObject.Add<Fighter>();
    }

    private sealed class Fighter : SceneComponent
    {
        private Collider _body = null!;
        private long _step;

        protected override void OnCreated() => _body = Object.Get<BoxCollider>()!;

        protected override void OnFixedStep()
        {
            foreach (var direction in (ReadOnlySpan<Vector2>)[Vector2.UnitX, -Vector2.UnitX, Vector2.UnitY, -Vector2.UnitY])
                World.Collisions.Sweep(_body, direction, 0.1f, out _);
            // Moves back and forth, so that no collider comes to rest.
            Transform.Position += new Vector3(_step++ / 20 % 2 == 0 ? 0.05f : -0.05f, 0, 0);
            if (Name == "vuru") _contacts = 0;
        }

        protected override void OnContactStay(Collider other) => _contacts++;
    }
}
