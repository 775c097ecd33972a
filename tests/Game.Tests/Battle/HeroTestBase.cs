namespace Eightfold.Tests;

/// <summary>Base class of tests with a hero who is ready to fight on a small map.</summary>
public abstract class HeroTestBase : IDisposable
{
    protected readonly GameWorld _world = new();
    protected readonly PlayerController _hero;

    /// <param name="column">Map column in which the hero spawns.</param>
    protected HeroTestBase(string map = "####################", int column = 1)
    {
        World.Assets.Template("effects/battle")!.Create();
        _hero = HeroBattle.Start(map, column: column).Hero;
        _world.Step(130);
    }

    public void Dispose()
    {
        _world.Dispose();
        GC.SuppressFinalize(this);
    }
}
