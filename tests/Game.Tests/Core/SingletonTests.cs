/*
 * Checks how long singletons live and what happens to duplicates. Reading Instance creates a
 * missing singleton, so the tests depend on the order in which they read it. Destroyed components
 * equal null, which is why the checks use == and not Assert.Null.
 */
namespace Eightfold.Tests;

public class SingletonTests
{
    private sealed class Service : SceneSingleton<Service>;

    [Fact]
    public void EachSceneHasItsOwnSingleton()
    {
        using var world = new GameWorld();
        var first = Service.Instance;
        Assert.Equal(nameof(Service), first.Name);
        Assert.True(Service.Instance == first);

        var second = new SceneObject("second").Add<Service>();
        world.Step();
        Assert.True(second == null);

        World.Scenes.Load("next", () => { });
        world.Step(2);
        Assert.True(first == null);
        // IsNull has to be read before Instance, which would create a new singleton.
        Assert.True(Service.IsNull);
        Assert.True(Service.Instance != null);
    }

    [Fact]
    public void PersistentSingletonSurvivesDestroyedDuplicate()
    {
        using var world = new GameWorld();
        var copy = new SceneObject("copy").Add<ModeManager>();
        Assert.True(ModeManager.Instance == copy);
        // Once the copy is gone, the next access has to create a new object instead of returning
        // the destroyed one.
        copy.Object.DestroyNow();

        var service = ModeManager.Instance;
        Assert.Equal("(singleton) ModeManager", service.Name);
        World.Scenes.Load("next", () => { });
        world.Step(2);
        Assert.True(ModeManager.Instance == service);
    }
}
