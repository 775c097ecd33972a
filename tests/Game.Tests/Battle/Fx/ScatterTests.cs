/*
 * Restarts a rain of blades 50 times and checks how far one blade's starting place varies.
 */
namespace Eightfold.Tests;

public sealed class ScatterTests : IDisposable
{
    private readonly GameWorld _world = new();

    public void Dispose() => _world.Dispose();

    /// <summary>The effect is reused, so each activation has to start from the original positions.</summary>
    [Fact]
    public void BladesFallElsewhereEachTimeAndNeverFarAside()
    {
        var rain = World.Assets.Template("heroes_costumes/costume_5/Rain")!.Create();
        var blade = rain.Child("bullets/b0")!.Transform;
        HashSet<float> places = [];
        for (var i = 0; i < 50; i++)
        {
            rain.ActiveSelf = false;
            rain.ActiveSelf = true;
            places.Add(blade.LocalPosition.X);
        }
        // More than 40 different places in 50 activations leave room for a few repeats, but not
        // for a fixed position or a short cycle.
        Assert.True(places.Count > 40);
        Assert.All(places, place => Assert.InRange(place, -8.4f - 0.36f, -8.4f + 0.36f));
    }
}
