namespace Eightfold.Server.Tests;

/// <summary>Server clock that follows the game's simulated time, which runs faster than real time in tests.</summary>
internal sealed class GameClock(DateTimeOffset start) : TimeProvider
{
    private readonly double _first = World.Time.WallNow;

    public override DateTimeOffset GetUtcNow() => start.AddSeconds(World.Time.WallNow - _first);
}
