/*
 * Switches a pooled effect off and on 50 times and checks that a child gets a new random offset
 * around a fixed position.
 */
namespace Eightfold.Tests;

public sealed class RandomChildOffsetsTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>The effect is reused, so each activation has to start from the original positions.</summary>
    [Fact]
    public void OffsetsAreRandomButDoNotAccumulate()
    {
        var rain = World.Assets.Template("heroes_costumes/costume_5/Rain")!.Create();
        var blade = rain.Child("bullets/b0")!.Transform;
        HashSet<float> positions = [];
        for (var i = 0; i < 50; i++)
        {
            rain.ActiveSelf = false;
            rain.ActiveSelf = true;
            positions.Add(blade.LocalPosition.X);
        }
        Assert.True(positions.Count > 40);
        // The allowed range is -8.76 to -8.04. Offsets that added up over 50 activations would
        // soon leave it.
        Assert.All(positions, position => Assert.InRange(position, -8.4f - 0.36f, -8.4f + 0.36f));
    }
}
