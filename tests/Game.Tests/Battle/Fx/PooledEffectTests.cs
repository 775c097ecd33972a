/*
 * Plays each visual effect in the content folders three times and reports where a reused instance
 * differs from a new one. Play spawns an effect, describes it at the compared frames and returns
 * it to the pool, so that the next call can get the same instance. Differences are gathered over
 * all effects before the assertion, so one run lists them all.
 */
namespace Eightfold.Tests;

/// <summary>All effects, projectiles and hazards that attacks spawn from the pool.</summary>
public sealed class PooledEffectTests : IDisposable
{
    /// <summary>Frames after which an effect is compared.</summary>
    private static readonly int[] ComparedFrames = [0, 6, 24, 60];

    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>It doesn't matter that the effect was mirrored before, had another colour, and ended early.</summary>
    [Fact]
    public void ReusedEffectsLookAndHitLikeNewOnes()
    {
        World.Assets.Template("effects/battle")!.Create();
        var faults = new List<string>();
        foreach (var folder in (string[])["effects", "effectgfx", "heroes_costumes"])
            foreach (var file in Directory.EnumerateFiles(Path.Combine(TestWorld.ContentFolder, folder), "*.xml", SearchOption.AllDirectories).Order())
            {
                if (!File.ReadAllText(file).Contains("<VisualEffect")) continue;
                // Turns a file path into a template name: effects/common/shockwave.xml below the
                // content folder becomes effects/common/shockwave.
                var effect = Path.GetRelativePath(TestWorld.ContentFolder, file)[..^".xml".Length].Replace('\\', '/');
                // The order matters. The first run is the reference, the second leaves the
                // instance mirrored, black and stopped after 10 frames, and the third must not
                // show any of that.
                var newEffect = Play(effect, isLeft: false, ComparedFrames[^1]);
                Play(effect, isLeft: true, frames: 10);
                faults.AddRange(Play(effect, isLeft: false, ComparedFrames[^1]).Except(newEffect).Select(description => $"{effect}, {description}"));
            }
        Assert.Empty(faults);
    }

    private List<string> Play(string effect, bool isLeft, int frames)
    {
        var descriptions = new List<string>();
        // The same seed for each run keeps random variation from showing up as a difference.
        RandNumber.ResetRandom(1);
        var instance = BattleFx.Instance.Play(effect, default, isLeft, isLeft ? Color.Black : Color.White);
        instance.Get<Bullet>()?.Fly(new(isLeft ? -1 : 1, 0));
        // The description comes before the step, so frame 0 shows the effect as it was spawned.
        // The upper limit is included, otherwise frame 60 would never be compared.
        for (var frame = 0; frame <= frames; frame++)
        {
            if (ComparedFrames.Contains(frame)) descriptions.Add($"frame {frame}: {Appearance.Describe(instance)}");
            _world.Step();
        }
        SmartPool.Instance.Despawn(instance);
        return descriptions;
    }
}
