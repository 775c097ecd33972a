namespace Eightfold.Server.Tests;

/// <summary>The server's time passes as the game's does, however fast that flies in tests.</summary>
internal sealed class GameClock(DateTimeOffset start) : TimeProvider
{
    private readonly double _first = World.Time.WallNow;

    public override DateTimeOffset GetUtcNow() => start.AddSeconds(World.Time.WallNow - _first);
}
