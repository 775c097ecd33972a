using System.Numerics;

namespace Eightfold.Tests;

/// <summary>A hero runs and jumps through every map of the campaign.</summary>
public sealed class MapTests : IDisposable
{
    private readonly GameWorld _world = new();
    private PlayerController _hero = null!;

    public void Dispose()
    {
        RandNumber.ResetRandom();
        _world.Dispose();
    }

    public static TheoryData<string> Maps => [.. Directory.GetFiles(Path.Combine(TestWorld.ContentFolder, "campaign", "map")).Select(file => Path.GetFileNameWithoutExtension(file)!)];

    /// <summary>There and back, from wall to wall: what is seen of each frame is as long as of the one before, uphill and downhill. No wind blows.</summary>
    [Theory, MemberData(nameof(Maps))]
    public void AHeroRunsEvenlyThroughEveryMap(string name)
    {
        var map = Begin(name);
        map.StopRoutines();
        var stride = _hero.Stat.MoveSpeed.Value / 60 * (float)(Clock.FrameLength / Clock.StepLength);
        var faults = new List<string>();
        foreach (var (key, wall) in new[] { (Key.D, map.MapRight), (Key.A, map.MapLeft) })
        {
            _world.Input.Hold(key);
            _world.Step(5);
            for (var frame = 0; frame < 1500 && MathF.Abs(_hero.Position2D.X - wall) > 3; frame++)
            {
                var before = _hero.Transform.DrawnPosition;
                _world.Step();
                var way = Vector3.Distance(before, _hero.Transform.DrawnPosition) / stride;
                if (!_hero.State.IsGrounded || way is < 0.8f or > 1.2f) faults.Add($"a step of {way:F2} at {_hero.Position2D}");
            }
            _world.Input.Release(key);
            Assert.True(MathF.Abs(_hero.Position2D.X - wall) <= 3, $"{key} ended at {_hero.Position2D}");
        }
        Assert.Empty(faults);
    }

    [Fact]
    public void TheWindComesInGusts()
    {
        var map = Begin("Ash_1");
        var (gusts, calms) = (0, 0);
        for (var second = 0; second < 60; second++)
        {
            _world.Step(60);
            Assert.True(map.MapSpeed is 0 or 0.5f or -0.5f);
            if (map.MapSpeed == 0) calms++;
            else gusts++;
        }
        // Six seconds of it after two to four without.
        Assert.InRange(gusts / (float)calms, 1.4f, 3.2f);
    }

    private ManagerMapPVE Begin(string name)
    {
        RandNumber.ResetRandom(3);
        var map = World.Assets.Template("campaign/map/" + name)!.Create().Get<ManagerMapPVE>()!;
        HeroControls.BindKeys();
        _hero = HeroBattle.Make(map.PosStartPlayer);
        new SceneObject("battle").Add<HeroBattle>(battle => battle.Hero = _hero);
        _world.StepUntil(() => _hero.State.IsControl);
        return map;
    }
}
