namespace Eightfold.Tests;

/// <summary>A hero who has come into a world of his own, to be struck at.</summary>
public abstract class HeroFight : IDisposable
{
    protected readonly GameWorld _world = new();
    protected readonly PlayerController _hero;

    /// <param name="column">The cell of the map in which he stands.</param>
    protected HeroFight(string map = "####################", int column = 1)
    {
        World.Assets.Template("effects/battle")!.Create();
        _hero = HeroBattle.Begin(map, column: column).Hero;
        _world.Step(130);
    }

    public void Dispose()
    {
        _world.Dispose();
        GC.SuppressFinalize(this);
    }
}
